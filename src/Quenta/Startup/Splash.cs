/*
 * Plays the opening animation while the catalogue loads. StartupManager drives it: it runs Show as
 * a task, sets Progress in each frame while it waits, calls AskToRetry when reading fails, and
 * runs Fill before the next scene. A key or a press sets IsSkipped, which doesn't stop Show but
 * ends the waiting for it and for the bar. Show animates Reach, Gap and Bend of the string, and
 * SplashString.Draw turns these three numbers into lines.
 */
using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Startup;

/// <summary>The opening screen: the logo is assembled on a string, and a bar shows the loading progress.</summary>
public sealed class Splash : View
{
    private const float SignTop = 128;
    /// <summary>
    /// The string runs through the middle of the sign, so that the ring sits on it.
    /// </summary>
    private const float StringY = SignTop + Look.SizeSign / 2;
    private const float LightRadius = 330;
    private const float BallSize = 28;
    private const float BarWidth = 320;
    private const float BelowBar = 60;
    private const float Fall = 120;
    private const float Give = 22;
    private const float ShareOfFall = .4f;
    private const float TimeTurn = .7f;
    private const float TimeDrop = .5f;
    private const float TimeBetween = .16f;

    private readonly SplashString _string;
    private readonly Sign _sign;
    private readonly LightBall _ball;
    private readonly Halo _light;
    private readonly View _words;
    private readonly Label _quote;
    private readonly Tail _bar;
    /// <summary>
    /// The bar's latest movement, null until Progress first changes. Fill waits for it.
    /// </summary>
    private Tween? _progress;

