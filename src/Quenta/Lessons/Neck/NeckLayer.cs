using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A layer of the neck, painted in the coordinates of its plan.</summary>
internal abstract class NeckLayer : SceneryLayer
{
    public NeckPlan Plan { get; set => SetPainted(ref field, value); } = new();

    public NeckPicture Picture { get; set => SetPainted(ref field, value); } = new();

    /// <summary>The edges of the screen, in page coordinates.</summary>
    protected float Left => -Beyond;

    protected float Right => Size.Width - Beyond;

    protected sealed override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        Paint(canvas);
    }

    protected abstract void Paint(SKCanvas canvas);

    protected static SKShader Falling(float top, float foot, params SKColor[] colors) =>
        SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, foot), colors, SKShaderTileMode.Clamp);
}
