namespace Quenta.Audio;

/// <summary>
/// Detects strokes of any pitch, because a large part of the spectrum grows at once. It analyzes shorter windows than the detection of
/// notes, so it can tell a chord that is struck again from one that rings on.
/// </summary>
internal sealed class StrokeOnset
{
    private const int Length = 1024;
    private const int Step = 256;

    // The bands to analyze, each 16 Hz wide.
    private const int First = 4;
    private const int End = 320;

    // All in powers of ten, the unit of the spectrum. The recent minimum of a band counts as noise, whose growth means nothing.
    private const double Silence = -9;
    private const double AboveNoise = 1.2;
    private const double NoiseRise = .005;

    // Steps back to compare a band with. There are two, because strings beat.
    private const int Back = 4;
    private const int FarBack = 6;

    /// <summary>The mean growth of a stroke, above the minimum since the last one.</summary>
    private const double Least = .1;

    /// <summary>The growth must fall to this share of its peak before another stroke can begin.</summary>
    private const double Fall = .8;

    private readonly DSP _dsp = new(isClean: true);
    private readonly double[] _noise = new double[End];
    private readonly double[][] _past = [.. Enumerable.Range(0, FarBack + 1).Select(_ => new double[End])];
    private int _step;

    // The peak of the growth since a stroke began, and then the minimum until the next one.
    private double _extreme;
    private bool _isOver;

    /// <summary>Whether something was struck in the newest step of a window.</summary>
    public bool Hear(ReadOnlySpan<float> window)
    {
        var isStruck = false;
        for (var end = window.Length - AudioController.StepLength + Step; end <= window.Length; end += Step)
            isStruck |= Begins(Growth(_dsp.CalculateLogMagnitudeSpectrumSpeed(window[(end - Length)..end])));
        return isStruck;
    }

    private double Growth(double[] spectrum)
    {
        var now = _past[++_step % _past.Length];
        var before = _past[(_step - Back + _past.Length) % _past.Length];
        var longBefore = _past[(_step - FarBack + _past.Length) % _past.Length];
        double growth = 0;
        for (var i = First; i < End; i++)
        {
            var power = Math.Max(spectrum[i], Silence);
            _noise[i] = Math.Min(_noise[i] + NoiseRise, power);
            now[i] = Math.Max(power, _noise[i] + AboveNoise);
            growth += Math.Max(0, now[i] - Math.Max(before[i], longBefore[i]));
        }
        return growth / (End - First);
    }

    private bool Begins(double growth)
    {
        if (_isOver)
        {
            _extreme = Math.Min(_extreme, growth);
            if (growth < _extreme + Least) return false;
            _isOver = false;
        }
        else
        {
            _extreme = Math.Max(_extreme, growth);
            if (growth > Fall * _extreme) return false;
            _isOver = true;
        }
        _extreme = growth;
        return !_isOver;
    }
}
