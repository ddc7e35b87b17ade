using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The title of a page, in the middle of the upper row. A long one takes two lines.</summary>
internal sealed class LessonTitle : Label
{
    /// <summary>The width between the buttons on both sides.</summary>
    private const float Room = 792;

    /// <summary>A title that would have to shrink below this share uses a smaller font instead.</summary>
    private const float SmallestLarge = .82f;

    private static readonly TextPen Large = new(Look.TypeTitle);

    /// <summary>The width in a training, where the trainer's name takes more room than the page count of a lesson.</summary>
    public const float RoomInTraining = 532;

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
