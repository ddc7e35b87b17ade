namespace Quenta.Platform;

/// <summary>The loudspeakers. Without a device everything runs on silently, and time still passes.</summary>
public interface IAudioOutput
{
    IAudioVoice CreateVoice();

    /// <summary>Volume of everything, 0 to 1.</summary>
    float Volume { get; set; }

    /// <summary>Holds all sounds where they are, as while the window is minimized.</summary>
    bool IsPaused { set; }

    /// <summary>What is played, for the microphone to leave out; null where nobody knows.</summary>
    IPlayedSound? Mix { get; }

    /// <summary>Called by the window once a frame.</summary>
    void Step();
}

/// <summary>What <see cref="AudioSource"/> asks of a device.</summary>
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
