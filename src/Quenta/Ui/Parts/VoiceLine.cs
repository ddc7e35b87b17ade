using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>The text of a spoken line, below the title. Hidden while it is empty.</summary>
public sealed class VoiceLine : Row
{
    private readonly Label _words = new("", Look.TypeBody) { Color = Look.TextSoft, Wrap = false };

    public VoiceLine()
    {
        Anchor = Anchor.Top;
        Y = Look.SizeControl + Look.SpaceTight;
        Padding = new Edges(Look.SpaceNear, 0);
        Children = [_words];
        Active = false;
    }

    public string Text
    {
        set
        {
            _words.Text = value;
            Active = value.Length > 0;
        }
    }
}
