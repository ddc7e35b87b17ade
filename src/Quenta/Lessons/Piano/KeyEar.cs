namespace Quenta.Lessons;

/// <summary>
/// Finds the key that the player holds, from the tuner's readings. A key must be heard for a while, and readings of a different one
/// count double against it.
/// </summary>
public sealed class KeyEar
{
    private const double Needed = .3;
    private const double LongestGap = .1;
    private const int Octave = 12;

    /// <summary>The noise of a stroke is shorter than this.</summary>
    private const double Stroke = .05;

    /// <summary>The tuner's numbers are this much lower than MIDI's.</summary>
    private const int TunerShift = 8;

    private double _lastReading = -1;
    private int? _key;
    private double _heard;
    private int? _next;
    private double _nextHeard;

    /// <summary>For how long the readings have been an octave below the key.</summary>
    private double _below;

    /// <summary>The key, if it is certain; null in silence and in doubt.</summary>
    public int? Key => _heard >= Needed ? _key : null;

    /// <summary>The pitch of the key that is closest to a reading of the tuner.</summary>
    public static int KeyOf(double frequency) => (int)Math.Round(frequency) + TunerShift;

    /// <summary>Adds a reading: the pitch of a key, or null.</summary>
    public void Hear(int? key, double now)
    {
        var passed = _lastReading < 0 ? 0 : Math.Min(now - _lastReading, LongestGap);
        _lastReading = now;
        // Electric pianos have few overtones, so the key an octave below seems to sound now and then. If it goes on, it was really pressed.
        var isBelow = key == _key - Octave && _heard > Stroke;
        _below = isBelow ? _below + passed : 0;
        if (isBelow && _below < Needed) key = _key;
        else if (key is not null && key == _key + Octave) _key = key;
        if (key is not null && key == _key)
        {
            _heard = Math.Min(Needed, _heard + passed);
            (_next, _nextHeard) = (null, 0);
            return;
        }
        _heard -= 2 * passed;
        _nextHeard = key is null ? 0 : key == _next ? _nextHeard + passed : passed;
        _next = key;
        if (_heard <= 0) (_key, _heard, _next, _nextHeard) = (_next, _nextHeard, null, 0);
    }

    public void Forget() => (_key, _heard, _next, _nextHeard, _below, _lastReading) = (null, 0, null, 0, 0, -1);
}
