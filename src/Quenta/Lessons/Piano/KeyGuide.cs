/*
 * Draws a teaching layer over a keyboard view, in that keyboard's own coordinates, which works
 * because both views have the same size. OnStart notes the time, and Draw then rebuilds the whole
 * layer on each call: rays first, then the hand, the key names, the frame around two black keys
 * and the finger numbers. Which keys are lit comes from the keyboard's Lit set, while the list of
 * keys sets the order and the fingers. The drawing methods share one paint, so each must undo the
 * shader or stroke that it sets.
 */
using Quenta.Content;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Explains the keys of a lesson: light on the keys to learn, their names and fingers, and a hand.</summary>
internal sealed class KeyGuide : View
{
    private const float Sky = 148;
    private const float FingerDisc = 28;
    private const float Delay = .12f;

    private readonly TextPen _name = new(Look.TypeTitle with { WordSpacing = 0 });
    private readonly TextPen _small = new(Look.TypeBody with { Weight = Look.WeightTitle });
    private readonly TextPen _finger = new(Look.TypeFret);
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly Keyboard _keyboard;
    private readonly IReadOnlyList<int> _keys;
    private readonly LearnSlidePiano _slide;
    /// <summary>
    /// The start time from which the rays count their fade, set once in OnStart.
    /// </summary>
    private double _since;

    /// <param name="keyboard">The keyboard below this view. It has the same size.</param>
    /// <param name="keys">The keys to learn, from the thumb on.</param>
    /// <param name="slide">Says what else to show.</param>
    public KeyGuide(Keyboard keyboard, IReadOnlyList<int> keys, LearnSlidePiano slide)
    {
        (_keyboard, _keys, _slide) = (keyboard, keys, slide);
        Anchor = Anchor.Fill;
        // Rays begin this far above the view's upper edge, at negative y.
        Overflow = Sky;
    }

    protected override void OnStart() => _since = FrameTime.Now;

    protected override void OnDestroy() => _paint.Dispose();

    protected override void Draw(SKCanvas canvas)
    {
        // Rays start one after another: with a Delay of .12, the third key (i = 2) stays dark for
        // .24 s and then brightens over Look.TimeMove. Clamping holds it at 0 before and at 1
        // after.
        for (var i = 0; i < _keys.Count; i++)
            if (_keyboard.Lit.Contains(_keys[i]))
                DrawRay(canvas, _keys[i], Math.Clamp((float)(FrameTime.Now - _since - i * Delay) / Look.TimeMove, 0, 1));
        // Only the thumb presses, on the first key; 0 marks a finger at rest. This and
        // DrawBlackPair read _keys[0], so a slide that asks for either needs at least one key.
        if (_slide.handActive) KeyHand.Draw(canvas, _keyboard, _keyboard.AreaOf(_keys[0]).MidX, isLeft: false, [_keys[0], 0, 0, 0, 0]);
        for (var pitch = _keyboard.Keys.First; pitch <= _keyboard.Keys.Last; pitch++)
            if (!KeyRange.IsBlack(pitch)) DrawName(canvas, pitch, _keyboard.Lit.Contains(pitch));
        if (_slide.showBlackKeyGuide) DrawBlackPair(canvas);
        // Black keys only help to find the white ones.
        for (var i = 0; i < _keys.Count; i++)
            if (!KeyRange.IsBlack(_keys[i])) DrawFinger(canvas, _keys[i], i + 1);
    }

    /// <summary>A ray of light from above the middle of the page.</summary>
    private void DrawRay(SKCanvas canvas, int pitch, float light)
    {
        var area = _keyboard.AreaOf(pitch);
        // Rays lean toward the middle: a key 100 to the right of it gets its ray's top only 72 to
        // the right.
        var top = Size.Width / 2 + (area.MidX - Size.Width / 2) * .72f;
        using var outline = new SKPathBuilder();
        outline.AddPoly([new(area.Left + 2, 0), new(top - 34, -Sky), new(top + 34, -Sky), new(area.Right - 2, 0)], close: true);
        using var ray = outline.Detach();
        var tone = ToneOf(pitch);
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, -Sky), default, [tone.WithAlpha(0), tone.WithAlpha((byte)(140 * light))], SKShaderTileMode.Clamp);
        // The shader supplies the color, but the paint's alpha still scales it. Opaque black
        // clears the half alpha that DrawFinger may have left.
        _paint.Color = SKColors.Black;
        _paint.Shader = fall;
        canvas.DrawPath(ray, _paint);
        // The shader is disposed on return, and the finger discs need a plain color.
        _paint.Shader = null;
    }

    private void DrawName(SKCanvas canvas, int pitch, bool isLit)
    {
        var area = _keyboard.AreaOf(pitch);
        var name = PitchNamesList.NameOf(pitch);
        if (isLit) _name.Write(canvas, name, area.MidX, area.Bottom - 22, Look.TextInk, Align.Center);
        else _small.Write(canvas, name, area.MidX, area.Bottom - 24, Look.TextSoft, Align.Center);
    }

    private void DrawFinger(SKCanvas canvas, int pitch, int finger)
    {
        var area = _keyboard.AreaOf(pitch);
        // Keys to learn that are not lit get a half transparent number.
        var alpha = (byte)(_keyboard.Lit.Contains(pitch) ? 255 : 128);
        _paint.Color = Look.GroundDeep.WithAlpha(alpha);
        canvas.DrawCircle(area.MidX, area.Bottom - 100, FingerDisc, _paint);
        _finger.WriteCentered(canvas, finger.ToString(), area.MidX, area.Bottom - 100, Look.TextMain.WithAlpha(alpha));
    }

    /// <summary>Marks the pair of black keys: C is to the left of it.</summary>
    private void DrawBlackPair(SKCanvas canvas)
    {
        // Integer division finds the C of the octave: 64 / 12 * 12 is 60, so the pair is 61 and
        // 63.
        var first = _keys[0] / 12 * 12 + 1;
        var pair = SKRect.Union(_keyboard.AreaOf(first), _keyboard.AreaOf(first + 2));
        pair.Inflate(Look.SpaceTight, Look.SpaceTight);
        _paint.IsStroke = true;
        _paint.StrokeWidth = 4;
        _paint.Color = Look.Gold;
        canvas.DrawRoundRect(pair, Look.RadiusCard, Look.RadiusCard, _paint);
        // Otherwise the discs that follow would be drawn as rings.
        _paint.IsStroke = false;
    }

    private static SKColor ToneOf(int pitch) => VadColorUtility.GetNoteColor(pitch, useBaseColor: true);
}
