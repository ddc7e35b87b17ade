/*
 * Plays the timing test as a user would see it, with loudspeakers that only note what is played
 * and a microphone that hears what the test feeds it. The measured or default delay is then read
 * back from GameInfo. Open puts the scene on the stage and connects it to a controller; only a
 * test that steps this controller lets the scene hear anything.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

public sealed class TimingTestTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly ScriptedMicrophone _microphone = new([]);
    /// <summary>
    /// The list collects the played clips; its length tells how many beeps there were.
    /// </summary>
    private readonly SilentAudioOutput _speakers = new() { Played = [] };

    public TimingTestTests()
    {
        Device.Audio = _speakers;
        Device.Microphone = _microphone;
    }

    public void Dispose()
    {
        // Recording stops before the static devices are replaced for the tests that follow.
        AudioController.StopMic();
        Device.Audio = new SilentAudioOutput();
        Device.Microphone = new NoMicrophone();
        _headless.Dispose();
        _installation.Dispose();
    }

    /// <param name="silence">Seconds before the test without any samples: some microphones start only with the first sound.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void The_measured_delay_is_used_in_the_game(int silence)
    {
        const float way = .12f;
        var before = new AudioController();
        before.StartMicrophone(forced: true);
        // The condition is never true, so this only keeps reading the microphone for the given
        // number of seconds.
        _headless.RunUntil(() =>
        {
            before.StepMicrophone();
            return false;
        }, longest: silence);
        // After 40 seconds without a sample the microphone counts as silent. The measurement must
        // work all the same once sound arrives.
        if (silence > 0) Assert.Equal(MicrophoneState.Silent, AudioController.Microphone);
        var (test, audio) = Open();
        var echo = new float[(int)(way * AudioController.sampleRate)].Concat(LatencyRules.Sound().ToMono(AudioController.sampleRate)).ToArray();
        var beeps = 0;
        Assert.True(_headless.RunUntil(() =>
        {
            audio.StepMicrophone();
            // A longer list means a new beep, which is answered once with its echo 0.12 s later.
            if (_speakers.Played!.Count > beeps)
            {
                beeps = _speakers.Played.Count;
                _microphone.Play(echo);
            }
            return !test.isShowing;
        }, longest: 15));
        Assert.Equal(5, beeps);
        // The delay is in seconds here, and the detection may add up to 0.1 to the way of the
        // sound.
        Assert.InRange(GameInfo.GetTotalDelayTime(), way, way + .1f);
    }

    [Fact]
    public void A_player_who_gives_up_gets_the_default_delay()
    {
        var (test, _) = Open();
        _headless.Run(.2);
        _headless.Click("Skip"); // Too early: the page is still opening
        _headless.Run(1);
        _headless.Click("Skip");
        _headless.Run(1);
        Assert.False(test.isShowing);
        // Without a measurement, 183 ms are stored.
        Assert.Equal(183, GameInfo.LoadInputDelay(""));
    }

    [Fact]
    public void The_known_delay_stays_if_the_program_is_closed_during_the_test()
    {
        VadPlayerPrefs.AddDetectionTime(120);
        Open();
        // Three seconds are too short for five beeps, so the test is interrupted. It must not have
        // touched the stored delay by then.
        _headless.Run(3);
        _installation.Restart();
        Assert.Equal(120, GameInfo.LoadInputDelay(""));
    }

    [Fact]
    public void Headphones_are_detected_and_stop_the_beeps_until_the_player_continues()
    {
        var (test, _) = Open();
        _headless.Run(20);
        // Nobody echoes the beeps here. After four unanswered ones the test stops and suggests
        // that the player wears headphones.
        Assert.Equal(4, _speakers.Played!.Count);
        Assert.Contains("headphones", test.Text);
        _headless.Click("Try again");
        _headless.Run(5);
        Assert.True(_speakers.Played.Count > 4);
        Assert.True(test.isShowing);
    }

    private (TimingTest Test, AudioController Audio) Open()
    {
        var test = _headless.Stage.Scenes.Add(new TimingTest());
        var audio = new AudioController { handleDetection = test.HandleDetectionOutput };
        audio.StartMicrophone(forced: true);
        test.ShowAnimated();
        test.Begin();
        return (test, audio);
    }
}
