namespace Quenta.Audio;

/// <summary>Receives the readings of the tuner.</summary>
public interface ITunerDelegate
{
    /// <summary>No usable pitch was heard.</summary>
    void AudioControllerDidReceiveEmptyTunerData(AudioController audioController);

    /// <summary>A pitch was heard. Returns the name of the string to lock to, or an empty string to use the closest one.</summary>
    /// <param name="audioController">The sender.</param>
    /// <param name="frequency">The pitch as a MIDI number minus 8, with its fraction; not in hertz.</param>
    /// <param name="amplitude">Always 0.</param>
    /// <param name="cents">The distance to the string named by <paramref name="closestNoteName"/>.</param>
    /// <param name="closestNoteName">The locked string, or the closest one if none is locked.</param>
    /// <param name="actualClosestNoteName">The closest string while one is locked, otherwise empty.</param>
    /// <param name="actualClosestNoteCents">The distance to that closest string, otherwise 0.</param>
    string AudioControllerDidReceiveTunerData(
        AudioController audioController,
        double frequency,
        double amplitude,
        double cents,
        string closestNoteName,
        string actualClosestNoteName,
        double actualClosestNoteCents);
}
