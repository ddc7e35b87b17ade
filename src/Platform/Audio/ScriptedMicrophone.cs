namespace Quenta.Platform;

/// <summary>
/// Plays samples in place of a microphone, by the frame clock, so that tests can play whole songs. The samples start with the
/// recording, or at <see cref="Play"/>; after them there is silence.
/// </summary>
public sealed class ScriptedMicrophone(float[] samples, int rate = 16000) : IMicrophone
{
    private float[] _samples = samples;
    private int _next;
    private SampleRing? _ring;
    private double _start;

    public IReadOnlyList<MicrophoneDevice> Devices { get; } = [new("Built-in recording", rate, rate)];

    public bool IsRecording => _ring is not null;

    public int Position
    {
        get
        {
            Record();
            return _ring?.Position ?? 0;
        }
    }

    /// <summary>Plays a sound file. Throws when it can't be read.</summary>
    public static ScriptedMicrophone FromFile(string path, int rate = 16000) =>
        new(Sounds.Decode(File.OpenRead(path), path).ToMono(rate), rate);

    public bool Start(string device, int seconds, int wantedRate)
    {
        if (wantedRate != rate) return false;
        _ring = new SampleRing(seconds * rate);
        _start = FrameTime.Now;
        _next = 0;
        return true;
    }

    /// <summary>Replaces the samples from now on.</summary>
    public void Play(float[] next)
    {
        Record();
        _samples = next;
        _next = 0;
    }

    public void Read(Span<float> to, int position)
    {
        Record();
        if (_ring is null) to.Clear();
        else _ring.Read(to, position);
    }

    public void End() => _ring = null;

    private void Record()
    {
        if (_ring is null) return;
        for (var due = (long)Math.Round((FrameTime.Now - _start) * rate); _ring.Count < due;)
            _ring.Add(_next < _samples.Length ? _samples[_next++] : 0);
    }
}
