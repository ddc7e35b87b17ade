using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The button below the last challenge of a completed stop. It leads to the next stop, or after the last one, to the map.</summary>
public sealed class EndOfStopCell : View
{
    private readonly StartButton _next = new("") { Anchor = Anchor.MiddleRight, IconAfter = Icon.CaretRight };

    public EndOfStopCell() => Add(_next);

    public void Configure(CourseStop? next, Action pressed)
    {
        _next.Text = next is null ? Localized.String("GAME_OVER_LEVEL_UP", "Level Up") : $"{next.Level}. {LevelSections.NameOf(next.Level)}: {LevelSections.NameOf(next.Section)}".TrimEnd(' ', ':');
        _next.Clicked = pressed;
    }
}
