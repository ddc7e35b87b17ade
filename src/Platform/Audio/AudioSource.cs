namespace Quenta.Platform;

/// <summary>Plays one clip at a time, and any number of one-shots along with it.</summary>
public sealed class AudioSource : IDisposable
{
    private readonly IAudioVoice _voice = Device.Audio.CreateVoice();

    public AudioClip? Clip
    {
        get => _voice.Clip;
        set => _voice.Clip = value;
    }

    /// <summary>Position in the clip, in seconds.</summary>
    public double Time
    {
        get => _voice.Time;
        set => _voice.Time = value;
    }

    public float Volume
    {
        get => _voice.Volume;
        set => _voice.Volume = value;
    }

    /// <summary>Playback speed, 0.5 to 2; it also raises and lowers the pitch.</summary>
    public float Pitch
    {
        get => _voice.Pitch;
        set => _voice.Pitch = Math.Clamp(value, 0.5f, 2f);
    }

    public bool Loop
    {
        get => _voice.Loop;
        set => _voice.Loop = value;
    }

    /// <summary>True from <see cref="Play"/> to the end of the clip, including the wait before a delayed start; false while paused.</summary>
    public bool IsPlaying => _voice.IsPlaying;

    /// <summary>Plays the clip from the start.</summary>
    public void Play() => _voice.Play(0);

    public void PlayDelayed(double seconds) => _voice.Play(seconds);

    /// <summary>Plays a clip once, over other sounds; it can't be stopped by itself.</summary>
    public void PlayOneShot(AudioClip? clip, float volume = 1, double delay = 0)
    {
        if (clip is not null) _voice.PlayOneShot(clip, volume, delay);
    }

    public void Pause() => _voice.Pause();

    public void Stop() => _voice.Stop();

    public void Dispose() => _voice.Dispose();
}
