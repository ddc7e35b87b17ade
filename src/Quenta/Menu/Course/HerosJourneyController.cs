using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The course as a path over hills. It shows and starts the next challenge; a click on a stop opens all of its challenges.</summary>
public sealed class HerosJourneyController : View, IMenuView
{
    private const float TimeToTop = .2f;

    private readonly PlayFlow _flow;
    private readonly HerosJourneyChallengesView _challenges;
    private readonly View _page;
    private Course _course = new(new HJ(), "");
    private ScrollView? _levels;
    private StopButton[] _stops = [];

    public HerosJourneyController(PlayFlow flow, SelectedContentViewPopup popup)
    {
        (_flow, _challenges) = (flow, new HerosJourneyChallengesView(popup, flow));
        Overflow = 0;
        // The sky continues behind the tabs.
        _page = Add(new View { Anchor = Anchor.Fill, Margin = new Edges(0, -Look.SizeBar, 0, 0), Overflow = 0 });
    }

    public IReadOnlyList<VadPopup> Popups => [_challenges];

    /// <summary>Keeps the scroll position, unless the next stop would be out of sight.</summary>
    public void Show()
    {
        var latest = VadPlayerPrefs.GetCurrentHeroesJourneyChallenge();
        var before = _levels?.Position ?? float.NegativeInfinity;
        Build(LatestCourse());
        _levels!.Position = before;
        if (_course.NextStop is { } next && Math.Abs(before - PositionOf(next.Level)) > Stage!.Width / 2) _levels.Position = PositionOf(next.Level);

        // While a challenge is about to start, update only the progress.
        var isBack = NavigationInfo.LetsGo && !NavigationInfo.LetsGoAutoStart && !_flow.IsLeaving;
        if (isBack && _course.StopOf(latest) is { } stop) _challenges.Return(_course, stop, latest);
        else _challenges.Refresh(_course, GameInfo.currentHerosJourneyChallengeId);
    }

    public void Refresh()
    {
        var course = LatestCourse();
        if (!course.LooksLike(_course))
        {
            var (position, focused) = (_levels!.Position, Array.FindIndex(_stops, static stop => stop.HasFocus));
            Build(course);
            _levels.Position = position;
            if (focused >= 0) Focus(focused, Stage!.ShowsFocus);
        }
        _challenges.Refresh(course);
    }

    public void ScrollToTop() => _levels?.ScrollTo(0, TimeToTop);

    /// <summary>Starts the next challenge. False if there is none, or if it can't start.</summary>
    public bool PlayNextLetsGoLesson()
    {
        if (_course.Next is not { } next) return false;
        VadFirebase.LogEvent("start_lets_go");
        return _flow.Step(next);
    }

    /// <summary>Closes the stop when the player opens another tab, but not when a game starts: the player returns to the same stop.</summary>
    protected override void OnDeactivate()
    {
        if (!Active) _challenges.Hide();
    }

    /// <summary>The arrow keys move from stop to stop, beginning at the next one to play.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right) || _stops.Length == 0) return false;
        var step = key.Key == Key.Left ? -1 : 1;
        var at = Array.FindIndex(_stops, static stop => stop.HasFocus) is >= 0 and var focused ? focused + step : PlaceOfNext;
        Focus(Math.Clamp(at, 0, _stops.Length - 1), byKeyboard: true);
        return true;
    }

    private int PlaceOfNext => Math.Max(0, Array.FindIndex(_stops, stop => stop.Stop == _course.NextStop));

    private void Focus(int stop, bool byKeyboard)
    {
        LetTabReach(stop);
        Stage!.Focus(_stops[stop], byKeyboard);
    }

    /// <summary>The Tab key stops only once on the course; otherwise it would take fifty presses to get past it.</summary>
    private void LetTabReach(int stop)
    {
        foreach (var (place, button) in _stops.Index()) button.Focusable = place == stop;
    }

    private static Course LatestCourse() => new(APIClientSingleton.Instance.HJList(), VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());

    private void Build(Course course)
    {
        _course = course;
        var next = course.NextStop;
        var levels = course.Stops.GroupBy(stop => stop.Level).Select(level => level.ToArray()).ToArray();
        CourseLandscape landscape;
        CourseOverview overview;
        LevelUpPentagonCell[] hills = [.. levels.Select(stops => new LevelUpPentagonCell(levels.Length, stops, next, Open))];
        _stops = [.. hills.SelectMany(hill => hill.Stops)];
        LetTabReach(PlaceOfNext);
        _page.Children =
        [
            landscape = new CourseLandscape(levels.Length * LevelHill.HillWidth),
            _levels = new ScrollView
            {
                Anchor = Anchor.Fill, Horizontal = true,
                Content = new View
                {
                    Children = [new Row { Anchor = Anchor.LeftEdge, Padding = new Edges(LevelHill.Beyond, 0), Align = Align.Stretch, Children = hills }],
                },
            },
            overview = new CourseOverview(_course, next?.Level ?? 0, level => _levels.ScrollTo(PositionOf(level), Look.TimeScene)),
        ];
        if (next is not null) _levels.Content.Add(new NextSign(_course.Next!, _course.NextStop!, () => PlayNextLetsGoLesson()) { X = PlaceOf(next.Level) + _stops.First(stop => stop.Stop == next).X });
        _levels.Scrolled = () => (landscape.Position, overview.Position) = (_levels.Position, _levels.Position / _levels.Range);
    }

    private void Open(CourseStop stop)
    {
        // Some of its drills may have been completed on another machine, which doesn't change the path.
        var course = LatestCourse();
        _challenges.Open(course, course.StopOf(stop.Challenges[0].id)!);
    }

    /// <summary>The left edge of a level's hill.</summary>
    private static float PlaceOf(int level) => LevelHill.Beyond + (level - 1) * LevelHill.HillWidth;

    /// <summary>The scroll position that centers a level.</summary>
    private float PositionOf(int level) => PlaceOf(level) + (LevelHill.HillWidth - Stage!.Width) / 2;
}
