namespace Quenta.Audio;

/// <summary>Follows the strongest pitch. A string or a key keeps it, but a voice glides.</summary>
internal sealed class SteadyPitch
{
    /// <summary>In half steps.</summary>
    private const double Reach = .06;

    private const int Smoothed = 4;

    private double _pitch = -1;

    /// <summary>The number of windows in a row with the current pitch.</summary>
    public int Windows { get; private set; }

    /// <param name="pitch">That of the newest window, as in <see cref="DetectionOutput.fundamentalNote"/>; negative if there is none.</param>
    public void Hear(double pitch)
    {
        var goesOn = pitch >= 0 && Math.Abs(pitch - _pitch) < Reach;
        Windows = goesOn ? Windows + 1 : 1;
        _pitch = goesOn ? _pitch + (pitch - _pitch) / Math.Min(Windows, Smoothed) : pitch;
    }

    /// <summary>Whether this is the current pitch.</summary>
    /// <param name="note">The index of a note in the detector's results.</param>
    public bool Is(int note) => Math.Abs(_pitch - note) < .5;
}
