/*
 * Runs the menu without a window and changes data while one of its pages is open, to check that
 * the page takes up the change without being rebuilt or moved. Arrive loads the menu scene and
 * Press walks through buttons to a page. A test then writes progress to VadPlayerPrefs, asks the
 * server something, or moves the clock. In most tests ComeBack follows, because the return of the
 * window focus is the moment at which the new values are expected on screen. Objects found before
 * the change are kept and asked again afterwards, so a page that swapped them for new ones would
 * fail.
 */
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Backend;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>Progress, friends and the login change while a page of the menu is open: it must update, and keep its position.</summary>
public sealed class OpenPagesTests : OnlineProgram
{
    /// <summary>
    /// The display view is static and would otherwise carry over from an earlier test, so it is set
    /// here to the song list. The course test overrides it before it calls Arrive. The tuner flag
    /// belongs to a day, so a test that moves the clock before arriving has to set it again.
    /// </summary>
    public OpenPagesTests()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
    }

    /// <summary>
    /// The 1230 points are stored on the server alone, before the program starts, and no test step
    /// adds points locally. Their grouped number can therefore reach the screen only through the
    /// login made next to the open profile.
    /// </summary>
    [Fact]
    public async Task Logging_in_next_to_the_profile_fills_it_and_removes_the_question()
    {
        var (_, token) = await Server.SignUp("ann");
        await Server.Ask("/dailyStats.setDailyStats", token, """{"dailyStats":[{"dt":{"Year":2026,"Month":2,"Day":3,"DayOfWeek":2},"xp":1230,"tm":400}]}""");
        Arrive();
        Press("Activity", "Profile", "Friends", "Notifications");
        Assert.True(Says("Log in to start learning together with your friends"));
        Press("Log in to start learning together with your friends");
        Type("ann@example.org");
        Headless.Press(Key.Enter);
        Type("long enough");
        Headless.Press(Key.Enter);
        Assert.True(Headless.RunUntil(() => GameInfo.isLoggedIn));
        Headless.Run(2);
        Assert.False(Says("Log in to start learning together with your friends"));
        // Two steps back, with a second between them for the first to finish, lead from the pages
        // on top to the one that shows the total.
        Headless.Press(Key.Escape);
        Headless.Run(1);
        Headless.Press(Key.Escape);
        Assert.True(Headless.RunUntil(() => Says(Localized.Grouped(1230))));
    }

    /// <summary>
    /// Bo follows Ann through the server, while Ann is logged in by saving her account directly,
    /// without the form. Ann then follows back in the program, and the label with Bo's name must
    /// have the success colour once the upper page is closed.
    /// </summary>
    [Fact]
    public async Task A_follower_is_green_after_the_player_follows_back()
    {
        var (_, token) = await Server.SignUp("ann");
        var (_, bo) = await Server.SignUp("bo");
        // The token from SignUp consists of two words, and the saved login holds just the second
        // one. The server requests of this test use the whole token.
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = await IdOf(token), accessToken = token.Split(' ')[1], userName = "ann", verified = true });
        await Server.Ask("/relationships.setRelationship", bo, $$"""{"otherId":"{{await IdOf(token)}}","state":"following"}""");
        Arrive();
        Assert.True(Headless.RunUntil(() => BE.GetMe().followers.Count > 0));
        Press("Activity", "Friends", "ann", "Followers", "bo");
        Headless.Click("Follow");
        Assert.True(Headless.RunUntil(() => BE.GetMe().following.Count > 0));
        Headless.Press(Key.Escape);
        Headless.Run(1);
        Assert.Equal(Look.Success, Assert.IsType<Label>(Headless.Stage.FindWords("bo")).Color);

        // The server finds the account by the token alone, so the same question gives Ann's or
        // Bo's id.
        async Task<string> IdOf(string who) => (string)(await Server.Ask("/accounts.getAccount", who)).Body!["account"]!["id"]!;
    }

    [Fact]
    public void Visible_days_stay_in_place_when_a_new_day_begins()
    {
        // Day 0 gets 1 point and day 39 gets 40. Moving the clock after each entry puts them on
        // different dates, so "30 XP" names a single day, 11 days back when the loop ends.
        for (var day = 0; day < 40; day++)
        {
            VadPlayerPrefs.AddToTotalExercisePoints(day + 1, 100);
            Headless.Clock.SetNow(FrameTime.WallClock.AddDays(1));
        }
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        Arrive();
        Press("Activity");
        // The wheel event carries a distance but no place, so the pointer has to be over the list
        // first.
        Headless.Stage.Input.Move(new(640, 400));
        Headless.Stage.Input.Wheel(new(0, 1200));
        Headless.Run(1);
        var place = Headless.Stage.FindWords("30 XP")!.ToStage(default);
        ComeBack();
        Assert.Equal(place, Headless.Stage.FindWords("30 XP")!.ToStage(default));
        Headless.Clock.SetNow(FrameTime.WallClock.AddHours(5));
        // 70 is outside the 1 to 40 used above, so the new entry cannot be mistaken for the row
        // whose place is compared.
        VadPlayerPrefs.AddToTotalExercisePoints(70, 100);
        ComeBack();
        Assert.Equal(place, Headless.Stage.FindWords("30 XP")!.ToStage(default));
    }

    /// <summary>
    /// There is no ComeBack here: one second of running must be enough for the page to notice the
    /// new date and move the 30 points to yesterday.
    /// </summary>
    [Fact]
    public void The_activity_changes_to_the_new_day_by_itself()
    {
        VadPlayerPrefs.AddToTotalExercisePoints(30, 100);
        Arrive();
        Press("Activity");
        Headless.Clock.SetNow(FrameTime.WallClock.AddDays(1));
        Headless.Run(1);
        Assert.True(Says("Yesterday") && Says("Today"));
    }

    [Fact]
    public void An_open_list_of_drills_shows_new_progress()
    {
        Arrive();
        var song = Headless.Stage.All().OfType<SongView>().Select(tile => tile.songViewInfo!.annotation).First(song => song.Drills.Length > 1);
        // One drill has to be completed before "Go" is pressed. While none is, DrillRules.FirstOf
        // names the first drill to start, and the list would not open.
        Complete(song.Drills[0]);
        Press(RichText.Escape(SongTitle.Of(song.Inline.DisplayName).Title), "Go");
        // The cell is held across ComeBack, so the later check proves that this same cell was
        // updated.
        var second = Assert.IsType<DrillCell>(Headless.Stage.Find<DrillsController>()!.Find<VirtualList>()!.CellAt(1));
        Assert.False(second.Find<Mark>()!.Active);
        Complete(song.Drills[1]);
        ComeBack();
        Assert.True(second.Find<Mark>()!.Active);

        static void Complete(string drill) => VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = drill, practice = 100 }, AnnotationScoreType.None);
    }

    [Fact]
    public void A_list_of_languages_stays_open()
    {
        Arrive();
        Press("Settings", "Language");
        Assert.True(Says("Deutsch"));
        ComeBack();
        Assert.True(Says("Deutsch"));
    }

    [Fact]
    public void An_open_song_keeps_its_frame_and_shows_new_progress()
    {
        Arrive();
        var tile = Headless.Stage.Find<SongView>()!;
        Headless.Click(RichText.Escape(SongTitle.Of(tile.songViewInfo!.annotation.Inline.DisplayName).Title));
        Headless.Run(1);
        // The score goes to the song itself and not to a drill, so practice 40 gives a bar of .4.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = tile.songViewInfo.annotation.Id, practice = 40 }, AnnotationScoreType.None);
        ComeBack();
        Assert.True(tile is { highlighted: true, darkened: false } && Headless.Stage.Find<SelectedContentViewPopup>()!.ContentViewIsActive());
        Assert.Equal(.4f, tile.Find<Tail>()!.Value);
        // Tiles that are inactive or hidden are left out, as their shade is not on screen.
        Assert.True(Headless.Stage.All().OfType<SongView>().Where(other => other != tile && other is { IsActive: true, Visible: true }).All(other => other.darkened));
    }

    [Fact]
    public void A_stop_of_the_course_keeps_its_scroll_position()
    {
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        Arrive();
        Press("1 LevelUp");
        Headless.Press(Key.Escape);
        Headless.Run(1);
        var list = Headless.Stage.Find<HerosJourneyChallengesView>()!.Find<VirtualList>()!;
        Headless.Stage.Input.Move(new(900, 400));
        Headless.Stage.Input.Wheel(new(0, 300));
        Headless.Run(1);
        var position = list.Position;
        // Without a real scroll, the comparison after ComeBack would also hold for a list that
        // jumps back to its start.
        Assert.True(position > 100);
        var part = APIClientSingleton.Instance.HJList().Challenges.First().parts[0];
        // Both the drills and the piece get full practice and play results, so that the part
        // counts as done and the course shows the new count after Escape.
        foreach (var id in part.info.DrillIds().Append(part.info.annotationId)) VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = id, practice = 100, play = 100 }, AnnotationScoreType.None);
        ComeBack();
        Assert.Equal(position, list.Position);
        Headless.Press(Key.Escape);
        Headless.Run(1);
        Assert.True(Says("1 / 8"));
    }

    /// <summary>
    /// The single step lets the loaded scene come up before it is made active; the two seconds let
    /// its opening animations end.
    /// </summary>
    private void Arrive()
    {
        VadSceneManager.Instance.LoadScene(VadScene.Menu);
        Headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        Headless.Run(2);
    }

    /// <summary>The player returns from another window.</summary>
    private void ComeBack()
    {
        // Losing the focus must be seen before it returns, so time passes after both events.
        Headless.Stage.SendFocus(false);
        Headless.Run(1);
        Headless.Stage.SendFocus(true);
        Headless.Run(1);
    }

    private void Press(params string[] buttons)
    {
        foreach (var words in buttons)
        {
            // The next button may stand on a page that this click opens, so the wait has to
            // outlast the transition.
            Headless.Click(words);
            Headless.Run(1.5);
        }
    }
}
