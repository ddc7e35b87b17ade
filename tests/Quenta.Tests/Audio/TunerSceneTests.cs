/*
 * Plays plucked strings to the whole tuner page and checks what the player reads, hears and can
 * click. The sound goes from the scripted microphone through the detector to the scene, while
 * Headless moves the clock and draws. Play replaces what the microphone hears and Run then gives
 * the page time to react, so each check needs both in this order. Microphone, audio output,
 * preferences and tutorial state are shared by the program and therefore reset around each test.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Audio;

public sealed class TunerSceneTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly ScriptedMicrophone _microphone = new([]);

    /// <summary>
    /// The scene looks for a microphone when it opens, so this one has to be in place before.
    /// </summary>
    public TunerSceneTests() => Device.Microphone = _microphone;

    public void Dispose()
    {
        AudioController.StopMic();
        Device.Microphone = new NoMicrophone();
        // The tutorial state outlives the scene; left on, it would put the tuner of the next test
        // into its first run.
        TutorialInfo.ResetTutorial();
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Six_strings_are_tuned_in_the_order_in_which_they_are_played()
    {
        var visit = new List<string>();
        var tuner = _headless.Stage.Scenes.Add(new TunerController { goAction = () => visit.Add("Go"), backButtonAction = () => visit.Add("Back") });
        _headless.Run(.2);
        foreach (var number in AudioController.ebgdaeNumbers)
        {
            // The numbers of the strings are 8 below the MIDI pitches that Pluck expects.
            Play(number + 8);
            // A string needs 26 readings of 32 ms, or 0.83 s, to be in tune; the rest is reserve.
            _headless.Run(1.5);
        }
        Assert.Equal(100, VadPlayerPrefs.GetPracticeScore("song.564.annotation.0"));
        _headless.Click("Go");
        // The button runs its own action first and then leaves the page like the back button.
        Assert.Equal(["Go", "Back"], visit);
        tuner.Destroy();
        Assert.False(_microphone.IsRecording);
    }

    [Fact]
    public void The_guitar_is_in_tune_only_while_every_string_is()
    {
        _headless.Stage.Scenes.Add(new TunerController());
        _headless.Run(.2);
        foreach (var number in AudioController.ebgdaeNumbers) Hear(number + 8);
        Assert.NotNull(_headless.Stage.FindWords("Your guitar is in tune."));
        // 80 cents flat is still nearest to the A string, which loses its mark. The D that follows
        // is right, but the guitar as a whole isn't until the A is corrected.
        Hear(45 - .8);
        Hear(50);
        Assert.NotNull(_headless.Stage.FindWords("On to the next one."));
        Hear(45);
        Assert.NotNull(_headless.Stage.FindWords("Your guitar is in tune."));

        void Hear(double pitch)
        {
            Play(pitch);
            _headless.Run(1.5);
        }
    }

    [Fact]
    public void The_first_run_goes_through_all_strings_to_the_menu()
    {
        // An empty scene takes the place of the menu, so that the tuner has somewhere to go.
        Scenes.Register(nameof(VadScene.Menu), () => new Scene());
        TutorialInfo.StartedShowingTutorial();
        // The name lets Scenes.Find tell when the tuner has closed.
        _headless.Stage.Scenes.Add(new TunerController { Name = nameof(VadScene.Tuner) });
        _headless.Run(1);
        _headless.Click("OK");
        foreach (var number in AudioController.ebgdaeNumbers)
        {
            // Silence first: then the next string lights up, and its note is played.
            _microphone.Play([]);
            // Long enough for the silence that moves the guide on and for the note of the next
            // string, to which the tuner is deaf.
            _headless.Run(2.5);
            Play(number + 8);
            _headless.Run(1.5);
        }
        // The change of scenes takes a while, so this waits until the tuner is gone before it
        // looks for the menu.
        Assert.True(_headless.RunUntil(() => Scenes.Find(nameof(VadScene.Tuner)) is null));
        Assert.NotNull(Scenes.Find(nameof(VadScene.Menu)));
        Assert.True(VadPlayerPrefs.HasShownTutorial());
    }

    [Theory]
    [InlineData(-.3, "Tighten the string slowly.")]
    [InlineData(.3, "Loosen the string slowly.")]
    public void Needle_and_advice_show_the_way_to_the_right_pitch(double error, string advice)
    {
        _headless.Stage.Scenes.Add(new TunerController());
        _headless.Run(.2);
        Play(45 + error);
        _headless.Run(1);
        var reader = new Reader(_headless);
        // Looks at the picture at each cent from -50 to 50 along the scale and keeps the places in
        // the colour of the needle. Their average is its middle, so a pitch of 44.7 must give -30.
        var needle = Enumerable.Range(-50, 101).Where(place => Reader.AreAlike(reader[TunerScale.Place(place).X, TunerScale.Place(place).Y], Look.LightCold)).ToArray();
        Assert.Equal(100 * error, needle.Average(), 2);
        Assert.NotNull(_headless.Stage.FindWords(advice));
    }

    [Fact]
    public void The_tuner_plays_a_chosen_string_before_it_listens_again()
    {
        var speakers = new SilentAudioOutput { Played = [] };
        Device.Audio = speakers;
        _headless.Stage.Scenes.Add(new TunerController());
        _headless.Run(.2);
        _headless.Click("D");
        // Put back before the assertions, because Dispose doesn't reset the audio output.
        Device.Audio = new SilentAudioOutput();
        var clip = Assert.Single(speakers.Played).Clip;
        Assert.EndsWith("guitar/50.ogg", clip.Name);
        // The note must end at least 0.2 s before the tuner listens again, or it would hear itself
        // and take the string for tuned.
        Assert.InRange(clip.Length, .5, TunerRules.SecondsDeaf - .2);
    }

    [Fact]
    public void A_microphone_that_is_connected_late_is_used()
    {
        Device.Microphone = new NoMicrophone();
        Device.System = new Desktop();
        _headless.Stage.Scenes.Add(new TunerController());
        _headless.Run(1);
        _headless.Click("OK");
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("No microphone."));
        // The page must notice the new microphone by itself within three seconds, without being
        // opened again.
        Device.Microphone = _microphone;
        _headless.Run(3);
        Play(45);
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("In tune."));
    }

    [Fact]
    public void A_player_who_is_not_heard_is_told_until_the_first_note()
    {
        _headless.Stage.Scenes.Add(new TunerController());
        _headless.Run(10);
        Assert.NotNull(_headless.Stage.FindWords("Play a string."));
        // 25 seconds without a note bring the warning. A player who has been heard once gets only
        // the usual request afterwards, even after 30 seconds of silence.
        _headless.Run(15);
        Assert.NotNull(_headless.Stage.FindWords("Quenta can't hear any notes."));
        Play(45);
        _headless.Run(1);
        Assert.NotNull(_headless.Stage.FindWords("In tune."));
        _microphone.Play([]);
        _headless.Run(30);
        Assert.NotNull(_headless.Stage.FindWords("Play a string."));
    }

    private void Play(double pitch)
    {
        // Three seconds outlast the pauses after each note, so the string is still ringing when
        // the page is checked.
        var samples = new float[3 * AudioController.sampleRate];
        GuitarSound.Pluck(samples, pitch, .2f, AudioController.sampleRate);
        _microphone.Play(samples);
    }

    private sealed class Desktop : PlainSystem
    {
        /// <summary>
        /// Asks for the devices on each call, so the permission changes from denied to allowed as
        /// soon as a microphone is connected.
        /// </summary>
        public override PermissionState MicrophonePermission => Device.Microphone.Devices.Count > 0 ? PermissionState.Allowed : PermissionState.Denied;
    }
}
