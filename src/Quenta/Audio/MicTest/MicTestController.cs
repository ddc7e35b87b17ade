/*
 * Connects the note detector to a page of graphs. Each step drives the audio controller, and
 * detections arrive in Hear through the handler set in the constructor. Hear adds them to the
 * shared history, which three of the graphs read, and passes them to the spectrum, the meter and
 * the text. The history also holds the selected note: a click in the NotesGraph changes what the
 * other two show.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Audio;

/// <summary>
/// Shows developers what the detector makes of the microphone's sound, to find out why a note was missed. The space bar freezes the
/// picture.
/// </summary>
public sealed class MicTestController : Scene
{
    private readonly AudioController _audio = new();
    private readonly HeardPast _past = new();
    private readonly SpectrumGraph _spectrum;
    private readonly Label _facts = new("", Look.TypeLabel) { Grow = 1, Color = Look.TextSoft };
    private readonly LevelMeter _level = new();
    private readonly AudioSource _clicks;

    public MicTestController()
    {
        _audio.handleDetection = Hear;
        _clicks = Own(new AudioSource { Clip = Clicks.Measure(), Loop = true });
        Children =
        [
            new Night(),
            new Column
            {
                Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup), Gap = Look.SpaceNear, Align = Align.Stretch,
                Children =
                [
                    new Row
                    {
                        Gap = Look.SpaceNear, Align = Align.Center,
                        Children = [_facts, _level, new Label("Clicks", Look.TypeLabel), new UISwitch { Name = "Clicks", OnToggled = SwitchClicks }],
                    },
                    _spectrum = new SpectrumGraph { Grow = 3 },
                    new NotesGraph(_past) { Grow = 4, TakesPointer = true },
                    new StrikesGraph(_past) { Grow = 5 },
                    new NoteGraph(_past) { Grow = 3 },
                ],
            },
        ];
    }

    protected override void OnStart() => _audio.StartMicrophone(forced: true);

    protected override void OnStep()
    {
        _audio.StepMicrophone();
        // This text stays until the next detection overwrites it in Hear.
        if (AudioController.Microphone == MicrophoneState.Missing) _facts.Text = "There is no microphone.";
    }

    protected override void OnDestroy() => AudioController.StopMic();

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space) return false;
        // Stepping goes on during a pause. Hear doesn't check this flag, so the picture stands
        // still only while the controller delivers no detections.
        _audio.isPaused = !_audio.isPaused;
        return true;
    }

    private void SwitchClicks(bool on)
    {
        if (on) _clicks.Play();
        else _clicks.Stop();
    }

    private void Hear(DetectionOutput heard)
    {
        _past.Add(heard);
        _spectrum.Heard = heard;
        // The meter shows the peak, whatever its sign: samples of 0.2 and -0.6 give 0.6. The
        // loudness in the text is calculated separately.
        var loudest = 0f;
        foreach (var sample in _audio.Window) loudest = MathF.Max(loudest, MathF.Abs(sample));
        _level.Level = loudest;
        // The detected note counts from LowestPitch and may lie between two half steps; a negative
        // one means that none was found.
        var strongest = heard.fundamentalNote < 0 ? "none" : $"{heard.fundamentalNote + DetectionOutput.LowestPitch:0.00}";
        _facts.Text = $"Loudness {DSP.CalculateIntensity(_audio.Window):0.0000}, strongest note {strongest}, "
            + $"threshold {heard.threshold:0}, {heard.duration:0.00} ms a window";
    }
}
