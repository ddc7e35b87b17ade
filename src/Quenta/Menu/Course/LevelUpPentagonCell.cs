using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A level of the course: its hill, the stops on it, and its name.</summary>
public sealed class LevelUpPentagonCell : View
{
    private const float BetweenStops = 92;
    private const float NameHeight = 184;

    /// <param name="levels">The number of levels in the course.</param>
    /// <param name="next">The stop with the next challenge; null at the end of the course.</param>
    /// <param name="pressed">A stop was pressed.</param>
    public LevelUpPentagonCell(int levels, CourseStop[] stops, CourseStop? next, Action<CourseStop> pressed)
    {
        var level = stops[0].Level;
        Width = LevelHill.HillWidth;
        Stops = [.. stops.Select(stop => new StopButton(stop, isNext: stop == next)
        {
            Anchor = Anchor.BottomLeft, Pivot = new(.5f, .5f), X = PlaceOf(stop, stops), Y = -LevelHill.HeightAt(PlaceOf(stop, stops)), Clicked = () => pressed(stop),
        })];
        Children =
        [
            new LevelHill(level, levels) { Gone = next is null || next.Level > level ? float.PositiveInfinity : next.Level < level ? float.NegativeInfinity : PlaceOf(next, stops) },
            .. Stops,
            new Label($"{level}. {LevelSections.NameOf(level)}", Look.TypeTitle)
            {
                Anchor = Anchor.Bottom, Pivot = new(.5f, 0), Y = -NameHeight, Wrap = false, Color = next?.Level == level ? Look.TextMain : Look.TextSoft,
            },
        ];
    }

    public StopButton[] Stops { get; }

    /// <summary>The distance between the hill's left edge and the middle of a stop.</summary>
    private static float PlaceOf(CourseStop stop, CourseStop[] stops) =>
        LevelHill.HillWidth / 2 + (Array.IndexOf(stops, stop) - (stops.Length - 1) / 2f) * BetweenStops;
}
