namespace Quenta.Audio;

/// <summary>Counts how long the strongest pitch stays the same. A string or a key keeps it, but a voice glides.</summary>
internal sealed class SteadyPitch
{
    /// <summary>In half steps.</summary>
    private const double Reach = .06;

    private const int Smoothed = 4;

    private double _pitch = -1;

    /// <summary>The number of windows in a row with the current pitch.</summary>
    public int Windows { get; private set; }

    /// <param name="pitch">That of the newest window; negative if there is none.</param>
    public void Hear(double pitch)
    {
        var goesOn = pitch >= 0 && Math.Abs(pitch - _pitch) < Reach;
        Windows = goesOn ? Windows + 1 : 1;
        _pitch = goesOn ? _pitch + (pitch - _pitch) / Math.Min(Windows, Smoothed) : pitch;
    }
}
