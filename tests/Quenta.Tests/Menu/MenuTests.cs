/*
 * Runs the real menu without a window and uses it as a player would, by clicks, keys, wheel turns
 * and waiting. The constructor builds a small catalogue, registers the scenes and marks the daily
 * and first-time popups as seen; Arrive then opens the menu. Starting a song activates the nested
 * Game, which plays nothing but notes in _games what it was asked for, or throws _fault. A test
 * comes back by making the menu active first and the game inactive after that. Time passes only
 * through the Headless stage and its clock, so waits cost no real time.
 */
using System.Globalization;
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>The menu as a player uses it, with a game that only records what it is told.</summary>
public sealed class MenuTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    /// <summary>
    /// Played begins as an empty list, so a test can see whether any sound was put out.
    /// </summary>
    private readonly SilentAudioOutput _sound = new() { Played = [] };
    /// <summary>
    /// One entry for each started game: the id, the play mode and, if chosen, the word memory.
    /// </summary>
    private readonly List<string> _games = [];
    /// <summary>
    /// When set, the game throws it on becoming active, which plays a failed start.
    /// </summary>
    private Exception? _fault;

    public MenuTests()
    {
        Device.Audio = _sound;
        // Thirty songs with two drills, and one on each level without any.
        string[] ids = [.. Enumerable.Range(1, 30).Select(i => $"song.{i}.annotation.0")];
        var annotations = ids.SelectMany(id => Items.Item(id, 2)).ToArray();
        // Ten songs make a level, in the order of their numbers: song.11 is the first of Level 2,
        // song.25 belongs to Level 3.
        Song[] sections = [.. annotations.Where(item => item.Ann is not null).Chunk(10).Select((songs, i) => new Song { DisplayName = "Level " + (i + 1), Annotations = [.. songs] })];
        // The index begins at 0 and the levels at 1.
        foreach (var (i, section) in sections.Index()) section.Annotations.ForEach(song => song.Difficulty = i + 1);
        Items.Catalogue(annotations, sections);
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
        // An empty scene is enough here: its presence shows that the program wanted to restart.
        Scenes.Register(nameof(VadScene.Startup), () => new Scene());
        Scenes.Register(nameof(VadScene.Game), () => new Game(this));
        // Otherwise the tuner would open over the menu on arrival. Tests about these first looks
        // set the flags back.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
    }

    private static SceneController? Menu => VadSceneManager.GetScene(VadScene.Menu) as SceneController;

    /// <summary>
    /// Only tiles the player can see count. The query runs anew at each use and needs a loaded
    /// menu.
    /// </summary>
    private static IEnumerable<SongView> Tiles => Menu!.All().OfType<SongView>().Where(tile => tile is { IsActive: true, Visible: true });

    /// <summary>
    /// The stage goes before the installation it runs on. Device.Audio is static, so it gets a
    /// fresh output for whoever comes next.
    /// </summary>
    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
        Device.Audio = new SilentAudioOutput();
    }

    [Fact]
    public void A_clicked_song_plays_at_once_starts_and_is_found_again_with_its_progress()
    {
        Arrive();
        // The pointer has to be over the list for the wheel to scroll it.
        _headless.Stage.Input.Move(new(640, 400));
        _headless.Stage.Input.Wheel(new(0, 900));
        _headless.Run(1);
        _headless.Click("Name of song.12.annotation.0");
        _headless.Run(.5);
        Assert.NotEmpty(_sound.Played!);
        // Kept to show later that the list comes back scrolled exactly as it was left.
        var place = Tile("song.12").ToStage(default);
        _headless.Click("Memory");
        _headless.Click("Practice");
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Equal(["song.12.annotation.0 Practice memory"], _games);
        Assert.False(Menu!.canvas.Active);

        // Stands for the result of the run: 30 percent, which the tail shows as .3.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.12.annotation.0", practice = 30 }, AnnotationScoreType.None);
        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
        _headless.Run(1.5);
        Assert.Equal(place, Tile("song.12").ToStage(default));
        Assert.Equal(.3f, Tile("song.12").Find<Tail>()!.Value);
        // The choice of playing from memory holds for one start only, and the popup is closed
        // again.
        Assert.False(Tile("song.12").highlighted || GameInfo.isMemory);
        Assert.Equal(Tile("song.12"), _headless.Stage.Focused);
    }

    [Fact]
    public void The_preview_of_a_song_ends_when_the_player_has_left()
    {
        Arrive();
        _headless.Click("Name of song.1.annotation.0");
        // Coarse frames of .1 make ten minutes only 6000 steps. The preview still plays then, but
        // must end within the next 1000 seconds.
        _headless.Run(600, frame: .1);
        var preview = _headless.Stage.Find<ContentPreview>()!;
        Assert.True(preview.IsPlaying);
        Assert.True(_headless.RunUntil(() => !preview.IsPlaying, 1000, frame: .1));
    }

    [Fact]
    public void A_song_started_on_another_tab_is_shown_when_the_list_opens()
    {
        Arrive();
        _headless.Click("Level Up");
        _headless.Run(1);
        var song = APIClientSingleton.Instance.GetAnnotationById("song.25.annotation.0");
        // Opened directly, as another tab would do it, while the list of songs isn't shown.
        _headless.Stage.Find<SelectedContentViewPopup>()!.Open(ContentOffer.OfSong(new SongViewInfo(song, 3, SongDisplayType.Melody)));
        _headless.Run(1);
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Single(_games);

        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
        _headless.Run(1.5);
        Assert.Null(_headless.Stage.FindWords("Cover"));
        // The player is back on the other tab, so no tile is visible. The list has to remember the
        // song until it opens.
        Assert.Empty(Tiles);
        _headless.Click("Songs");
        _headless.Run(.5);
        Assert.Equal(Tile("song.25"), _headless.Stage.Focused);
    }

    [Fact]
    public void The_card_of_a_trainer_is_still_open_after_a_look_at_its_results()
    {
        // A factory that throws makes opening the results fail.
        Scenes.Register(nameof(VadScene.GameOverTraining), () => throw new InvalidOperationException("broken"));
        NavigationInfo.displayView = NavigationInfo.View.Menu;
        Arrive();
        _headless.Click("Chords training");
        _headless.Run(1);
        _headless.Click("Results");
        _headless.Run(1);
        // If the results can't be shown, the player stays in the menu.
        Assert.True(Menu!.canvas.Active);

        // Registering the same name again replaces the factory, so the same button now works.
        Scenes.Register(nameof(VadScene.GameOverTraining), () => new Scene());
        _headless.Click("Results");
        _headless.Run(1);
        Assert.False(Menu!.canvas.Active);

        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOverTraining);
        _headless.Run(1.5);
        // Enter reaches the card's start button without another click, which proves that the card
        // is still open.
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Single(_games);

        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
        _headless.Run(1.5);
        // After a game, unlike after a look at the results, the card is closed.
        Assert.Null(_headless.Stage.FindWords("Results"));
    }

    [Fact]
    public void Changing_the_language_leads_back_to_the_same_page()
    {
        Arrive();
        // Choosing a language ends in the startup scene. Removing that and arriving again plays
        // the restart.
        foreach (var choice in (string[])["Settings", "Language", "Deutsch"])
        {
            _headless.Click(choice);
            _headless.Run(1);
        }
        Scenes.Remove(nameof(VadScene.Startup));
        Arrive();
        // The German word for Language: the same settings page is open, now in the new language.
        Assert.NotNull(_headless.Stage.FindWords("Sprache"));
        Press(Key.Escape);
        _headless.Run(.5);
        Assert.NotEmpty(Tiles);
        // The choice lives in a shared instance, so it is set back for the tests that follow.
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.English);
    }

    [Fact]
    public void Only_the_last_requested_song_is_played_and_started()
    {
        Arrive();
        _headless.Click("Name of song.1.annotation.0");
        // Too short for the popup to open fully: the next click, the Escape and the third click
        // all fall into running animations.
        _headless.Run(.05);
        _headless.Click("Name of song.3.annotation.0");
        Press(Key.Escape);
        _headless.Click("Name of song.5.annotation.0");
        _headless.Run(1);
        Assert.True(Tile("song.5").highlighted);
        Assert.False(Tile("song.1").highlighted || Tile("song.3").highlighted);
        // Five presses a tenth of a second apart must start one game, not five. A song with drills
        // begins with its first one, drill.0.
        for (var press = 0; press < 5; press++)
        {
            Press(Key.Enter);
            _headless.Run(.1);
        }
        _headless.Run(1);
        Assert.Equal(["song.5.annotation.0.drill.0 Drill"], _games);
    }

    [Fact]
    public void A_double_click_at_the_edge_opens_one_song_and_a_larger_window_keeps_it_open()
    {
        Arrive();
        // A point inside the tile, which lies at the edge, so that opening it scrolls the list.
        var place = Tile("song.7").ToStage(new(100, 80));
        for (var click = 1; click <= 2; click++)
        {
            // Both clicks go to the old place. By the second one the list has moved, and it must
            // not open whatever lies there now.
            _headless.Stage.Input.Down(place, clicks: click);
            _headless.Stage.Input.Up(place);
            _headless.Run(.25);
        }
        // Confirms that the list did scroll; without that the second click would prove nothing.
        Assert.NotEqual(place, Tile("song.7").ToStage(new(100, 80)));
        _headless.Stage.Resize(1280, 1000);
        _headless.Run(1);
        Assert.True(Tile("song.7").highlighted);

        // Scrolling the open song away closes it.
        _headless.Stage.Input.Move(new(340, 400));
        _headless.Stage.Input.Wheel(new(0, 400));
        _headless.Run(1);
        Assert.DoesNotContain(Tiles, tile => tile.highlighted);
    }

    [Fact]
    public void Arrow_keys_move_between_tiles_and_an_open_popup_follows()
    {
        Arrive();
        // Two tiles stand in a row: Down enters at song.1, Right goes to song.2, Down to song.4.
        Walk(Key.Down, Key.Right, Key.Down);
        Assert.Equal("song.4.annotation.0", Focused());
        // Five rows further down: 4 + 5 * 2 = 14.
        for (var i = 0; i < 5; i++) Walk(Key.Down);
        Assert.Equal("song.14.annotation.0", Focused());

        Press(Key.Enter);
        _headless.Run(.5);
        // From 14, Left gives 13 and Up gives 11; the open popup moves along.
        Walk(Key.Left, Key.Up);
        Assert.True(Tile("song.11").highlighted);
        Press(Key.Escape);
        _headless.Run(.5);
        Assert.False(Tile("song.11").highlighted);

        void Walk(params Key[] keys)
        {
            foreach (var key in keys)
            {
                Press(key);
                // Each key needs the focus and the scrolling of the one before to have settled.
                _headless.Run(.3);
            }
        }

        // Null if the focus is on something other than a song.
        string? Focused() => (_headless.Stage.Focused as SongView)?.songViewInfo?.annotation.Id;
    }

    [Fact]
    public void A_player_lists_some_levels_and_finds_the_same_list_after_a_song()
    {
        Arrive();
        _headless.Click("Levels 1 to 3");
        _headless.Run(.5);
        // Level 3 alone holds ten songs, which the button announces before the list changes.
        _headless.Click("3");
        Assert.NotNull(_headless.Stage.FindWords("Show 10 songs"));
        // Only the blue button changes the list.
        _headless.Stage.Input.Down(new(60, 700));
        _headless.Stage.Input.Up(new(60, 700));
        _headless.Run(.5);
        // The click beside the button left the list as it was, still beginning with Level 1.
        Assert.Equal(Tile("song.1"), Tiles.First());

        // The same choice by keys alone. It ends with levels 2 to 3, so the list now begins with
        // song.11.
        foreach (var key in (Key[])[Key.Up, Key.Up, Key.Enter, Key.Right, Key.Enter])
        {
            Press(key);
            _headless.Run(.5);
        }
        Assert.NotNull(_headless.Stage.FindWords("Levels 2 to 3"));
        Assert.Equal(Tile("song.11"), Tiles.First());

        _headless.Stage.Input.Move(new(640, 400));
        _headless.Stage.Input.Wheel(new(0, 900));
        _headless.Run(1);
        var place = Tile("song.23").ToStage(default);
        // A song that isn't in the list was played from the course.
        SongsListInfo.lastSelectedAnnotation = APIClientSingleton.Instance.GetAnnotationById("song.1.annotation.0");
        // song.1 isn't in levels 2 to 3, so there is nothing to scroll to, and the list has to
        // stay where it was.
        Menu!.DidBecomeActive();
        _headless.Run(1.5);
        Assert.Equal(place, Tile("song.23").ToStage(default));

        // The player logs out, and somebody else starts.
        VadPlayerPrefs.DeleteAll();
        // DeleteAll forgot this flag too, and the tuner would open on the return to the menu.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        Menu.DidBecomeActive();
        _headless.Run(1.5);
        // Back to the top, where the caption of the chosen levels is. Without saved preferences it
        // names all three again.
        _headless.Stage.Input.Wheel(new(0, -2000));
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("Levels 1 to 3"));
    }

    [Fact]
    public void After_a_completed_drill_the_player_chooses_the_next()
    {
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0.drill.0", practice = 100 }, AnnotationScoreType.None);
        Arrive();
        _headless.Click("Name of song.1.annotation.0");
        _headless.Run(.5);
        // With the first drill completed, Enter starts nothing yet but leads to the choice of
        // drills.
        Press(Key.Enter);
        _headless.Run(.6);
        Assert.Empty(_games);
        Press(Key.Escape);
        _headless.Run(.6);
        Assert.NotNull(_headless.Stage.FindWords("Insanity"));
        // Enter opens the choice again, and the next Enter takes drill.1, the first that isn't
        // completed.
        Press(Key.Enter);
        _headless.Run(1);
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Equal(["song.1.annotation.0.drill.1 Drill"], _games);
    }

    [Fact]
    public void A_lesson_of_the_course_starts_with_its_last_drill_and_an_empty_one_says_why()
    {
        Arrive();
        var popup = _headless.Stage.Find<SelectedContentViewPopup>()!;
        // A song has drill.0 and drill.1. From the list it would start with the first, as a lesson
        // it starts with the last.
        popup.Open(ContentOffer.OfLesson(Lesson("song.1.annotation.0")));
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Practice"));
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Equal(["song.1.annotation.0.drill.1 Drill"], _games);

        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(1);
        // A drill has no drills of its own, so this lesson is empty. The message appears, and the
        // number of games stays at one.
        popup.Open(ContentOffer.OfLesson(Lesson("song.1.annotation.0.drill.0")));
        _headless.Run(1);
        Press(Key.Enter);
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("This can't be played"));
        Assert.Single(_games);

        // The smallest lesson that can be opened: one part with one annotation.
        static HJChallenge Lesson(string id) => new() { learn = new(), parts = [new() { song = new() { Annotations = [APIClientSingleton.Instance.GetAnnotationById(id)] } }] };
    }

    [Fact]
    public void The_popup_of_a_song_stays_visible_when_the_window_shrinks()
    {
        Arrive();
        _headless.Stage.Resize(1280, 1000);
        _headless.Click("Name of song.1.annotation.0");
        _headless.Run(1);
        _headless.Stage.Resize(1280, 560);
        _headless.Run(1);
        // The upper edge of the popup must lie within the new height of 560.
        Assert.InRange(_headless.Stage.Find<SelectedContentViewPopup>()!.ContentView!.ToStage(default).Y, 0, 560);
    }

    [Fact]
    public void A_failed_start_says_why_and_leaves_the_menu_unchanged()
    {
        Arrive();
        _headless.Click("Name of song.1.annotation.0");
        _headless.Run(.5);
        // Thrown when the game becomes active, so the scene exists already and has to be taken
        // away again.
        _fault = new InvalidOperationException("a broken sheet");
        Press(Key.Enter);
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("This can't be played"));
        Assert.Null(VadSceneManager.GetScene(VadScene.Game));
        Press(Key.Escape);
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Cover"));

        _fault = null;
        // Now the start is refused because of the permission, before any game is noted.
        Device.System = new Forbidding();
        Press(Key.Enter);
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("No microphone."));
        Assert.Empty(_games);

        Press(Key.Escape);
        // With the permission back, the same key starts the song: neither failure has left
        // anything behind.
        Device.System = new PlainSystem();
        _headless.Run(1);
        Press(Key.Enter);
        _headless.Run(1);
        Assert.Single(_games);
    }

    [Fact]
    public void Without_a_microphone_the_on_screen_instrument_is_offered()
    {
        Arrive();
        Device.System = new Forbidding();
        _headless.Click("Name of song.1.annotation.0");
        _headless.Run(.5);
        Press(Key.Enter);
        _headless.Run(1);
        _headless.Click("Play on the screen");
        _headless.Run(1);
        // The choice takes effect through a restart, so the startup scene must be there as well.
        Assert.True(GameInfo.isVirtualInstrument);
        Assert.NotNull(VadSceneManager.GetScene(VadScene.Startup));
    }

    /// <summary>Clicks, keys and wheel turns come too early, too late and all at once, and the focus comes and goes.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_menu_settles_whatever_a_hasty_player_does(int seed)
    {
        // The seed makes a run repeatable: a failing case gives the same steps again.
        var random = new Random(seed);
        Scenes.Register(nameof(VadScene.GameOverTraining), () => new Scene());
        Key[] keys = [Key.Enter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down, Key.Tab, Key.PageDown, Key.Home];
        Arrive();
        for (var round = 0; round < 25; round++)
        {
            // One to fourteen actions follow each other, mostly without a pause; only then does
            // the menu get three seconds to settle.
            for (var i = random.Next(1, 15); i > 0; i--) Act();
            _headless.Run(3);
            // Brings the player home from wherever the actions led: Escape closes the tuner, and a
            // game or the results are left by making the menu active.
            if (VadSceneManager.GetScene(VadScene.Tuner) is not null) Press(Key.Escape);
            else if (VadSceneManager.GetScene(VadScene.Game) is { Enabled: true } || VadSceneManager.GetScene(VadScene.GameOverTraining) is not null) VadSceneManager.Instance.SetMenuSceneActive();
            // Leaves only the menu for the next round, whichever scenes were open.
            VadSceneManager.Instance.SetGameSceneInactive();
            Scenes.Remove(nameof(VadScene.GameOverTraining));
            _headless.Run(2);

            if (Menu is null)
            {
                // The player has opened the settings, and chosen something that restarts the program.
                Scenes.Remove(nameof(VadScene.Startup));
                Arrive();
                continue;
            }
            Assert.True(Menu.canvas.Active);
            Assert.Null(_headless.Stage.FindWords("Cover"));
            // No invisible view may cover the menu.
            Assert.DoesNotContain(Menu.All(), static view => view is { IsShown: true, Alpha: > 0 and < .1f });
            var isOpen = _headless.Stage.Find<SelectedContentViewPopup>()!.ContentViewIsActive() || _headless.Stage.Find<DrillsController>()!.ContentViewIsActive();
            // A tile is highlighted only while its popup or its drills are open, and only on the
            // tab of songs; a popup on another tab highlights none.
            var isAmongSongs = NavigationInfo.displayView == NavigationInfo.View.SongsList;
            Assert.Equal(isOpen && isAmongSongs ? 1 : 0, Tiles.Count(tile => tile.highlighted));
            // Darkened tiles belong to an open popup. One left dark after closing would look
            // disabled.
            Assert.True(isOpen || !Tiles.Any(tile => tile.darkened));
        }

        void Act()
        {
            // Anywhere in the window of 1280 by 720, so many clicks hit nothing or something
            // unexpected.
            var place = new System.Numerics.Vector2(random.Next(1280), random.Next(720));
            _headless.Stage.Input.Move(place);
            switch (random.Next(6))
            {
                case 0:
                    _headless.Stage.Input.Down(place);
                    _headless.Stage.Input.Up(place);
                    break;
                case 1:
                    Press(keys[random.Next(keys.Length)]);
                    break;
                case 2:
                    _headless.Stage.Input.Wheel(new(0, random.Next(-600, 600)));
                    break;
                case 3:
                    // Enter comes at most .05 after Escape, while the popup is still closing.
                    Press(Key.Escape);
                    _headless.Run(random.NextDouble() * .05);
                    Press(Key.Enter);
                    break;
                case 4:
                    // Losing and regaining the focus within one frame, as when the player switches
                    // windows.
                    _headless.Stage.SendFocus(false);
                    _headless.Stage.SendFocus(true);
                    break;
                default:
                    _headless.Run(random.NextDouble() * .3);
                    break;
            }
        }
    }

    [Fact]
    public void The_rings_show_the_progress_of_today_and_the_week()
    {
        VadPlayerPrefs.AddToTotalExercisePoints(35, 160);
        Arrive();
        var today = _headless.Stage.Find<GoalRings>()!.Find<Ring>()!;
        // The second ring sits inside the first child of the first. The same 35 points fill it a
        // tenth as far.
        Assert.Equal((.70f, .07f), (today.Value, today.Children[0].Find<Ring>()!.Value));

        // The day changes while the menu is open, and today's ring must empty without a new
        // arrival.
        _headless.Clock.SetNow(FrameTime.WallClock.AddDays(1));
        _headless.Run(1);
        Assert.Equal(0, today.Value);
    }

    [Fact]
    public void A_player_who_skipped_the_first_start_is_asked_once_for_the_instrument()
    {
        VadPlayerPrefs.SetHasSeenGameModePopup(false);
        // A score shows that this player is past the first start, though the question was never
        // answered.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", practice = 100 }, AnnotationScoreType.None);
        Arrive();
        _headless.Run(1);
        _headless.Click("Virtual Guitar");
        _headless.Run(1);
        Assert.True(GameInfo.isVirtualGuitarMode && VadPlayerPrefs.HasSeenGameModePopup());
        Assert.NotNull(VadSceneManager.GetScene(VadScene.Startup));
    }

    [Fact]
    public void The_day_begins_with_the_tuner()
    {
        VadPlayerPrefs.SetHasSeenTunerToday(false);
        Arrive();
        Assert.NotNull(VadSceneManager.GetScene(VadScene.Tuner));
        // Two presses at once: the first closes the tuner, and the second must not do harm in the
        // menu below.
        Press(Key.Escape);
        Press(Key.Escape);
        _headless.Run(2);
        Assert.Null(VadSceneManager.GetScene(VadScene.Tuner));
        Assert.True(Menu!.canvas.Active);
        Assert.Null(_headless.Stage.FindWords("Cover"));

        // The menu stays open until the next day.
        _headless.Clock.SetNow(FrameTime.WallClock.AddDays(1));
        // Opening the tuner by hand counts as the new day's look, so it doesn't come up again
        // after closing.
        _headless.Click("Tuner");
        _headless.Run(2);
        Press(Key.Escape);
        _headless.Run(2);
        Assert.Null(VadSceneManager.GetScene(VadScene.Tuner));
        Assert.Null(_headless.Stage.FindWords("Cover"));
    }

    /// <summary>
    /// Counted from eight in the morning, 15:00:00 is exactly seven hours and still continues; one
    /// second more restarts.
    /// </summary>
    [Theory]
    [InlineData("15:00:00", false)]
    [InlineData("15:00:01", true)]
    public void After_seven_hours_away_the_program_starts_fresh(string time, bool restarts)
    {
        Arrive();
        _headless.Clock.SetNow(new DateTime(2024, 3, 7, 8, 0, 0));
        // Becoming active notes the time from which the absence is measured.
        Menu!.DidBecomeActive();
        // Set to a page other than the one a restart chooses, so that the change can be seen.
        NavigationInfo.displayView = NavigationInfo.View.SongsList;
        _headless.Clock.SetNow(new DateTime(2024, 3, 7) + TimeSpan.Parse(time, CultureInfo.InvariantCulture));
        // The absence is checked when the window gets the focus back.
        _headless.Stage.SendFocus(true);
        _headless.Step();
        Assert.Equal((restarts, restarts), (VadSceneManager.GetScene(VadScene.Startup) is not null, NavigationInfo.displayView == NavigationInfo.View.HerosJourney));
    }

    /// <summary>
    /// Opens the menu and waits until its first animations are over. Called again after the startup
    /// scene was removed, it plays a restart.
    /// </summary>
    private void Arrive()
    {
        Scenes.Add(nameof(VadScene.Menu));
        _headless.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _headless.Run(1.5);
    }

    private void Press(Key key) => _headless.Press(key);

    /// <summary>
    /// Compares the whole id, so song.1 doesn't match song.12. Single throws unless exactly one
    /// such tile is visible, so each use is a check as well.
    /// </summary>
    private SongView Tile(string song) => Tiles.Single(tile => tile.songViewInfo!.annotation.Id == song + ".annotation.0");

    private sealed class Forbidding : PlainSystem
    {
        public override PermissionState MicrophonePermission => PermissionState.Denied;
    }

    private sealed class Game(MenuTests test) : SceneController
    {
        public override void DidBecomeActive()
        {
            // Thrown before the entry is added, so a failed start never appears in _games.
            if (test._fault is not null) throw test._fault;
            test._games.Add($"{GameInfo.activeAnnotation!.Id} {GameInfo.playMode}{(GameInfo.isMemory ? " memory" : "")}");
        }
    }
}
