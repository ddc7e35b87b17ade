/*
 * Tests how AudioController opens microphones, turns sound into detections and feeds a tuner, all
 * in simulated time. A test puts a fake into the static Device.Microphone, calls StartMicrophone
 * and lets Listen advance the clock and the controller frame by frame. ScriptedMicrophone supplies
 * sound, while Plugs imitates devices that come, go or fail to open. The tuner test needs no
 * microphone: it passes finished detections straight to Handle and reads what the Tuner delegate
 * noted.
 */
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

public sealed class AudioControllerTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly AudioController _controller = new();

    /// <summary>
    /// The microphone is static and would carry over into the next test, so it is stopped first and
    /// then replaced.
    /// </summary>
    public void Dispose()
    {
        AudioController.StopMic();
        Device.Microphone = new NoMicrophone();
        _headless.Dispose();
    }

    [Fact]
    public void Notes_are_heard_as_they_are_played_even_when_the_recording_wraps_around()
    {
        (double At, int[] Pitches)[] strokes = [(0.5, [40]), (1, [64]), (1.5, [43, 47, 50, 55, 59, 67]), (59.5, [57]), (60.02, [60]), (60.5, [62])];
        // The last three strokes lie around the 60-second mark, so that the run also covers the
        // recording starting over.
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record(strokes));
        var struck = new List<(double At, int Pitch)>();
        _controller.handleDetection = heard =>
        {
            // The index of a strike counts from the lowest detectable pitch, so that pitch is
            // added to compare it with the strokes.
            for (var i = 0; i < heard.noteStrikes.Length; i++)
                if (heard.noteStrikes[i])
                    struck.Add((FrameTime.Now, i + DetectionOutput.LowestPitch));
        };

        _controller.StartMicrophone(false);
        Listen(62);

        // Each pitch of a chord needs its own strike, later than the stroke but by less than 0.15
        // seconds. For the stroke at 60.02 that means before 60.17. Additional strikes don't fail
        // the test.
        Assert.All(strokes, stroke => Assert.All(stroke.Pitches, pitch =>
            Assert.Contains(struck, strike => strike.Pitch == pitch && strike.At - stroke.At is > 0 and < 0.15)));
    }

    /// <summary>
    /// One second is cut into 60, 10 or 2 frames. With ten frames the 31 windows can only be
    /// reached if a single step handles several of them.
    /// </summary>
    [Theory]
    [InlineData(60, 31)]
    [InlineData(10, 31)]
    [InlineData(2, 16)]
    public void No_window_is_skipped_when_frames_are_slow(int frames, int expected)
    {
        Device.Microphone = new ScriptedMicrophone([]);
        var windows = 0;
        _controller.handleDetection = _ => windows++;
        _controller.StartMicrophone(false);
        Listen(1, frames);
        Assert.Equal(expected, windows);
    }

    [Fact]
    public void A_pause_stops_detection_in_the_game_but_not_in_the_tuner()
    {
        // The string is struck at 0.5 and rings for 5 seconds, so it still sounds in the third
        // second, when the tuner listens.
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record([(0.5, [45])], ring: 5));
        var windows = 0;
        _controller.handleDetection = _ => windows++;
        _controller.StartMicrophone(false);
        Listen(1);
        Assert.InRange(windows, 29, 31);

        _controller.isPaused = true;
        Listen(1);
        // Another second of detection would have added about 30 windows, so the unchanged range
        // shows that it stood still.
        Assert.InRange(windows, 29, 31);

        var tuner = new Tuner();
        // The game stays paused; turning on the tuner is enough to resume detection.
        _controller.enableTuner = true;
        _controller.tunerDelegate = tuner;
        Listen(1);
        Assert.StartsWith("A ", tuner.Last);
    }

    [Fact]
    public void An_unplugged_microphone_is_reported_until_there_is_another()
    {
        var plugged = new Plugs("Headset");
        Device.Microphone = plugged;
        Assert.Equal(MicrophoneState.Off, AudioController.Microphone);

        _controller.StartMicrophone(false);
        Assert.Equal(MicrophoneState.Listening, AudioController.Microphone);

        // The list is emptied before the recording ends, so that there is nothing left to switch
        // to.
        plugged.Names = [];
        plugged.End();
        Listen(3);
        Assert.Equal(MicrophoneState.Missing, AudioController.Microphone);

        plugged.Names = ["Line in"];
        // StartMicrophone is not called again: the controller has to find the new device by itself
        // while it is stepped.
        Listen(3);
        Assert.Equal(MicrophoneState.Listening, AudioController.Microphone);
        Assert.Equal("Line in", plugged.Recording);
    }

    [Fact]
    public void A_silent_microphone_counts_as_muted_unless_it_was_heard_before()
    {
        // Earlier sounds came from another microphone.
        Device.Microphone = new Plugs("Headset");
        _controller.StartMicrophone(false);
        // Twelve seconds of silence, then a single audible sample. The state is still Listening
        // after 7 seconds, Silent after 9, and Listening again by 19, when the sample has been
        // heard.
        var microphone = new ScriptedMicrophone([.. new float[12 * AudioController.sampleRate], .1f]);
        Device.Microphone = microphone;
        _controller.StartMicrophone(false);
        Listen(7);
        Assert.Equal(MicrophoneState.Listening, AudioController.Microphone);
        Listen(2);
        Assert.Equal(MicrophoneState.Silent, AudioController.Microphone);
        Listen(10);
        Assert.Equal(MicrophoneState.Listening, AudioController.Microphone);

        // The next scene opens the microphone again.
        _controller.StartMicrophone(false);
        // Silence from now on. A microphone that was heard before, even before it was reopened, is
        // still trusted after 20 seconds and counts as silent only by 40.
        microphone.Play([]);
        Listen(20);
        Assert.Equal(MicrophoneState.Listening, AudioController.Microphone);
        Listen(20);
        Assert.Equal(MicrophoneState.Silent, AudioController.Microphone);
    }

    [Fact]
    public void The_default_microphone_is_used_and_another_only_if_it_fails()
    {
        var plugged = new Plugs("USB guitar", "Built-in Audio", "Webcam");
        Device.Microphone = plugged;
        _controller.StartMicrophone(false);
        Assert.Equal("USB guitar", plugged.Recording);

        // The first name in the list acts as the default. The guitar is still connected, but
        // Webcam now comes before it and is chosen.
        plugged.Names = ["Webcam", "USB guitar", "Built-in Audio"];
        plugged.End();
        Listen(3);
        Assert.Equal("Webcam", plugged.Recording);

        plugged.Broken = ["Webcam", "USB guitar"];
        _controller.StartMicrophone(false);
        Assert.Equal("Built-in Audio", plugged.Recording);

        // With no device that opens, the state is Missing although three are connected. Once they
        // work again, the controller retries by itself and takes the first.
        plugged.Broken = plugged.Names;
        _controller.StartMicrophone(false);
        Assert.Equal(MicrophoneState.Missing, AudioController.Microphone);
        plugged.Broken = [];
        Listen(3);
        Assert.Equal("Webcam", plugged.Recording);
    }

    [Fact]
    public void The_tuner_follows_small_changes_smoothly_and_large_ones_at_once()
    {
        var tuner = new Tuner();
        _controller.enableTuner = true;
        _controller.tunerDelegate = tuner;

        Assert.Equal("E +0 ", Read(24));
        // The peak moved by 60 cents but the display by only 18, three tenths of it. The next
        // reading is 120 cents above E and is shown in full.
        Assert.Equal("E +18 ", Read(24.6));
        Assert.Equal("E +120 ", Read(25.2));
        Assert.Equal("none", Read(24, 40)); // not loud enough
        // E is at 24 and A at 29, so 26.5 is 250 cents from both.
        Assert.Equal("E +250 ", Read(26.5)); // as close to A, but the lower string wins
        Assert.Equal("none", Read(60)); // a whole octave above the highest string

        // A string sounds like its own octave, or seems to.
        Assert.Equal("A +0 ", Read(41, octaveBelow: 90));
        Assert.Equal("G +200 ", Read(41, octaveBelow: 50));
        Assert.Equal("B +0 ", Read(43, octaveBelow: 90));

        // The controller learns of the lock from the delegate's return value, so the first reading
        // still shows A and only the next is measured against D at 34. The nearest string is then
        // reported separately, and 60 is no longer too high.
        tuner.Locked = "D";
        Assert.Equal("A +0 ", Read(29));
        Assert.Equal("D -500 A+0", Read(29));
        Assert.Equal("D +2600 e+1200", Read(60));

        // Builds a detection with a main peak and a weaker one 12 semitones below it, which has no
        // strength unless a test gives it some. Handle calls the delegate before it returns, so
        // Last already holds the result.
        string Read(double peak, double strength = 100, double octaveBelow = 0)
        {
            var heard = DetectionOutput.Silence();
            heard.maxFrequencies = [peak - 12, peak, 0];
            heard.maxFrequencyValues = [octaveBelow, strength, 0];
            ((IHandler)_controller).Handle(heard);
            return tuner.Last;
        }
    }

    /// <summary>
    /// The clock moves before the controller steps, so each step sees the new time. Listen(1, 2)
    /// makes two steps of half a second.
    /// </summary>
    private void Listen(double seconds, int frames = 60)
    {
        for (var i = 0; i < seconds * frames; i++)
        {
            _headless.Step(1.0 / frames);
            _controller.StepMicrophone();
        }
    }

    private sealed class Tuner : ITunerDelegate
    {
        public string Last { get; private set; } = "";

        public string Locked { get; set; } = "";

        public void AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => Last = "none";

        public string AudioControllerDidReceiveTunerData(
            AudioController audioController, double frequency, double amplitude, double cents,
            string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
        {
            // The format gives zero a plus sign too. The space at the end remains when there is no
            // second note, hence texts like "E +0 ".
            Last = $"{closestNoteName} {cents:+0;-0;+0} {actualClosestNoteName}";
            if (actualClosestNoteName.Length > 0) Last += $"{actualClosestNoteCents:+0;-0;+0}";
            return Locked;
        }
    }

    /// <summary>Microphones to connect and disconnect.</summary>
    private sealed class Plugs(params string[] names) : IMicrophone
    {
        /// <summary>
        /// The order matters, as the controller tries the devices from first to last.
        /// </summary>
        public string[] Names { get; set; } = names;

        /// <summary>Connected microphones that can't be opened.</summary>
        public string[] Broken { get; set; } = [];

        /// <summary>
        /// The name of the open device, or null when none is open. End clears it, which is how
        /// tests imitate a pulled plug.
        /// </summary>
        public string? Recording { get; private set; }

        /// <summary>
        /// Built anew from Names on each call, so a changed list is visible at once.
        /// </summary>
        public IReadOnlyList<MicrophoneDevice> Devices => [.. Names.Select(name => new MicrophoneDevice(name))];

        public bool IsRecording => Recording is not null;

        /// <summary>
        /// Never advances, so this microphone delivers no new sound.
        /// </summary>
        public int Position => 0;

        public bool Start(string device, int seconds, int rate)
        {
            // A device that fails to open leaves Recording as it was.
            if (Broken.Contains(device)) return false;
            Recording = device;
            return true;
        }

        public void Read(Span<float> samples, int position) => samples.Clear();

        public void End() => Recording = null;
    }
}
