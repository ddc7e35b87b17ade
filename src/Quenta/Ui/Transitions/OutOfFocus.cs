/*
 * Renders the stage without this view's parent, shrinks and blurs the result, and draws it
 * stretched to full size under a scrim. The picture is taken on activation and again when the
 * stage size differs from the one last recorded. This view owns the picture and disposes it on
 * replacement, deactivation and destruction.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// Covers a page with a dark, blurred picture of it, taken when this view became active or when the window was resized. The picture
/// leaves out this view's parent.
/// </summary>
public sealed class OutOfFocus : View
{
    private const float Sigma = 6;

    /// <summary>A blurred picture needs only every fourth pixel.</summary>
    private const int Coarseness = 4;

    private SKImage? _page;
    private SKSize _taken;

    public OutOfFocus()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = true;
        TakesPointer = true;
    }

    protected override bool IsOpaque => _page is not null;

    protected override bool IsStill => true;

    protected override void OnActivate() => TakePage();

    /// <summary>When the window is resized, the page looks different. By then, another popup may have opened above this one.</summary>
    protected override void OnLateStep()
    {
        if (Stage is not { } stage || stage.Size == _taken) return;
        // The list has to be complete before anything is hidden. A lazy query would test Visible
        // again in the second loop, find nothing and leave the popups hidden.
        var above = Above().Where(static view => view.Visible).ToList();
        foreach (var view in above) view.Visible = false;
        TakePage();
        foreach (var view in above) view.Visible = true;
    }

    protected override void OnDeactivate() => Forget();

    protected override void OnDestroy() => Forget();

    protected override void Draw(SKCanvas canvas)
    {
        if (_page is not null) canvas.DrawImage(_page, SKRect.Create(Size), new SKSamplingOptions(SKFilterMode.Linear));
        Surface.Scrim.Paint(canvas, Size);
    }

    /// <summary>
    /// Hiding the parent keeps this view and its siblings out of the picture; its earlier
    /// visibility is put back afterwards.
    /// </summary>
    private void TakePage()
    {
        if (Stage is not { } stage || Parent is not { } parent) return;
        _taken = stage.Size;
        _page?.Dispose();
        var wasVisible = parent.Visible;
        parent.Visible = false;
        _page = Picture(stage);
        parent.Visible = wasVisible;
        Repaint();
    }

    /// <summary>
    /// Climbs from the parent to the root and returns, at each level, the siblings that come later:
    /// for a parent P among [page, P, Q], that is Q.
    /// </summary>
    private IEnumerable<View> Above()
    {
        for (var view = Parent; view?.Parent is { } around; view = around)
        {
            var below = view;
            foreach (var other in around.Children.SkipWhile(other => other != below).Skip(1)) yield return other;
        }
    }

    private static SKImage Picture(Stage stage)
    {
        stage.Arrange();
        int width = (int)(stage.Size.Width * stage.PixelScale), height = (int)(stage.Size.Height * stage.PixelScale);
        // At least 4 pixels a side, so that the division below never gives an empty picture.
        using var full = SKSurface.Create(new SKImageInfo(Math.Max(width, Coarseness), Math.Max(height, Coarseness)));
        stage.Render(full.Canvas);
        using var page = full.Snapshot();

        var info = new SKImageInfo(page.Width / Coarseness, page.Height / Coarseness);
        using var small = SKSurface.Create(info);
        // The blur works on the small picture, so its width shrinks too: a pixel scale of 2 gives
        // 6 * 2 / 4 = 3.
        var sigma = Sigma * stage.PixelScale / Coarseness;
        using var blur = SKImageFilter.CreateBlur(sigma, sigma, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { ImageFilter = blur };
        small.Canvas.DrawImage(page, info.Rect, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        return small.Snapshot();
    }

    private void Forget()
    {
        _page?.Dispose();
        _page = null;
    }
}
