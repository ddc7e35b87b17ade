namespace Quenta.Platform;

/// <summary>The loudspeakers. Without a device everything still runs, silently.</summary>
public interface IAudioOutput
{
    IAudioVoice CreateVoice();

    /// <summary>Master volume, 0 to 1.</summary>
    float Volume { get; set; }

    /// <summary>Pauses all sounds, for example while the window is minimized.</summary>
    bool IsPaused { set; }

    /// <summary>What is being played, so that it can be removed from the microphone's sound; null if that is unknown.</summary>
    IPlayedSound? Mix { get; }

    /// <summary>Called by the window once a frame.</summary>
    void Step();
}

/// <summary>What <see cref="AudioSource"/> needs from a device.</summary>
public interface IAudioVoice : IDisposable
{
    AudioClip? Clip { get; set; }

    double Time { get; set; }

    float Volume { get; set; }

    float Pitch { get; set; }

    bool Loop { get; set; }

    bool IsPlaying { get; }

    void Play(double delay);

    void PlayOneShot(AudioClip clip, float volume, double delay = 0);

    void Pause();

    void Stop();
}
