using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The course in small: a head for each level, dark where the player hasn't been, and the ball where he is. A press leads there.</summary>
public sealed class CourseOverview : View
{
    private const float OverviewWidth = 720;
    private const float BallSize = Look.SizeBall * .75f;

    /// <param name="current">The level where the course goes on; 0 at its end.</param>
    /// <param name="pressed">A level was pressed.</param>
    public CourseOverview(Course course, int current, Action<int> pressed)
    {
        Anchor = Anchor.Bottom;
        Y = -Look.SpaceRow;
        Width = OverviewWidth;
        Height = Look.SizeHeadSmall * 4 / 3;
        Children =
        [
            new Row
            {
                Anchor = Anchor.Fill, Justify = Justify.Between,
                Children = [.. course.Stops.GroupBy(stop => stop.Level).Select(level => new LitButton
                {
                    Name = $"To level {level.Key}", FocusRadius = Look.RadiusSmall, Clicked = () => pressed(level.Key),
                    Children =
                    [
                        LevelHead(level.Key, isFar: current > 0 && level.Key > current && level.All(stop => stop.Completed == 0)),
                        new Ball(BallSize) { Anchor = Anchor.Top, Pivot = new(.5f, 1), Y = -Look.SpaceTight, Active = level.Key == current },
                    ],
                })],
            },
        ];
    }

    /// <summary>How far the course was scrolled, from 0 to 1: the line takes its colour from there.</summary>
    public float Position { get; set => SetPainted(ref field, value); }

    /// <summary>From the first level's colour at the start to the second one's at the end.</summary>
    public static SKColor LineColor(float position) => Look.Blend(Look.Level(2), Look.Level(1), Math.Clamp(position, 0, 1)).WithAlpha(128);

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = Look.SizeString, Color = LineColor(Position) };
        canvas.DrawLine(0, Size.Height / 2, Size.Width, Size.Height / 2, paint);
    }

    private static Head LevelHead(int level, bool isFar)
    {
        var head = Head.Level(level, Look.SizeHeadSmall);
        head.IsFar = isFar;
        return head;
    }
}
