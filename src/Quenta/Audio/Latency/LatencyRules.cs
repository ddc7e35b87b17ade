using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>
/// Measures the time from the loudspeaker through the microphone and the detector. It beeps every two seconds, until five beeps in a
/// row were heard.
/// </summary>
public sealed class LatencyRules
{
    public const int Needed = 5;

    /// <summary>After this many missed beeps in a row, the test gives up.</summary>
    private const int MostMissed = 4;

    /// <summary>The beep's pitch (MIDI number): a high E.</summary>
    private const int BeepPitch = 64;

    private const double SecondsInCycle = 2;

    /// <summary>The detector alone takes this long, and a fast machine hardly longer.</summary>
    private const double ShortestDelay = .03;
    private const double LongestDelay = .4;

    private readonly List<int> _measured = [];
    private double _cycles;
    private double _beepAt;
    private bool _hasBeeped = true;
    private bool _wasHeard = true;

    /// <summary>Play the beep now.</summary>
    public event Action? Beep;

    public bool IsRunning { get; private set; }

    /// <summary>The measured delays since the last missed beep, in milliseconds.</summary>
    public IReadOnlyList<int> Measured => _measured;

    /// <summary>The number of missed beeps in a row.</summary>
    public int Missed { get; private set; }

    /// <summary>The test has stopped, because nothing was heard, for example with headphones on.</summary>
    public bool HasGivenUp => Missed >= MostMissed;

    /// <summary>Falls from 1 to 0 and rises again with every beep.</summary>
    public float Swing => (float)(2 * Math.Abs(_cycles % 1 - .5));

    /// <summary>The median; with an even number of delays, the longer of the two in the middle. 0 if there are none.</summary>
    public int Median => _measured.Count == 0 ? 0 : _measured.Order().ElementAt(_measured.Count / 2);

    /// <summary>The beep. It is a plucked note, because the detector ignores a tone without harmonics.</summary>
    public static AudioClip Sound()
    {
        const int rate = 44100;
        var samples = new float[rate / 2];
        GuitarSound.Pluck(samples, BeepPitch, .5f, rate);
        return new AudioClip(samples, 1, rate, "beep");
    }

    public void Begin()
    {
        IsRunning = _hasBeeped = _wasHeard = true;
        Missed = 0;
        _measured.Clear();
    }

    public void End()
    {
        IsRunning = false;
        _measured.Clear();
    }

    /// <summary>Call it every frame. Beeps start early by the output delay.</summary>
    public void Step(float outputDelay)
    {
        if (!IsRunning || HasGivenUp) return;
        _cycles += FrameTime.Delta / SecondsInCycle;
        var isDue = (_cycles + outputDelay / SecondsInCycle) % 1 < .1;
        if (isDue && !_hasBeeped)
        {
            if (!_wasHeard)
            {
                Missed++;
                _measured.Clear();
                if (HasGivenUp) return;
            }
            _wasHeard = false;
            _beepAt = FrameTime.Now;
            Beep?.Invoke();
        }
        _hasBeeped = isDue;
    }

    public void Hear(DetectionOutput heard)
    {
        if (_wasHeard || !heard.noteStrikes[BeepPitch - DetectionOutput.LowestPitch]) return;
        var delay = FrameTime.Now - _beepAt;
        if (delay is <= ShortestDelay or > LongestDelay) return;
        _wasHeard = true;
        Missed = 0;
        _measured.Add((int)(delay * 1000));
    }
}
