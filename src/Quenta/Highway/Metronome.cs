using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Detects when the play line reaches a new beat, and makes it flash and click.</summary>
public sealed class Metronome(HighwayState state) : IDisposable
{
    private const float Volume = .35f;
    private const float FirstVolume = .75f;
    private const float BeatVolume = .55f;

    private readonly AudioSource _clicks = new() { Volume = Volume };
    private BeatIndicatorObject? _beat;
    private bool _isSet;

    /// <summary>The piece has drums. Even with the metronome off, clicks then count in before the first note.</summary>
    public bool HasDrums { get; set; }

    /// <summary>Whether the last beat clicked.</summary>
    public bool isMetronome { get; private set; }

    /// <summary>Called when a new pass starts.</summary>
    public Action? OnLoop { get; set; }

    /// <summary>Call it after a jump, so that the next beat doesn't flash or click.</summary>
    public void Reset() => _isSet = false;

    /// <summary>Call once a frame. Starts clicks that are due before the next frame now, with a delay.</summary>
    /// <param name="speed">The speed of the line in units per second; 0 while it doesn't move.</param>
    public void Step(float speed, bool canClick)
    {
        var line = state.Line.VisibleCenter;
        var beat = Find(_isSet ? line + speed * (float)SongClock.UntilNextFrame : line);
        if (beat == _beat && _isSet) return;
        // During a slow frame, the beat after it has already been started.
        if (_isSet && beat?.startPosition < _beat?.startPosition) return;
        var wasSet = _isSet;
        (_beat, _isSet) = (beat, true);
        if (!wasSet || beat is null) return;

        var delay = beat.startPosition > line ? (beat.startPosition - line) / speed : 0;
        if (!state.Setup.IsByEar)
        {
            state.CrossedBeat = beat;
            state.CrossedAt = FrameTime.Now + delay;
        }
        if (beat.isFirstBeat) OnLoop?.Invoke();
        isMetronome = canClick && state.Setup.RunsOn && (state.Setup.HasMetronome == true || (HasDrums && beat.startPosition < 0));
        if (!isMetronome) return;
        var (click, volume) = beat.isFirstBeatInMeasure ? (Samples.MetronomeFirst, FirstVolume) : (Samples.Metronome, BeatVolume);
        _clicks.PlayOneShot(click.Clip, volume, delay);
    }

    public void Dispose() => _clicks.Dispose();

    private BeatIndicatorObject? Find(float x)
    {
        foreach (var beat in state.Beats.InSight)
            if (beat.endPosition > x)
                return beat.startPosition <= x ? beat : null;
        return null;
    }
}
