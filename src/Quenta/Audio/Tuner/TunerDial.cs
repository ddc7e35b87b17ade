/*
 * Builds the views in the middle of the tuner once, and then only changes their text, brightness
 * and position. Show copies the state of the rules and the advice into them. It should be called
 * once per step, because the needle and the fading advance by the time of a frame with each call.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>The center of the tuner: the detected string, its distance from the right pitch, and how long it has been right.</summary>
internal sealed class TunerDial : View
{
    /// <summary>How fast the needle follows the pitch, as an exponent per second, so that it doesn't jump.</summary>
    private const float NeedlePull = 24;

    private readonly Label _note = new("", Look.TypeNote) { Anchor = Anchor.Top, Y = 162 };
    private readonly TunerNeedle _needle = new() { Alpha = 0 };
    private readonly Tail _held = new() { Y = 4, Width = 132, Height = 14, Tone = Look.Success };
    private readonly View _goal;
    private readonly Label _what = new("", Look.TypeHeading);
    private readonly Label _how = new("", Look.TypeBody) { Color = Look.TextSoft, Margin = new Edges(0, 2, 0, 0) };

    public TunerDial()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _goal = new View
        {
            X = 560, Y = 400, Width = 162, Height = Look.SizeMark, Alpha = 0,
            Children =
            [
                _held,
                new View
                {
                    Anchor = Anchor.TopRight, Width = Look.SizeMark, Height = Look.SizeMark, Background = Surface.Well,
                    Children = [new IconView(Icon.Check, Look.SizeIconTiny) { Anchor = Anchor.Middle, Tone = Look.Success }],
                },
            ],
        };
        Children =
        [
            new View
            {
                // Only what stands still belongs in this cached view. The note, the goal, the
                // needle and the advice change, so they are outside.
                Anchor = Anchor.Fill, Cached = true, Overflow = 0,
                Children =
                [
                    new Night { Cached = false },
                    new Stars(90, 100, 420) { Hidden = (x, y) => Math.Abs(x - 660) < 210 && y > 190 },
                    new Halo(640, 300, 420, Look.String, .62f),
                    new TunerScale(),
                ],
            },
            new View { Anchor = Anchor.Middle, Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Children = [_note, _goal] },
            _needle,
            new Row
            {
                Anchor = Anchor.Middle, Y = 181, Gap = Look.SpaceHair, Align = Align.Center, Children = [_what, _how],
            },
        ];
    }

    /// <summary>Shows the detected string, or the one to play.</summary>
    public void Show(TunerRules tuner, HearingAdvice advice)
    {
        var heard = tuner.Heard;
        var shown = heard?.String ?? (tuner.IsAutomatic ? null : tuner.Selection);
        // With nothing to show, the old name stays, so that it can fade out.
        if (shown is not null) _note.Text = PitchNamesList.Shown(shown.Name);
        // Full for a heard string, dimmed for one that is yet to be played.
        Light(_note, heard is not null ? 1 : shown is not null ? Look.Dimmed : 0);
        Light(_goal, shown is null ? 0 : 1);
        _held.Value = tuner.Progress;
        (_what.Text, _how.Text) = advice;

        if (heard is { } reading)
        {
            var wanted = (float)reading.Cents;
            // A hidden needle starts right at the pitch. A visible one keeps a share of its
            // distance: at 60 frames per second, this is exp(-24 / 60) = .67, so on the way from 0
            // to 10 cents it reaches 3.3 in the first frame. The exponent makes the speed
            // independent of the frame rate.
            _needle.Cents = _needle.Alpha > 0 ? wanted + (_needle.Cents - wanted) * MathF.Exp(-FrameTime.Delta * NeedlePull) : wanted;
        }
        // Must follow the code above, which takes the old brightness as a sign that the needle was
        // visible.
        Light(_needle, heard is null ? 0 : 1);
    }

    /// <summary>Brightens a view at once, but lets it fade slowly.</summary>
    private static void Light(View view, float alpha) => view.Alpha = Math.Max(alpha, view.Alpha - FrameTime.Delta / Look.TimeQuick);
}
