using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>What a page is about, in the middle of the upper row. A long one takes two lines.</summary>
internal sealed class LessonTitle : Label
{
    /// <summary>Between what stands at both ends of the row.</summary>
    private const float Room = 760;

    /// <summary>Large letters shrink no further than to this share.</summary>
    private const float SmallestLarge = .82f;

    private static readonly TextPen Large = new(Look.TypeTitle);

    /// <summary>A trainer's name takes more than a lesson's pages.</summary>
    public const float RoomInTraining = 560;

    public LessonTitle(string text = "")
    {
        Anchor = Anchor.Top;
        Y = Look.SpaceTop;
        Width = Room;
        Height = Look.SizeControl;
        TextAlign = VerticalAlign = Align.Center;
        Balanced = true;
        MaxLines = 2;
        SmallestZoom = .7f;
        Say(text);
    }

    public void Say(string text)
    {
        Text = text;
        Style = Large.Width(Words) * SmallestLarge > Room ? Look.TypeFret with { LineHeight = 1.07f } : Look.TypeTitle;
    }
}
