/*
 * Paints the parts of a piano keyboard into sprites, which Keyboard stacks in each frame: white
 * keys, pressed white keys, marks, then the same for black keys. White and Black show the whole
 * keyboard at rest; the other sprites show a single key or mark and are moved into place. All
 * measures derive from the width of a white key and the height of the view, in design units that
 * Keyboard multiplies by the pen's scale. An instance fits one set of keys, size and lit pitches,
 * so Keyboard disposes it and builds another when one of these changes.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>The pictures of a keyboard of one size: the keys at rest, and each kind of sounding key.</summary>
internal sealed class KeyboardArt : IDisposable
{
    /// <summary>The width of a black key, and its distance from the left edge of the white key before it, in white key widths.</summary>
    public const float BlackWidth = .6f;
    /// <summary>
    /// A black key reaches from .7 to 1.3, so its center lies exactly on the border between two
    /// white keys.
    /// </summary>
    public const float BlackPlace = .7f;

    /// <summary>As a share of a white key's height.</summary>
    private const float BlackHeight = .613f;

    /// <summary>Keys start above the visible edge, so that their upper corners are hidden.</summary>
    private const float Hidden = 20;
    /// <summary>
    /// Taken off both sides of a key, so that neighbors are 2 units apart.
    /// </summary>
    private const float Gap = 1;
    /// <summary>
    /// The strip below the white keys where the ground stays visible.
    /// </summary>
    private const float Foot = 2;
    /// <summary>
    /// Three times the 12 of Wide, about as far as such a blur can be seen. Change them together,
    /// or the glow is cut off.
    /// </summary>
    private const float GlowReach = 36;
    /// <summary>
    /// From the foot of a key up to the center of its mark. A cap reaches 20 units down from there
    /// and ends 32 above the foot.
    /// </summary>
    private const float LabelFoot = 52;
    private const float WidestCap = 30;

    /// <summary>
    /// The filters are shared by all instances, so Dispose must leave them alone.
    /// </summary>
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
    private static readonly SKMaskFilter Wide = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12);

    private readonly KeyRange _keys;
    private readonly SKSize _size;
    private readonly IReadOnlySet<int> _lit;
    /// <summary>
    /// Only read while the black keys are painted. Setting Lit after the spelling makes Keyboard
    /// build new art, which then shows it.
    /// </summary>
    private readonly Spelling _spelling;
    /// <summary>
    /// Sorted by color, not by pitch, so that keys of the same tone share a picture.
    /// </summary>
    private readonly Dictionary<SKColor, Sprite> _whiteDown = [];
    private readonly Dictionary<(Key, bool), Sprite> _caps = [];

    /// <param name="scale">Screen pixels per design pixel. It is needed to paint all keys in advance, so that no frame is delayed.</param>
    public KeyboardArt(KeyRange keys, SKSize size, IReadOnlySet<int> lit, Spelling spelling, float scale)
    {
        (_keys, _size, _lit, _spelling) = (keys, size, lit, spelling);
        // Set before the sprites, whose bounds depend on it. With the keys 60 to 84 there are 15
        // white ones, so a width of 600 gives 40 for each.
        WhiteWidth = size.Width / keys.WhiteCount;
        White = new Sprite(SKRect.Create(size), PaintWhites) { IsOpaque = true };
        // The 20 units below the keys hold their shadow, which is shifted down by 5 and blurred.
        Black = new Sprite(new SKRect(0, 0, size.Width, BlackFoot + 20), PaintBlacks);
        // Pressed black keys have the same color at every pitch, so a single sprite is enough.
        BlackDown = new Sprite(new SKRect(-GlowReach, 0, WhiteWidth * BlackWidth + GlowReach, BlackFoot + GlowReach), canvas => PaintDown(canvas, Look.String, WhiteWidth * BlackWidth, BlackFoot));
        Over = new Sprite(new SKRect(0, 0, WhiteWidth, size.Height), canvas => PaintKey(canvas, 0, WhiteWidth, size.Height - Foot, Look.LightOver));
        Dot = new Sprite(new SKRect(-8, -8, 8, 8), PaintDot);
        // This comes last because WhiteDown needs the measures set above. Keys that aren't lit can
        // sound, too, but their picture is only made when it is first asked for.
        foreach (var pitch in lit) (KeyRange.IsBlack(pitch) ? BlackDown : WhiteDown(Tone(pitch))).Prepare(scale);
    }

    public float WhiteWidth { get; }

    public float BlackFoot => _size.Height * BlackHeight;

    public Sprite White { get; }

    public Sprite Black { get; }

    public Sprite BlackDown { get; }

    public Sprite Over { get; }

    /// <summary>The mark for middle C.</summary>
    public Sprite Dot { get; }

    /// <summary>Limited by the width of black keys.</summary>
    private float CapWidth => Math.Min(WidestCap, WhiteWidth * BlackWidth - 2 * Gap);

    /// <summary>
    /// Must stay below Hidden, or the round upper corners come into view.
    /// </summary>
    private float Radius => 4 + WhiteWidth * .08f;

    /// <summary>
    /// The height of the darker front edge that a white key shows at rest.
    /// </summary>
    private float Lip => 3 + WhiteWidth * .06f;

    /// <summary>
    /// Keyboard uses this for drawing as well, so it finds the very sprites that the constructor
    /// prepared.
    /// </summary>
    public static SKColor Tone(int pitch) => VadColorUtility.GetNoteColor(pitch, useBaseColor: false);

    /// <summary>The y position of the marks on the keys.</summary>
    public float LabelHeight(bool onBlack) => onBlack ? BlackFoot - LabelFoot : _size.Height - LabelFoot;

    /// <summary>
    /// With white keys 40 wide and 60 as the first key, pitch 61 has place 0 and starts at 28.
    /// </summary>
    public float XOf(int pitch) => (_keys.Place(pitch) + (KeyRange.IsBlack(pitch) ? BlackPlace : 0)) * WhiteWidth;

    /// <summary>A sounding white key: pressed down, with a glow on its neighbors.</summary>
    public Sprite WhiteDown(SKColor tone) => _whiteDown.TryGetValue(tone, out var key) ? key : _whiteDown[tone] = NewWhiteDown(tone);

    /// <summary>The computer key that plays a piano key.</summary>
    public Sprite Cap(Key key, bool isDown) => _caps.TryGetValue((key, isDown), out var cap) ? cap : _caps[(key, isDown)] = NewCap(key, isDown);

    public void Dispose()
    {
        foreach (var sprite in (Sprite[])[White, Black, BlackDown, Over, Dot, .. _whiteDown.Values, .. _caps.Values]) sprite.Dispose();
    }

    /// <summary>
    /// There is room for the glow on both sides only. Below, the sprite ends with the keyboard.
    /// </summary>
    private Sprite NewWhiteDown(SKColor tone) =>
        new(new SKRect(-GlowReach, 0, WhiteWidth + GlowReach, _size.Height), canvas => PaintDown(canvas, tone, WhiteWidth, _size.Height - Foot));

    /// <summary>
    /// A cap is 40 high and at most 30 wide, which leaves 1 unit on each side for smooth edges.
    /// </summary>
    private Sprite NewCap(Key key, bool isDown) => new(new SKRect(-16, -21, 16, 21), canvas => PaintCap(canvas, Device.System.LabelOf(key), isDown));

    /// <summary>
    /// The gradient starts at the hidden upper edge, so at y 0 it has already left its first color.
    /// It runs only downward, which lets one shader serve keys at any x.
    /// </summary>
    private static SKShader Fall(float height, params ReadOnlySpan<SKColor> colors) =>
        SKShader.CreateLinearGradient(new SKPoint(0, -Hidden), new SKPoint(0, height), colors.ToArray(), SKShaderTileMode.Clamp);

    private void PaintWhites(SKCanvas canvas)
    {
        // This color remains visible in the gaps and below the keys, and fills the area of a
        // sprite that is marked as opaque.
        canvas.Clear(Look.GroundDeep);
        var height = _size.Height - Foot;
        using var rest = Fall(height, Look.KeyWhite, Look.KeyWhiteFoot);
        // Lies over lit keys only: strong at the top, weak at the front, so that their color is
        // clearest where the marks are.
        using var shade = SKShader.CreateLinearGradient(new SKPoint(0, -Hidden), new SKPoint(0, height - Lip),
            [Look.GroundDeep.WithAlpha(179), Look.GroundDeep.WithAlpha(56), Look.GroundDeep.WithAlpha(26)], [0, .55f, 1], SKShaderTileMode.Clamp);
        for (var pitch = _keys.First; pitch <= _keys.Last; pitch++)
        {
            if (KeyRange.IsBlack(pitch)) continue;
            var x = XOf(pitch);
            var isLit = _lit.Contains(pitch);
            // Three layers make the lip: the whole key, a dark veil over it, and the key again,
            // but shorter. The veil stays visible only in the last few units, 5.4 for a key 40
            // wide.
            PaintKey(canvas, x, WhiteWidth, height, Tone(pitch), isLit ? null : rest);
            PaintKey(canvas, x, WhiteWidth, height, Look.GroundDeep.WithAlpha(102));
            PaintKey(canvas, x, WhiteWidth, height - Lip, Tone(pitch), isLit ? null : rest);
            if (isLit) PaintKey(canvas, x, WhiteWidth, height - Lip, SKColors.Black, shade);
        }
    }

    private void PaintBlacks(SKCanvas canvas)
    {
        var width = WhiteWidth * BlackWidth;
        using var face = Fall(BlackFoot, Look.KeyBlack, Look.KeyBlackFoot);
        using var paint = new SKPaint { IsAntialias = true };
        for (var pitch = _keys.First; pitch <= _keys.Last; pitch++)
        {
            if (!KeyRange.IsBlack(pitch)) continue;
            var x = XOf(pitch);
            // The paint is reused, and the key before may have left its shader in it.
            paint.Shader = null;
            paint.Color = Look.GroundDeep.WithAlpha(153);
            paint.MaskFilter = Near;
            canvas.DrawRoundRect(x + Gap, 5 - Hidden, width - 2 * Gap, BlackFoot + Hidden, Radius, Radius, paint);
            paint.MaskFilter = null;
            PaintKey(canvas, x, width, BlackFoot, SKColors.Black);
            // Lit keys show their accidental instead of the lighter face. It sits 12 units above
            // the foot, or less if white keys are narrower than 30.
            if (_lit.Contains(pitch)) Letters.Draw(canvas, Letters.Sign(_spelling.AlterOf(pitch)), x + width / 2, BlackFoot - Math.Min(12, Lip * 2.5f), Letters.Finger, Look.TextMain);
            else
            {
                paint.Color = SKColors.Black;
                paint.Shader = face;
                // The face is centered: .06 on each side and .48 in between add up to the .6 of a
                // black key.
                canvas.DrawRoundRect(x + Gap + WhiteWidth * .06f, -Hidden, WhiteWidth * .48f - 2 * Gap, BlackFoot + Hidden - Lip * 1.6f, Radius * .8f, Radius * .8f, paint);
            }
        }
    }

    /// <summary>
    /// The height counts from the visible edge; the hidden part is added here. If there is a
    /// shader, the color passed in is ignored.
    /// </summary>
    private void PaintKey(SKCanvas canvas, float x, float width, float height, SKColor color, SKShader? shader = null, SKMaskFilter? blur = null)
    {
        // Skia multiplies a shader by the alpha of the paint, so opaque black keeps the shader at
        // full strength.
        using var paint = new SKPaint { IsAntialias = true, Color = shader is null ? color : SKColors.Black, Shader = shader, MaskFilter = blur };
        canvas.DrawRoundRect(x + Gap, -Hidden, width - 2 * Gap, height + Hidden, Radius, Radius, paint);
    }

    /// <summary>
    /// A glow, the key in its tone, and a light that grows toward the foot. There is no lip, which
    /// makes the key look pressed down.
    /// </summary>
    private void PaintDown(SKCanvas canvas, SKColor tone, float width, float height)
    {
        using var light = Fall(height, SKColors.White.WithAlpha(0), SKColors.White.WithAlpha(102));
        PaintKey(canvas, 0, width, height, tone, blur: Wide);
        PaintKey(canvas, 0, width, height, tone);
        PaintKey(canvas, 0, width, height, tone, light);
    }

    private void PaintDot(SKCanvas canvas)
    {
        const int middleC = 60;
        // A lit middle C already has its tone, so the dot must be dark to stand out from it.
        using var paint = new SKPaint { IsAntialias = true, Color = _lit.Contains(middleC) ? Look.GroundDeep : Tone(middleC) };
        canvas.DrawCircle(0, 0, 7, paint);
    }

    private void PaintCap(SKCanvas canvas, string label, bool isDown)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = isDown ? Look.LightCold : Look.SurfaceWell };
        canvas.DrawRoundRect(-CapWidth / 2, -20, CapWidth, 40, Look.RadiusSmall, Look.RadiusSmall, paint);
        Letters.Draw(canvas, label, 0, 6, Letters.Word, isDown ? Look.TextInk : Look.TextMain);
    }
}
