/*
 * Paints note heads and keeps them as sprites. Head looks up a sprite by hand, color, alteration
 * and stem, and has NewHead make it on first use. PaintHead works in units where a staff space is
 * 36, and Scale converts them to the real space. The sprites belong to this object until Dispose.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Note heads on a staff: diamonds with the stem up for the right hand, round ones with the stem down for the left.</summary>
/// <param name="space">Design pixels between two lines. Everything scales with it.</param>
internal sealed class StaffNoteArt(float space) : IDisposable
{
    /// <summary>The space that the sizes here are meant for.</summary>
    public const float PlainSpace = 36;

    private const float Stem = 54;
    private const float StemWidth = 4;

    private static readonly Icon Diamond = new("M6-18 18-6A8 8 0 0 1 18 6L6 18A8 8 0 0 1-6 18L-18 6A8 8 0 0 1-18-6L-6-18A8 8 0 0 1 6-18Z");
    private static readonly Icon Round = new("M21.15-6.06A22 18-16 1 1-21.15 6.06A22 18-16 1 1 21.15-6.06Z");
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    /// <summary>
    /// Nothing is removed before Dispose, so each new tone adds sprites that stay.
    /// </summary>
    private readonly Dictionary<(bool, SKColor, int, bool), Sprite> _heads = [];

    /// <summary>
    /// A space of 18 gives .5, so the stem becomes 27 design pixels long.
    /// </summary>
    public float Scale { get; } = space / PlainSpace;

    public static SKPath ShapeOf(bool isRight) => (isRight ? Diamond : Round).Path;

    public Sprite Head(bool isRight, SKColor tone, int alter, bool hasStem) =>
        _heads.TryGetValue((isRight, tone, alter, hasStem), out var head) ? head : _heads[(isRight, tone, alter, hasStem)] = NewHead(isRight, tone, alter, hasStem);

    public void Dispose()
    {
        foreach (var head in _heads.Values) head.Dispose();
    }

    /// <summary>
    /// The origin is the center of the head. Stems reach 54 up or down, so the same bounds fit both
    /// hands.
    /// </summary>
    private Sprite NewHead(bool isRight, SKColor tone, int alter, bool hasStem) =>
        new(new SKRect(-36 * Scale, -70 * Scale, 36 * Scale, 70 * Scale), canvas => PaintHead(canvas, isRight, tone, alter, hasStem));

    private void PaintHead(SKCanvas canvas, bool isRight, SKColor tone, int alter, bool hasStem)
    {
        canvas.Scale(Scale);
        var shape = ShapeOf(isRight);
        using var paint = new SKPaint { IsAntialias = true, Color = Look.GroundDeep.WithAlpha(140), MaskFilter = Near };
        canvas.DrawPath(shape, paint);
        paint.MaskFilter = null;
        paint.Color = tone;
        // Painted before the head, which covers the stem's inner end at the center height.
        if (hasStem) canvas.DrawRoundRect(isRight ? 16 : -21, isRight ? -Stem : 0, StemWidth, Stem, 2, 2, paint);
        canvas.DrawPath(shape, paint);
        using var light = SKShader.CreateLinearGradient(new SKPoint(0, -18), new SKPoint(0, -18 + 36 * Look.LightReach), [Look.Light, Look.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
        // With a shader, only the alpha of this color counts; opaque black keeps the light at full
        // strength.
        paint.Color = SKColors.Black;
        paint.Shader = light;
        canvas.DrawPath(shape, paint);
        if (alter != 0) Letters.Draw(canvas, Letters.Sign(alter), 0, 7, Look.TypeHeading, Look.TextMain);
    }
}
