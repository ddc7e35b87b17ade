namespace Quenta.Platform;

/// <summary>
/// Plays samples in place of a microphone, by the frame clock: with it a whole song can be played in a test.
/// The samples start when the recording does, or at <see cref="Play"/>; before and after them there is silence.
/// </summary>
public sealed class ScriptedMicrophone(float[] samples, int rate = 16000) : IMicrophone
{
    private float[] _samples = samples;
    private double _recordingStart;
    private double _samplesStart;
    private int _length;

    public IReadOnlyList<MicrophoneDevice> Devices { get; } = [new("Built-in recording", rate, rate)];

    public bool IsRecording { get; private set; }

    public int Position => IsRecording ? (int)(Total % _length) : 0;

    private long Total => (long)Math.Round((FrameTime.Now - _recordingStart) * rate);

    public bool Start(string? device, int seconds, int wantedRate)
    {
        if (wantedRate != rate) return false;
        _length = seconds * rate;
        _recordingStart = _samplesStart = FrameTime.Now;
        IsRecording = true;
        return true;
    }

    /// <summary>Lets other samples be heard from now on.</summary>
    public void Play(float[] next)
    {
        _samples = next;
        _samplesStart = FrameTime.Now;
    }

    public void Read(Span<float> to, int position)
    {
        if (!IsRecording)
        {
            to.Clear();
            return;
        }
        // The newest sample at or before now that fell on this place of the ring.
        var total = Total;
        var back = (total - position) % _length;
        if (back < 0) back += _length;
        var first = total - back - (long)Math.Round((_samplesStart - _recordingStart) * rate);
        for (var i = 0; i < to.Length; i++)
        {
            var at = first + i;
            to[i] = at >= 0 && at < _samples.Length && at + (long)Math.Round((_samplesStart - _recordingStart) * rate) < total ? _samples[at] : 0;
        }
    }

    public void End() => IsRecording = false;
}
