using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The neck on which a lesson shows what to play. Without a real guitar, the player plays on it.</summary>
public abstract class LessonNeck : View
{
    protected LessonNeck()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>The color of the charge.</summary>
    public virtual SKColor Tone { get; set; } = Look.String;

    /// <summary>The color of the notes to play; null for the color of the fret.</summary>
    public virtual SKColor? MarkTone { get; set; }

    /// <summary>How long the note to play has sounded, from 0 to 1.</summary>
    public virtual float Progress { get; set; }

    /// <summary>Dark and out of focus, because a question covers it.</summary>
    public abstract bool IsBehind { set; }

    /// <param name="heard">Receives what the player plays on the on-screen guitar.</param>
    public static LessonNeck New(Action<DetectionOutput> heard) => GameInfo.isVirtualGuitarMode ? new TouchNeck(heard) : new LearnGuitarArea();

    /// <summary>Changes to another picture with an animation.</summary>
    public abstract void Show(NeckPicture picture, bool isInstant = false);

    /// <summary>Sets the player's progress on this page, from 0 to 1.</summary>
    public abstract void SetCharge(float share, bool isInstant = false);
}
