using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Notices when the play line comes to a new beat; lets it flash and click.</summary>
public sealed class Metronome(HighwayState state) : IDisposable
{
    private const float Volume = .35f;
    private const float FirstVolume = .75f;
    private const float BeatVolume = .55f;

    private readonly AudioSource _clicks = new() { Volume = Volume };
    private BeatIndicatorObject? _beat;
    private bool _isSet;

    /// <summary>The drums count in before the first note, also when the metronome is off.</summary>
    public bool HasDrums { get; set; }

    /// <summary>The last beat clicked.</summary>
    public bool isMetronome { get; private set; }

    /// <summary>A pass has begun anew.</summary>
    public Action? OnLoop { get; set; }

    /// <summary>After a jump the next beat passes unnoticed.</summary>
    public void Reset() => _isSet = false;

    /// <summary>Once a frame. What is due before the next one is given to the loudspeakers now, with the rest of its time as a delay.</summary>
    /// <param name="speed">Units that the line moves in a second; 0 while it stands still.</param>
    public void Step(float speed, bool canClick)
    {
        var line = state.Line.VisibleCenter;
        var beat = Find(_isSet ? line + speed * (float)SongClock.UntilNextFrame : line);
        if (beat == _beat && _isSet) return;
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
        isMetronome = canClick && state.Setup.RunsOn && (state.Setup.HasMetronome || (HasDrums && beat.startPosition < 0));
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