    public Splash(string quote, bool showsBar)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        // The next page is already below.
        TrapsFocus = true;
        Children =
        [
            new Night(),
            new View
            {
                Anchor = Anchor.Fill, Overflow = 0, Cached = true,
                Children =
                [
                    new StageLight(.26f),
                    new Stars(120, 8, 560) { Hidden = (x, y) => Math.Abs(x - 640) < 260 && y > 110 },
                    new Hill(Hill.Crest(566, 30, .0046f, 1.1f), Look.GroundHillMid),
                    new Hill(Hill.Crest(604, 16, .0061f, 3.9f), Look.GroundHillNear, Look.GroundSky),
                ],
            },
            new View
            {
                Anchor = Anchor.MiddleRow, Height = Stage.DesignSize.Height,
                Children =
                [
                    _light = new Halo(640, StringY, LightRadius, Look.String, .5f) { Alpha = 0, Cached = true },
                    _string = new SplashString { Y = StringY },
                    _ball = new LightBall { Anchor = Anchor.Top, Y = StringY - BallSize - 1, Width = BallSize, Height = BallSize, Alpha = 0 },
                    _sign = new Sign(Look.SizeSign) { Anchor = Anchor.Top, Y = SignTop, Alpha = 0 },
                    _words = new Column
                    {
                        Anchor = Anchor.TopEdge, Y = SignTop + Look.SizeSign + Look.SpaceEdge, Gap = Look.SpaceGroup, Align = Align.Center, Alpha = 0,
                        Children =
                        [
                            new Label(Localized.String("APP_NAME_TUTORIAL", "Quenta"), Look.TypeTitle with { Size = 2 * Look.TypeTitle.Size, LineHeight = 1 }),
                            _quote = new Label(quote, Look.TypeBody with { Size = Look.TypeHeading.Size }) { Color = Look.TextSoft, TextAlign = Align.Center },
                        ],
                    },
                ],
            },
            _bar = new Tail { Anchor = Anchor.Bottom, Y = -BelowBar, Width = BarWidth, Tone = Look.String, Active = showsBar, Alpha = 0 },
        ];
    }

    /// <summary>The player has pressed something to skip the opening.</summary>
    public bool IsSkipped { get; private set; }

    /// <summary>How much of the catalogue is loaded, from 0 to 1. The bar follows smoothly.</summary>
    public float Progress
    {
        get;
        set
        {
            // StartupManager sets the same value again in many frames; without this test, each of
            // them would start the movement anew.
            if (field == value) return;
            field = value;
            // Otherwise the old movement and the new one would both set the bar.
            _progress?.Stop();
            _progress = _bar.MoveTo(value);
        }
    }

    /// <summary>Fills the bar to the end, if there is one.</summary>
    public IEnumerator Fill()
    {
        Progress = 1;
        // A restart shows no bar, so there is nothing to wait for. No movement at all counts as
        // finished.
        if (_bar.Active) yield return Wait.Until(() => IsSkipped || _progress is null or { IsDone: true });
    }

    /// <summary>
    /// The assignment is also the result, so the method returns true for every key.
    /// </summary>
    protected override bool OnKey(KeyPress key) => IsSkipped = true;

    protected override bool OnPointerDown(Pointer pointer) => IsSkipped = true;

    /// <summary>Draws the string and the ring, drops the ball, and then shows the words.</summary>
    public IEnumerator Show()
    {
        Tween.Fade(_bar, 1, Look.TimeQuick);
        // Tweens without a yield run on beside the next steps. The ring appears after .16 seconds
        // and the ball after .32; the ball's movement ends at about .82, just before the ring
        // stops turning at .86. Only then do the words fade in.
        Tween.Run(Look.TimeScene, t => _string.Reach = t, view: this);
        yield return Wait.Seconds(TimeBetween);
        _sign.Alpha = 1;
        Tween.Run(TimeTurn, t => _string.Gap = _sign.Turn = t, view: this);
        yield return Wait.Seconds(TimeBetween);
        Tween.Fade(_light, 1, TimeDrop);
        Tween.Fade(_ball, 1, Look.TimeQuick);
        // Linear, because Drop shapes the movement itself and needs the plain share of time.
        yield return Tween.Run(TimeDrop, Drop, Ease.Linear, this);
        yield return Tween.Fade(_words, 1, Look.TimeQuick);
    }

    /// <summary>Shows that the catalogue can't be read, and waits until the player wants to try again.</summary>
    public IEnumerator AskToRetry()
    {
        var wantsRetry = false;
        // The label for the quote also carries the error message, so the quote is kept and put
        // back for the next attempt.
        var quote = _quote.Text;
        _quote.Text = Localized.String("STARTUP_FAILED", "Quenta can't read its music.\nPlease reinstall Quenta.");
        _bar.Active = false;
        // The buttons take the place of the bar, which is switched off meanwhile.
        var buttons = Add(new Row
        {
            Anchor = Anchor.Bottom, Y = -BelowBar, Gap = Look.SpacePart,
            Children =
            [
                new PushButton(Localized.String("STARTUP_RETRY", "Try again")) { Shortcut = Key.Enter, Clicked = () => wantsRetry = true },
                new QuietButton(Localized.String("PAUSE_EXIT", "Exit")) { Clicked = () => Stage!.Quit() },
            ],
        });
        yield return Wait.Until(() => wantsRetry);
        buttons.Destroy();
        _quote.Text = quote;
        _bar.Active = true;
    }

    // The ball falls faster and faster, then the string bends and vibrates.
    private void Drop(float t)
    {
        // Runs from 0 to 1 in the first .4 of the time and then stays at 1. Halfway down in time,
        // at t = .2, it is .5, and the ball is still 120 * (1 - .25) = 90 above the string.
        var fall = Math.Min(1, t / ShareOfFall);
        var swing = Math.Max(0, t - ShareOfFall) / (1 - ShareOfFall);
        // A fading vibration around Give. It starts at 0, so the string doesn't jump when the ball
        // lands. At swing 1/3 the cosine is -1 and the bend about 31.8, at 2/3 it is back to about
        // 19.6, and at 1 it rests at 22.
        _string.Bend = swing <= 0 ? 0 : Give * (1 - (1 - swing) * (1 - swing) * MathF.Cos(3 * MathF.PI * swing));
        // Bend is part of the offset, so the ball stays on the string while it vibrates.
        _ball.Offset = new Vector2(0, _string.Bend - Fall * (1 - fall * fall));
    }

    private sealed class LightBall : View
    {
        protected override void Draw(SKCanvas canvas) => Ball.PaintShining(canvas, Size.Width / 2, Size.Height / 2, Size.Width / 2);
    }

    /// <summary>The string across the stage, with a gap for the ring.</summary>
    private sealed class SplashString : View
    {
        private const float Inner = 74;
        private const float Outer = Look.SizeSign / 2;
        private const float Step = 4;

        public SplashString()
        {
            Anchor = Anchor.TopEdge;
            // The string is drawn around the view's upper edge, so Y is the height of the string
            // at rest.
            Height = 0;
        }

        /// <summary>How much of the string is drawn, from the middle to the edges, from 0 to 1.</summary>
        public float Reach { get; set; }

        /// <summary>How open the gap for the ring is, from 0 to 1.</summary>
        public float Gap { get; set; }

        /// <summary>How far the ball has pushed it down.</summary>
        public float Bend { get; set; }

        /// <summary>
        /// Draws from the edges inwards: the straight outer parts, then the parts between Inner and
        /// Outer that fade as the gap opens, then the middle, which bends under the ball. Reach
        /// cuts off all three.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            var middle = Size.Width / 2;
            var reach = middle * Reach;
            var dim = Look.String.WithAlpha(26);
            // Spans the full width whatever Reach is, so the brightness of a spot doesn't change
            // while the string grows.
            using var tone = SKShader.CreateLinearGradient(default, new SKPoint(Size.Width, 0), [dim, Look.String, Look.String, dim], [0, .42f, .58f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Look.SizeString, Shader = tone };
            Sides(Outer, middle);
            // With a shader, only the alpha of the paint's color has an effect. It must be set
            // back to opaque before the middle is drawn.
            paint.Color = SKColors.White.WithAlpha((byte)(255 * (1 - Gap)));
            Sides(Inner, Outer);
            paint.Color = SKColors.White;

            var inner = Math.Min(reach, Inner);
            using var path = new SKPathBuilder();
            path.MoveTo(middle - inner, Height(-inner));
            // Begins one step after the starting point. The end is added separately, because the
            // steps stop short of it: with inner = 74 the last one is at 70.
            for (var x = Step - inner; x < inner; x += Step) path.LineTo(middle + x, Height(x));
            path.LineTo(middle + inner, Height(inner));
            using var line = path.Detach();
            canvas.DrawPath(line, paint);

            void Sides(float from, float to)
            {
                // In a view 1280 wide with Reach at .1, reach is 64. That is less than Inner, so
                // neither call draws anything and only the middle part is seen.
                to = Math.Min(to, reach);
                if (to <= from) return;
                canvas.DrawLine(middle - to, 0, middle - from, 0, paint);
                canvas.DrawLine(middle + from, 0, middle + to, 0, paint);
            }

            // A bell curve: the full Bend at the middle, about 37 % at x = 37, and under 2 % at x
            // = 74. So the bent part meets the straight sides almost without a step. Inside Draw,
            // this name hides the view's own Height.
            float Height(float x) => Bend * MathF.Exp(-x * x / (Inner * Inner / 4));
        }
    }
}
