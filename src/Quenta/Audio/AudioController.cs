namespace Quenta.Audio;

/// <summary>Listens to the microphone and hands on what the detector hears to one receiver.</summary>
public sealed class AudioController : IHandler
{
    public delegate void HandleDetection(DetectionOutput detectionOutput);

    /// <summary>Detection rests, for instance while the game is paused; the tuner goes on.</summary>
    public static bool isPaused;

    /// <summary>Who hears the notes.</summary>
    public HandleDetection? handleDetection;

    /// <summary>Who hears the pitch while <see cref="enableTuner"/> is on.</summary>
    public ITunerDelegate? tunerDelegate;

    /// <summary>Sends the pitch to <see cref="tunerDelegate"/> in place of notes to <see cref="handleDetection"/>.</summary>
    public bool enableTuner;

    public void Handle(DetectionOutput detectionOutput)
    {
        if (!enableTuner) handleDetection?.Invoke(detectionOutput);
    }
}
