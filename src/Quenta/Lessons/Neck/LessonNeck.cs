using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A neck on which a lesson shows what to play. It is drawn for a real guitar, and played itself when there is none.</summary>
public abstract class LessonNeck : View
{
    protected LessonNeck()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>Colour of the charge.</summary>
    public virtual SKColor Tone { get; set; } = Look.String;

    /// <summary>Colour of what is to be played; none for that of its fret.</summary>
    public virtual SKColor? MarkTone { get; set; }

    /// <summary>How long the note to play has sounded, 0 to 1.</summary>
    public virtual float Progress { get; set; }

    /// <summary>Lies dark and out of focus behind a question.</summary>
    public abstract bool IsBehind { set; }

    /// <param name="heard">Hears what is played on a guitar on the screen.</param>
    public static LessonNeck New(Action<DetectionOutput> heard) => GameInfo.isVirtualGuitarMode ? new TouchNeck(heard) : new LearnGuitarArea();

    /// <summary>Finds its way to another picture.</summary>
    public abstract void Show(NeckPicture picture, bool isInstant = false);

    /// <summary>How much is won, 0 to 1.</summary>
    public abstract void SetCharge(float share, bool isInstant = false);
}
