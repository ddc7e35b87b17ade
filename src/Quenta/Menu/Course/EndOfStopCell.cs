using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Below the last challenge of a stop that is done: leads to the next one, or from the last one back to the map.</summary>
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
