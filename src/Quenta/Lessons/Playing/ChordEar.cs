using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>Detects whether a chord was strummed. Each stroke counts on its own, so ringing strings from an earlier one don't help.</summary>
internal sealed class ChordEar
{
    // All in samples. Strokes are reported with a short delay, and a slow strum takes a while.
    private const int Told = 1024;
    private const int Shortest = 2048;
    private const int Strum = 8192;
    private const int Latest = 3 * StringMix.Longest;

    private readonly float[] _sound = new float[Latest + StringMix.Longest];
    private int _sinceStroke = Latest;
    private PlayStep? _step;
    private Grip? _grip;

    /// <summary>The share of the chord that was heard, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Ignores earlier strokes.</summary>
    public void Forget()
    {
        _sinceStroke = Latest;
        Progress = 0;
    }

    /// <summary>True when the chord is complete.</summary>
    public bool Hear(DetectionOutput heard, PlayStep step)
    {
        if (_step != step) (_step, _grip) = (step, new Grip(step));
        _sound.AsSpan(AudioController.StepLength).CopyTo(_sound);
        heard.samples.CopyTo(_sound, _sound.Length - heard.samples.Length);

        _sinceStroke = Math.Min(_sinceStroke + AudioController.StepLength, Latest);
        if (heard.isStroke && _sinceStroke > Strum) _sinceStroke = Told;
        if (_sinceStroke == Latest) Progress = 0;
        else if (_sinceStroke >= Shortest)
        {
            var length = Math.Min(_sinceStroke, StringMix.Longest);
            Progress = _grip!.Hear(_sound.AsSpan(^length..), _sound.AsSpan(_sound.Length - _sinceStroke - length, length));
        }
        return Progress >= 1;
    }
}
