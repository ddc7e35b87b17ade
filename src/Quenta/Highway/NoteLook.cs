using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The current look of a note on the way to the play line, whatever its shape.</summary>
internal readonly record struct NoteLook(SKColor Tone, float Alpha)
{
    // How a head moves, in degrees and design pixels.
    private const float SoundingTip = 35;
    private const float MissTip = -24;
    private const float MissSink = 10;

    /// <summary>Seconds after which a note played by heart has faded again.</summary>
    private const float AfterLight = 1.4f;

    public bool IsJudged { get; init; }

    /// <summary>The note is over, or not active yet.</summary>
    public bool IsFaint { get; init; }

    public bool Shines { get; init; }

    public bool HasTail { get; init; } = true;

    public float Turn { get; init; }

    public float Sink { get; init; }

    /// <param name="tone">The color of the note until it is judged.</param>
    public static NoteLook Of(HighwayState state, NoteView view, SKColor tone)
    {
        var now = FrameTime.Now;
        var light = state.HidesNotes ? 0 : state.NoteAlpha;
        if (view.state == NoteView.NoteState.Miss)
        {
            var since = (float)(now - view.MissedAt);
            var fallen = Ease.SmoothStep(Math.Min(1, since / Look.TimeQuick));
            return new NoteLook(Look.TimingMiss, Math.Max(light, 1 - since / Look.TimeMove))
            {
                IsJudged = true, HasTail = false, Turn = MissTip * fallen, Sink = MissSink * fallen,
            };
        }
        if (now >= view.ShowsHitAt)
        {
            var timing = state.ShownTiming(view);
            var isGreat = timing == NotePlayedTiming.Great;
            return new NoteLook(VadColorUtility.GetTimingColor(timing), Math.Max(light, 1 - (float)(now - view.ShowsHitAt) / AfterLight))
            {
                // Early and late notes get dim, because an unplayed C or open string has nearly the color of a late one.
                IsJudged = true, Shines = isGreat, IsFaint = !isGreat,
            };
        }
        var sounding = (float)(now - view.FlashedAt) / Look.TimeMove;
        return new NoteLook(tone, light)
        {
            IsFaint = sounding >= 1 || !view.noteObject.isPlayable || state.IsPassed,
            Shines = sounding is >= 0 and < 1,
            Turn = sounding is >= 0 and < 1 ? SoundingTip * MathF.Sin(sounding * MathF.PI) : 0,
        };
    }
}
