using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>
/// A small map of the course: a circle for each level, dark where the player hasn't been, and the ball at the current one. A click
/// scrolls to the level. The keyboard doesn't need it: the course follows the focus.
/// </summary>
public sealed class CourseOverview : View
{
    private const float OverviewWidth = 720;
    private const float BallSize = Look.SizeBall * .75f;

    /// <param name="current">The level of the next challenge; 0 at the end of the course.</param>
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
                    Name = $"To level {level.Key}", Focusable = false, Clicked = () => pressed(level.Key),
                    Children =
                    [
                        LevelHead(level.Key, isFar: current > 0 && level.Key > current && level.All(stop => stop.Completed == 0)),
                        new Ball(BallSize) { Anchor = Anchor.Top, Pivot = new(.5f, 1), Y = -Look.SpaceTight, Active = level.Key == current },
                    ],
                })],
            },
        ];
    }

    /// <summary>The scroll position of the course, from 0 to 1. It sets the color of the line.</summary>
    public float Position { get; set => SetPainted(ref field, value); }

    /// <summary>Changes from the color of level 1 at the start to that of level 2 at the end.</summary>
    private static SKColor LineColor(float position) => Look.Blend(Look.Level(2), Look.Level(1), Math.Clamp(position, 0, 1)).WithAlpha(128);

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
