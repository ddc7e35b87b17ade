/*
 * Draws a large question mark over a soft glow; its dot is a disc with a loudspeaker icon, and
 * rings spread from the disc while IsSounding is set. OnStep moves a phase from 0 to 1 in the
 * outer view and asks its only child to repaint. The child reads that phase while drawing and
 * derives the radius and opacity of the rings from it.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A question mark that covers the neck while the program plays notes to find by ear.</summary>
internal sealed class EarQuestion : View
{
    private const float Middle = 494;
    private const float Radius = 38;
    private const float Loop = 1.6f;

    /// <summary>
    /// Radii at the start of a wave; each grows by 30 until its end. Opacity starts at .9 and drops
    /// by .3 per ring, so a fourth would be practically invisible.
    /// </summary>
    private static readonly float[] Rings = [60, 90, 122];

    private float _wave;

    public EarQuestion()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children = [new Waves(this) { Anchor = Anchor.MiddleRow, Height = Stage.DesignSize.Height, Overflow = 0 }];
    }

    /// <summary>The program is playing, so rings spread from the loudspeaker.</summary>
    public bool IsSounding { get; set; }

    protected override void OnStep()
    {
        if (!IsSounding && _wave == 0) return;
        _wave += FrameTime.Delta / Loop;
        // If the sound stops in mid-wave, the wave still runs out and then rests at 0. While it
        // sounds, the excess carries over: 1.05 continues at .05.
        if (_wave >= 1) _wave = IsSounding ? _wave - 1 : 0;
        Children[0].Repaint();
    }

    private sealed class Waves(EarQuestion question) : View
    {
        protected override void Draw(SKCanvas canvas)
        {
            var x = Size.Width / 2;
            using var paint = new SKPaint { IsAntialias = true, IsDither = true };
            using (var light = Halo.Light(new SKPoint(x, Middle), 230, Look.TrainerEar, .5f))
            {
                paint.Shader = light;
                canvas.DrawCircle(x, Middle, 230, paint);
                // The paint is reused below, and with a shader still set the strokes would take
                // their colors from it instead of from Color.
                paint.Shader = null;
            }
            paint.IsStroke = true;
            for (var i = 0; i < Rings.Length; i++)
            {
                paint.Color = Look.TrainerEar.WithAlpha((byte)(255 * (.9f - i * .3f) * (1 - question._wave)));
                paint.StrokeWidth = 3;
                canvas.DrawCircle(x, Middle, Rings[i] + 30 * question._wave, paint);
            }
            paint.IsStroke = false;
            paint.Color = Look.TrainerEar;
            canvas.DrawCircle(x, Middle, Radius, paint);
            Icon.SpeakerHigh.Paint(canvas, x - 18, Middle - 18, 36, Look.TextInk);

            using var hook = SKPath.ParseSvgPathData("M-54 70C-54 12 54 12 54 76C54 124 0 130 0 165");
            paint.IsStroke = true;
            paint.StrokeWidth = 30;
            paint.StrokeCap = SKStrokeCap.Round;
            paint.Color = Look.TextMain;
            // This moves the origin for everything drawn afterwards, so the hook comes last. It
            // ends at 245 + 165 = 410, plus 15 for the round cap, which leaves a gap above the
            // disc's top at 494 - 38 = 456.
            canvas.Translate(x, 245);
            canvas.DrawPath(hook, paint);
        }
    }
}
