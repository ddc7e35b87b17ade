using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>The middle of the tuner: the string that is heard, how far it is off, and how long it has been right.</summary>
internal sealed class TunerDial : View
{
    /// <summary>Share of the way that the needle makes in a second, as an exponent: it follows without jumping.</summary>
    private const float NeedlePull = 24;

    private readonly Label _note = new("", Look.TypeNote) { Anchor = Anchor.Top, Y = 162 };
    private readonly TunerNeedle _needle = new() { Active = false };
    private readonly Tail _held = new() { X = 560, Y = 404, Width = 132, Height = 14, Tone = Look.Success };
    private readonly View _tick;
    private readonly Label _what = new("", Look.TypeHeading);
    private readonly Label _how = new("", Look.TypeBody) { Color = Look.TextSoft, Margin = new Edges(0, 2, 0, 0) };

    public TunerDial()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _tick = new View
        {
            X = 700, Y = 400, Width = Look.SizeMark, Height = Look.SizeMark, Background = Surface.Well,
            Children = [new IconView(Icon.Check, Look.SizeIconTiny) { Anchor = Anchor.Middle, Tone = Look.Success }],
        };
        Children =
        [
            new View
            {
                Anchor = Anchor.Fill, Cached = true, Overflow = 0,
                Children =
                [
                    new Night { Cached = false },
                    new Stars(90, 100, 420) { Hidden = (x, y) => Math.Abs(x - 660) < 210 && y > 190 },
                    new Halo(640, 300, 420, Look.String, .62f),
                    new TunerScale(),
                ],
            },
            new View { Anchor = Anchor.Middle, Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Children = [_note, _held, _tick] },
            _needle,
            new Row
            {
                Anchor = Anchor.Middle, Y = 181, Gap = Look.SpaceHair, Align = Align.Center, Children = [_what, _how],
            },
        ];
    }

    /// <summary>Shows what the tuner hears, or what it waits for.</summary>
    public void Show(TunerRules tuner, TunerAdvice advice)
    {
        var heard = tuner.Heard;
        var shown = heard?.String ?? (tuner.IsAutomatic ? null : tuner.Selection);
        _note.Text = shown?.Name ?? "";
        _note.Alpha = heard is null ? Look.Dimmed : 1;
        _held.Value = tuner.Progress;
        _held.Visible = _tick.Visible = shown is not null;
        _tick.Alpha = shown is { IsInTune: true } ? 1 : Look.Dimmed;
        (_what.Text, _how.Text) = advice;

        if (heard is { } reading)
        {
            var wanted = (float)reading.Cents;
            _needle.Cents = _needle.Active ? wanted + (_needle.Cents - wanted) * MathF.Exp(-FrameTime.Delta * NeedlePull) : wanted;
        }
        _needle.Active = heard is not null;
    }
}
