using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The achievements in a piece. Each has a fixed place, which shows its icon, or a dot until it is achieved.</summary>
public sealed class AchievementRow : View
{
    private const float DotRadius = 2.6f;
    private const float Step = Look.SizeIconTiny + Look.SpaceTight;

    private static readonly int Places = Enum.GetValues<Achievement>().Length;
    private static readonly SKPaint Dot = new() { IsAntialias = true, Color = Look.StringStill };

    public AchievementRow()
    {
        Width = Places * Step - Look.SpaceTight;
        Height = Look.SizeIconTiny;
        Overflow = 0;
    }

    public IReadOnlyList<Achievement> Achieved { get; set; } = [];

    public SKColor Tone { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        for (var i = 0; i < Places; i++)
        {
            if (i < Achieved.Count) SongIcons.Of(Achieved[i]).Paint(canvas, i * Step, 0, Look.SizeIconTiny, Tone);
            else canvas.DrawCircle(i * Step + Look.SizeIconTiny / 2, Look.SizeIconTiny / 2, DotRadius, Dot);
        }
    }
}
