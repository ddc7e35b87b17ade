/*
 * Lets the player look back on XP by day, week or month and share badges, all on one scrolling
 * page. The constructor builds the views once, and UpdateData reads the progress again and refills
 * them. ShowHistory turns the chosen segment into an XPHistory for the graph, and the graph
 * reports a selected entry to ShowTime, which writes its name and XP above the curve. The page has
 * no numbers until UpdateData has run, which Arrive, Refresh and the popup's Shared callback see
 * to.
 */
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>The profile: the player's XP history, streaks, records and badges. A click on a badge shares it.</summary>
public sealed class UserController : View, IShowsPlayerData
{
    /// <summary>
    /// Counts the current day, week or month too: XPHistory.Of asks for the 15 before it up to now.
    /// </summary>
    private const int Points = 16;
    private const int Columns = 6;
    private const float HeadHeight = 58;
    private const float GraphHeight = 236;
    private const float TimeToTop = .5f;

    private readonly DailyGoalGraph _graph = new() { Height = GraphHeight, Margin = new Edges(DailyGoalGraph.Left, 0, Look.SpacePart, 0) };
    /// <summary>
    /// The order has to match the values of XPDurationType, because ShowHistory casts the picked
    /// index: 0 is Days, 1 Weeks, 2 Months.
    /// </summary>
    private readonly Segments _durations = new(Localized.String("PROFILE_DAYS", "Days"), Localized.String("PROFILE_WEEKS", "Weeks"), Localized.String("PROFILE_MONTHS", "Months"));
    private readonly Label _time = new("", Look.TypeLabel) { Color = Look.TextMuted, Wrap = false };
    private readonly Label _xp = new("", Look.TypeTitle) { MaxLines = 1, SmallestZoom = .6f };
    private readonly Fact _total = new(Localized.String("STATS_TOTAL_XP_TITLE", "Total XP"));
    private readonly Fact _record = new(Localized.String("STATS_XP_RECORD_TITLE", "Most XP in one day"));
    private readonly ShelfBadge[] _streaks = [.. Enumerable.Range(0, Columns).Select(_ => new ShelfBadge())];
    private readonly ShelfBadge[] _milestones = [.. Enumerable.Range(0, Columns).Select(_ => new ShelfBadge())];
    private readonly AchievementsBadgeView[] _achievements = [.. Enumerable.Range(0, 8).Select(_ => new AchievementsBadgeView())];
    private readonly ScrollView _page;
    private readonly ShareBadgePopup _share;
    /// <summary>
    /// Null until the first ShowHistory; ShowTime relies on it being set.
    /// </summary>
    private XPHistory? _history;

    /// <param name="share">Lies above the page and its bar.</param>
    public UserController(ShareBadgePopup share)
    {
        _share = share;
        Anchor = Anchor.Fill;
        Overflow = 0;
        _durations.Picked = (int)XPDurationType.Weeks;
        _durations.Anchor = Anchor.TopRight;
        // Assigned after Picked, so the initial choice can't read the progress through this
        // handler.
        _durations.Changed = _ => ShowHistory();
        _graph.Selected = ShowTime;
        _share.Shared = UpdateData;
        Children =
        [
            _page = new ScrollView
            {
                Anchor = Anchor.Fill,
                Content = new Column
                {
                    Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup, Look.SpaceEdge, Look.SpaceEdge), Align = Align.Stretch,
                    Children =
                    [
                        new Row
                        {
                            // Height and lower margin add up to 116, so a change of HeadHeight
                            // doesn't move the graph below.
                            Height = HeadHeight, Margin = new Edges(0, 0, 0, 116 - HeadHeight), Gap = Look.SpaceEdge, Align = Align.End,
                            Children = [new Column { Width = 160, Children = [_time, _xp] }, _total, _record, new View { Grow = 1, Height = HeadHeight, Children = [_durations] }],
                        },
                        _graph,
                        new Row { Gap = Look.SpaceTight, Margin = new Edges(0, 72, 0, Look.SpaceSection), Children = _streaks },
                        new Row { Gap = Look.SpaceTight, Children = _milestones },
                        new Label(Localized.String("PROFILE_BADGES", "Badges"), Look.TypeHeading) { Margin = new Edges(0, Look.SpaceEdge, 0, Look.SpacePart) },
                        new Column { Gap = Look.SpacePart, Align = Align.Stretch, Children = [.. _achievements.Chunk(2).Select(pair => new Row { Gap = Look.SpacePart, Children = pair })] },
                    ],
                },
            },
        ];
    }

    /// <summary>Reads everything again from the player's progress.</summary>
    public void UpdateData()
    {
        // Read once, so that a number on the page and the badge shared from it agree.
        var sum = VadPlayerPrefs.GetMergedUserDataSummary();
        ShowHistory();
        _total.Show(sum.totalXP, () => _share.Show(Badge.TotalXP(sum.totalXP), _total));
        _record.Show(sum.maxXPInOneDay, () => _share.Show(Badge.MaxXP(sum.maxXPInOneDay), _record));
        Fill(_streaks, ShelfEntry.Streaks(sum, VadPlayerPrefs.GetUserStarLevel().total));
        Fill(_milestones, ShelfEntry.Milestones(sum));
        foreach (var badge in _milestones) badge.Visible = badge.Usable;
        // The milestones share one row as their parent, so the first one leads to it. Without a
        // usable milestone the whole row is switched off.
        _milestones[0].Parent!.Active = _milestones.Any(badge => badge.Usable);
        // Zip ends with the shorter list: achievements after the eighth aren't shown.
        foreach (var (view, achievement) in _achievements.Zip(AchievementsListProvider.GetAchievements()))
            view.Configure(achievement, () => _share.Show(Badge.Of(achievement), view.Picture));
    }

    /// <summary>The ball stays at the selected entry.</summary>
    void IShowsPlayerData.Refresh()
    {
        // Has to be read before UpdateData gives the graph a new history. It's an index, not a
        // date: the last one stands for the current period, even if a new day has begun meanwhile.
        var entry = _graph.SelectedEntry;
        UpdateData();
        _graph.Select(entry, 0);
    }

    /// <summary>Shows the page with the latest numbers.</summary>
    public void Arrive()
    {
        UpdateData();
        _page.Position = 0;
        _graph.Arrive();
    }

    public void ScrollToTop() => _page.ScrollTo(0, TimeToTop);

    /// <summary>
    /// Pairs badges and entries by position. Entries beyond the sixth are dropped, and a badge
    /// without an entry keeps what it showed before.
    /// </summary>
    private void Fill(ShelfBadge[] shelf, ShelfEntry[] entries)
    {
        foreach (var (view, entry) in shelf.Zip(entries)) view.Show(entry, () => _share.Show(entry.Badge, view.Picture));
    }

    private void ShowHistory()
    {
        // Set before the graph is shown, so that a selection reported from then on is looked up in
        // the same history that the graph draws.
        _history = XPHistory.Of((XPDurationType)_durations.Picked, Points);
        _graph.Show(_history);
    }

    private void ShowTime(int bucket)
    {
        _time.Text = _history!.NameOf(bucket);
        _xp.Text = $"{Localized.Grouped(_history.XP[bucket])} XP";
    }
}
