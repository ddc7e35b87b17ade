/*
 * Clicks through the first start, from the instrument and the skill to the last page, and checks
 * what is stored and which scene follows. The constructor opens the tutorial on a headless stage
 * with a scripted microphone; a test then names the words to click, and Click waits after each
 * until the page has turned. With a real instrument the way ends in the Menu, whose arrivals are
 * counted; with an on-screen one it ends in Startup, because the program restarts.
 * Device.Microphone is shared, so it is put back afterwards.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Tutorial;

namespace Quenta.Tests.Tutorial;

public sealed class FirstStartTests : IDisposable
{
    /// <summary>
    /// Stage seconds to wait after a click, enough for a page to turn.
    /// </summary>
    private const double Turn = 1.3;

    private readonly Installation _installation = new();
    /// <summary>
    /// Fields are set in their order before the constructor's body runs, so this is still the
    /// microphone from before the test.
    /// </summary>
    private readonly IMicrophone _microphone = Device.Microphone;
    private readonly Headless _headless = new();
    private int _arrivals;

    public FirstStartTests()
    {
        // A microphone without any sound, but one that exists; the tests with NoMicrophone show
        // what happens otherwise.
        Device.Microphone = new ScriptedMicrophone([]);
        Scenes.Register("Tutorial", () => new TutorialController());
        Scenes.Register("Menu", () => new MenuScene { Arrived = () => _arrivals++ });
        Scenes.Register("Startup", () => new Scene());
        VadSceneManager.Instance.LoadScene(VadScene.Tutorial);
        _headless.Run(.1);
    }

    public void Dispose()
    {
        _headless.Dispose();
        Device.Microphone = _microphone;
        _installation.Dispose();
    }

    [Fact]
    public void Three_clicks_lead_to_the_first_challenge()
    {
        Click("Start", "Intermediate", "Go");
        Assert.Equal(1, _arrivals);
        Assert.Null(Scenes.Find("Tutorial"));
        Assert.True(NavigationInfo.LetsGoAutoStart);
        Assert.Equal(NavigationInfo.View.HerosJourney, NavigationInfo.displayView);
        Assert.Equal(2, VadPlayerPrefs.GetUserSkillLevel());
        Assert.True(VadPlayerPrefs.HasShownTutorial() && VadPlayerPrefs.HasSeenGameModePopup() && VadPlayerPrefs.HasSeenLetsGoPopup());
    }

    /// <summary>
    /// The way holds the clicks before "Go". The guitar needs one click, "Start", while the piano
    /// needs two, so the last case clicks Piano, Piano, Intermediate and Go and expects a song at
    /// level 4.
    /// </summary>
    [Theory]
    [InlineData(1, "lesson", "Start", "Never played")]
    [InlineData(1, "lesson", "Start", "Beginner")]
    [InlineData(4, "melody_song", "Start", "Intermediate")]
    [InlineData(6, "melody_song", "Start", "Pro")]
    [InlineData(4, "melody_song", "Piano", "Piano", "Intermediate")]
    public void The_course_starts_at_the_level_of_the_player(int level, string kind, params string[] way)
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Click([.. way, "Go"]);
        // Read after the clicks, when instrument and level have been stored.
        var map = APIClientSingleton.Instance.HJList();
        var course = new Course(map, VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        Assert.Equal((level, kind), (course.NextStop!.Level, course.Next!.challengeType));
    }

    [Fact]
    public void A_player_who_begins_on_the_screen_finds_the_course_of_the_real_guitar_at_that_level_too()
    {
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Click("Start", "Pro", "I don't have a guitar", "Go");
        // Nothing is stored as the current challenge while the on-screen guitar is chosen. After
        // the switch to the real one, the same lookup must give level 6, as for "Pro" in the cases
        // above.
        Assert.Equal("", VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        VadPlayerPrefs.SetIsVirtualInstrument(false);
        Assert.Equal(6, new Course(APIClientSingleton.Instance.HJList(), VadPlayerPrefs.GetCurrentHeroesJourneyChallenge()).NextStop!.Level);
    }

    [Theory]
    [InlineData(Instrument.Guitar, "Start")]
    [InlineData(Instrument.Piano, "Piano", "Piano")]
    public void Without_an_instrument_the_on_screen_one_starts_after_a_restart(Instrument instrument, params string[] way)
    {
        Click([.. way, "Never played", instrument == Instrument.Piano ? "I don't have a piano" : "I don't have a guitar", "Go"]);
        // Startup instead of Menu means a restart; the Force flag carries the wish to play at once
        // across it.
        Assert.Equal("Startup", Scenes.Loaded.Single().Name);
        Assert.True(NavigationInfo.ForceLetsGoAutoStart);
        Assert.Equal(instrument, VadPlayerPrefs.GetCurrentInstrument());
        // Exactly the flag of the chosen instrument is on: guitar gives (true, false), piano
        // (false, true).
        Assert.Equal((instrument == Instrument.Guitar, instrument == Instrument.Piano), (VadPlayerPrefs.GetIsVirtualGuitarMode(), VadPlayerPrefs.GetIsVirtualPianorMode()));
    }

    [Theory]
    [InlineData("guitar")]
    [InlineData("Piano")]
    [InlineData("screen-guitar")]
    [InlineData("screen-piano")]
    public void The_instrument_from_the_command_line_is_the_one_to_start_with(string name)
    {
        var instrument = PlayerInstrument.Named[name];
        // The constructor has already opened a tutorial without a given instrument, so a new one
        // is registered and loaded over it.
        Scenes.Register("Tutorial", () => new TutorialController(instrument));
        VadSceneManager.Instance.LoadScene(VadScene.Tutorial);
        _headless.Run(.1);
        Click("Start", "Beginner", "Go");
        // Loads the stored choice, so the comparison covers what was saved and not just what was
        // set in memory.
        VadPlayerPrefs.LoadInstrument();
        Assert.Equal(instrument, GameInfo.instrument);
    }

    [Fact]
    public void Without_a_microphone_the_on_screen_instrument_is_offered()
    {
        // Swapped after the tutorial has opened, so this works only as long as the tutorial looks
        // at the device later than that.
        Device.Microphone = new NoMicrophone();
        Click("Start", "Beginner", "Go");
        // "Go" must not reach the menu yet; the offer comes first.
        Assert.Equal(0, _arrivals);
        Click("Play on the screen");
        Assert.Equal("Startup", Scenes.Loaded.Single().Name);
        Assert.True(VadPlayerPrefs.GetIsVirtualGuitarMode());
    }

    [Fact]
    public void Without_a_microphone_the_player_can_look_around()
    {
        Device.Microphone = new NoMicrophone();
        Click("Start", "Beginner", "Go", "Not now");
        // The menu arrives once, but no challenge starts by itself and the instrument stays a real
        // one.
        Assert.Equal((1, false, false), (_arrivals, NavigationInfo.LetsGoAutoStart, GameInfo.isVirtualInstrument));
    }

    [Fact]
    public void A_second_click_while_a_page_turns_does_nothing()
    {
        _headless.Click("Start");
        // One frame puts the click on "Piano" in the middle of the turn. The page after "Start"
        // must still come, and a single Escape must lead back to the first.
        _headless.Step();
        _headless.Click("Piano");
        _headless.Run(Turn);
        Assert.NotNull(_headless.Stage.FindWords("Never played"));
        _headless.Press(Key.Escape);
        _headless.Run(Turn);
        Assert.NotNull(_headless.Stage.FindWords("Start"));
    }

    private void Click(params string[] words)
    {
        // One word at a time, since the next one is often on the page that is still to come and
        // clicks during a turn are ignored.
        foreach (var word in words)
        {
            _headless.Click(word);
            _headless.Run(Turn);
        }
    }

    private sealed class MenuScene : SceneController
    {
        public required Action Arrived { get; init; }

        public override void DidBecomeActive() => Arrived();
    }
}
