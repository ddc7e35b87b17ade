using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A card with a picture at the left and lines of text beside it. A growing view between them pushes the following ones down.</summary>
public class Tile : CardButton
{
    private readonly Column _lines = new()
    {
        Grow = 1, Gap = Look.SpaceHair, Padding = new Edges(0, Look.SpaceTight, Look.SpaceNear, Look.SpaceTight), Align = Align.Stretch,
    };

    public Tile(View art)
    {
        Height = Look.SizeTile;
        Add(new Row { Anchor = Anchor.Fill, Padding = Look.SpaceTight, Gap = Look.SpacePart, Align = Align.Stretch, Children = [art, _lines] });
    }

    public IReadOnlyList<View> Lines { get => _lines.Children; set => _lines.Children = value; }
}
