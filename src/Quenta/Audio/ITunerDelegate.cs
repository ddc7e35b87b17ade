namespace Quenta.Audio;

/// <summary>Receives the readings of the tuner.</summary>
public interface ITunerDelegate
{
    /// <summary>No usable pitch was heard.</summary>
    void AudioControllerDidReceiveEmptyTunerData(AudioController audioController);

    /// <summary>A pitch was heard. Returns the name of the string to lock to, or empty text to let the closest one be chosen.</summary>
    /// <param name="audioController">The one that listened.</param>
    /// <param name="frequency">The pitch as MIDI number - 8, with its fraction; not hertz.</param>
    /// <param name="amplitude">Always 0.</param>
    /// <param name="cents">Distance to the string named by <paramref name="closestNoteName"/>.</param>
    /// <param name="closestNoteName">The locked string, or the closest one when none is locked.</param>
    /// <param name="actualClosestNoteName">The closest string while one is locked, else empty.</param>
    /// <param name="actualClosestNoteCents">Distance to that closest string, else 0.</param>
    string AudioControllerDidReceiveTunerData(
        AudioController audioController,
        double frequency,
        double amplitude,
        double cents,
        string closestNoteName,
        string actualClosestNoteName,
        double actualClosestNoteCents);
}
