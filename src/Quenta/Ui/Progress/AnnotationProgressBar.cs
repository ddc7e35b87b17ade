using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>How far a piece has come, and a place for each way to master it: its icon once it is done, before that a dot.</summary>
public sealed class AnnotationProgressBar : Row
{
    private readonly Tail _tail = new() { Grow = 1 };
    private readonly Row _icons = new() { Gap = Look.SpaceTight };

    public AnnotationProgressBar()
    {
        Gap = Look.SpaceNear;
        Align = Align.Center;
        Children = [_tail, _icons];
    }

    public void SetProgress(float progress, int level)
    {
        _tail.Value = Math.Clamp(progress, 0, 1);
        _tail.Tone = Look.Level(level);
    }

    /// <summary>One entry a place; none where it isn't done yet.</summary>
    public void SetIcons(IEnumerable<Icon?> icons, SKColor tone) =>
        _icons.Children = [.. icons.Select(icon => icon is null ? (View)new Dot() : new IconView(icon, Look.SizeIconTiny) { Tone = tone })];

    private sealed class Dot : View
    {
        private const float Radius = 2.6f;

        public Dot() => Width = Height = Look.SizeIconTiny;

        protected override void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = Look.StringStill };
            canvas.DrawCircle(Size.Width / 2, Size.Height / 2, Radius, paint);
        }
    }
}
