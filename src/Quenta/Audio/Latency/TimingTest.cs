using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>
/// Measures the detection delay by listening to the program's own beep. The owner passes it the detected notes
/// (<see cref="HandleDetectionOutput"/>), and calls <see cref="Begin"/>.
/// </summary>
public sealed class TimingTest : SmallPopup
{
    private const int UsualDelay = 183;
    private const double TimeToRead = 2;

    private readonly LatencyRules _rules = new();
    private readonly AudioClip _beep = LatencyRules.Sound();
    private readonly AudioSource _source;
    private readonly Ring _ring = new(Look.SizeArt, Look.SizeTail) { Anchor = Anchor.Middle, Tone = Look.String };
    private readonly Label _count = new("", Look.TypeTitle) { Anchor = Anchor.Middle };
    private readonly PushButton _again;
    private readonly QuietButton _skip;
    private int _fallback;

    public TimingTest() : base(new View())
    {
        Picture!.Children = [_ring, _count];
        _source = Own(new AudioSource());
        _rules.Beep += () => _source.PlayOneShot(_beep);
        Title = Localized.String("LATENCY_TEST", "Latency test");
        Controls =
        [
            _again = new PushButton(Localized.String("ERROR_RETRY", "Try again")) { Active = false, Clicked = _rules.Begin },
            _skip = new QuietButton(Localized.String("LESSON_SKIP", "Skip")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    public void Begin()
    {
        var known = GameInfo.LoadInputDelay("timing_test");
        _fallback = known > 10 ? known : UsualDelay;
        _skip.Active = true;
        _rules.Begin();
    }

    public void HandleDetectionOutput(DetectionOutput output) => _rules.Hear(output);

    /// <summary>The player skips the test, so the last known delay is used.</summary>
    public override void OnCloseButtonPressed()
    {
        // The popup can't close during its opening animation, and would then stay open forever.
        if (!_rules.IsRunning || isAnimating) return;
        VadFirebase.LogEvent("timing_test_fail");
        Keep([_fallback]);
        HideAnimated();
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (!_rules.IsRunning) return;
        var isMissing = AudioController.Microphone == MicrophoneState.Missing;
        if (!isMissing) _rules.Step(GameInfo.outputDelay);
        // Some microphones send nothing between sounds, so they seem muted until they have heard a beep.
        var deaf = isMissing || _rules.Missed > 0 ? HearingAdvice.ForMicrophone : null;
        _ring.Value = _rules.Swing;
        _count.Text = $"{_rules.Measured.Count}/{LatencyRules.Needed}";
        _again.Active = _rules.HasGivenUp;
        Text = deaf is { } help ? help.ToString()
            : _rules.HasGivenUp ? Localized.String("LATENCY_TEST_SILENCE", "Quenta can't hear its own sound. Take off your headphones and try again, or skip the test.")
            : _rules.Missed == 0 ? Localized.String("LATENCY_TEST_HELP", "Quenta will listen to its own sound. Please take off your headphones and be quiet for ten seconds.")
            : Localized.String("AUDIO_SYNC_FAILED_DESCRIPTION", "<color=red><b>Audio not detected</b></color>\n- Increase device volume\n- Unplug headphones");
        if (_rules.Measured.Count < LatencyRules.Needed) return;
        VadFirebase.LogEvent("timing_test_result", new VadParameter("duration", _rules.Median), new VadParameter("device_model", DeviceInfo.deviceModel));
        Keep(_rules.Measured);
        StartTask(Praise());
    }

    /// <summary>The earlier delays stay until now, because the program may be closed during the test.</summary>
    private void Keep(IReadOnlyList<int> delays)
    {
        VadPlayerPrefs.ClearDetectionTimes();
        foreach (var delay in delays) VadPlayerPrefs.AddDetectionTime(delay);
        GameInfo.LoadInputDelay("timing_test");
        _rules.End();
    }

    private IEnumerator Praise()
    {
        Text = Localized.String("LATENCY_TEST_DONE", "Done. You can put your headphones back on.");
        _skip.Active = false;
        yield return Wait.Seconds(TimeToRead);
        HideAnimated();
    }
}
