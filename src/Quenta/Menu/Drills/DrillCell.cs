using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A drill in the list: its number, its notes, and whether it is completed.</summary>
public sealed class DrillCell : Button
{
    private static readonly Surface Picked = Surface.CardLit with { Shadow = default, Outline = Look.String };
    private static readonly Surface Plain = Surface.PanelControl with { Radius = Look.RadiusCard };

    private readonly Label _name = new("", Look.TypeStrong) { Grow = 1, MaxLines = 1 };
    private readonly DrillPhrase _phrase = new();
    private readonly Mark _done = new();
    private SKColor _tone;

    public DrillCell()
    {
        // The arrow keys select a drill, and Enter starts it.
        Focusable = false;
        Children =
        [
            new Row { Anchor = Anchor.Fill, Padding = new Edges(Look.SpacePart, 0), Gap = Look.SpacePart, Align = Align.Center, Children = [_name, _phrase] },
            _done,
        ];
    }

    public bool isSelected
    {
        set
        {
            Background = value ? Picked : Plain;
            _phrase.Tone = value ? Look.LightCold : _done.Active ? _tone : Look.String;
        }
    }

    public static string NameOf(DrillInfo drill) => $"{Localized.String("CHALLENGE_TITLE", "Challenge")} {drill.index + 1}";

    public void Configure(DrillInfo drill, SKColor tone, bool isDone)
    {
        _tone = tone;
        _name.Text = NameOf(drill);
        _phrase.Drill = APIClientSingleton.Instance.GetAnnotationById(drill.annotationId, raw: true);
        _done.Active = isDone;
    }
}

/// <summary>The title of a piece above its drills, for a challenge with several pieces.</summary>
public sealed class ChallengeTitleCell : View
{
    private readonly Label _title = new("", Look.TypeHeading) { Anchor = Anchor.MiddleRow, MaxLines = 1 };

    public ChallengeTitleCell() => Add(_title);

    public void Configure(string text) => _title.Text = RichText.Escape(text);
}
