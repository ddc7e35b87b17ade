using System.Collections;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>
/// Plays spoken instructions, with a ring that shows their progress. A click stops the voice, or repeats it. Without a recording
/// the button is hidden, and <see cref="Line"/> shows the text.
/// </summary>
public sealed class VoiceButton : Button
{
    private const float Thickness = 5;

    private readonly Ring _ring = new(Look.SizeControl, Thickness) { Tone = Look.String };
    private readonly AudioSource _source;
    private FrameTask? _loading;
    private bool _speaks;
    private bool _isPaused;

    public VoiceButton()
    {
        Name = "Voice";
        Width = Height = Look.SizeControl;
        FocusRadius = Look.RadiusRound;
        Background = new Surface(Look.SurfaceControl) { Radius = Look.RadiusRound };
        Active = false;
        _source = Own(new AudioSource { Volume = Voices.Volume });
        Children = [_ring, new IconView(Icon.SpeakerHigh) { Anchor = Anchor.Middle }];
    }

    /// <summary>The text of the instructions if there is no recording. Put it into the same row as the button.</summary>
    public VoiceLine Line { get; } = new();

    /// <summary>The voice has finished.</summary>
    public Action? Ended { get; set; }

    public bool IsSpeaking => _source.IsPlaying;

    /// <summary>The voice is speaking, is about to, or was interrupted by a pause.</summary>
    public bool HasTheWord => _speaks || _loading is { IsDone: false };

    /// <summary>Plays a recording. If there is none in the player's language, it shows the text instead, unless the title says the same.</summary>
    public void Say(string path, View on, float delay, string title = "")
    {
        Forget();
        _loading = on.StartTask(Load(path, delay, title));
    }

    public void Forget()
    {
        _loading?.Stop();
        _source.Stop();
        _source.Clip = null;
        Line.Text = "";
        Active = _speaks = false;
    }

    public void Stop()
    {
        _source.Stop();
        _speaks = false;
        _ring.Value = 0;
    }

    /// <summary>Stops for a pause. Afterward the line starts from the beginning, because half a sentence helps nobody.</summary>
    public void SetPaused(bool isPaused)
    {
        if (_isPaused == isPaused) return;
        _isPaused = isPaused;
        if (!_speaks) return;
        if (isPaused) _source.Pause();
        else _source.Play();
    }

    protected override void OnClick()
    {
        if (IsSpeaking) Stop();
        else Speak(0);
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (!_speaks || _isPaused) return;
        if (IsSpeaking)
        {
            _ring.Value = (float)_source.Time / _source.Clip!.Length;
            return;
        }
        Stop();
        Ended?.Invoke();
    }

    private IEnumerator Load(string path, float delay, string title)
    {
        var loading = Voices.Load(path);
        yield return loading;
        if (loading.Result is not { } voice)
        {
            Line.Text = Voices.WordsOf(path, title);
            yield break;
        }
        _source.Clip = voice;
        Active = true;
        Speak(delay);
    }

    private void Speak(float delay)
    {
        if (!_isPaused) _source.PlayDelayed(delay);
        _speaks = true;
    }
}
