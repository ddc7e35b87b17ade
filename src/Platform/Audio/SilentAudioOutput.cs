namespace Quenta.Platform;

/// <summary>No loudspeakers: clips run silently, by the frame clock. Tests read <see cref="Played"/>.</summary>
public sealed class SilentAudioOutput : IAudioOutput
{
    private readonly List<Voice> _voices = [];

    public float Volume { get; set; } = 1;

    // Nothing to do: frame time stops by itself.
    public bool IsPaused { get; set; }

    /// <summary>Set a list here to record every start: frame time, clip and volume.</summary>
    public List<(double Time, AudioClip Clip, float Volume)>? Played { get; set; }

    /// <summary>No clip is running, apart from one-shots. Only valid if <see cref="Played"/> was set from the start.</summary>
    public bool IsSilent => !_voices.Exists(static voice => voice.IsPlaying);

    /// <summary>A test can set this so that the microphone hears the loudspeakers.</summary>
    public IPlayedSound? Mix { get; set; }

    public IAudioVoice CreateVoice()
    {
        var voice = new Voice(this);
        if (Played is not null) _voices.Add(voice);
        return voice;
    }

    public void Step()
    {
    }

    private sealed class Voice(SilentAudioOutput output) : IAudioVoice
    {
        private double _position;
        private double _since;
        private bool _running;
        private float _pitch = 1;
        private AudioClip? _clip;

        public AudioClip? Clip
        {
            get => _clip;
            set
            {
                if (_clip == value) return;
                Stop();
                _clip = value;
            }
        }

        public float Volume { get; set; } = 1;

        public bool Loop { get; set; }

        public float Pitch
        {
            get => _pitch;
            set
            {
                Settle();
                _pitch = value;
            }
        }

        public double Time
        {
            get
            {
                Settle();
                return Math.Max(0, _position);
            }
            set
            {
                _position = value;
                _since = FrameTime.Now;
            }
        }

        public bool IsPlaying
        {
            get
            {
                Settle();
                return _running;
            }
        }

        public void Play(double delay)
        {
            if (Clip is null) return;
            _position = -delay;
            _since = FrameTime.Now;
            _running = true;
            output.Played?.Add((FrameTime.Now + delay, Clip, Volume));
        }

        public void PlayOneShot(AudioClip clip, float volume, double delay) =>
            output.Played?.Add((FrameTime.Now + delay, clip, volume * Volume));

        public void Pause()
        {
            Settle();
            _running = false;
        }

        public void Stop()
        {
            _running = false;
            _position = 0;
        }

        public void Dispose() => Stop();

        private void Settle()
        {
            if (!_running) return;
            // A delay passes in real seconds, the clip at its pitch.
            var passed = FrameTime.Now - _since;
            _since = FrameTime.Now;
            var waited = Math.Min(passed, Math.Max(0, -_position));
            _position += waited + (passed - waited) * _pitch;
            if (Clip is null || _position < Clip.Length) return;
            if (Loop && Clip.Length > 0) _position %= Clip.Length;
            else Stop();
        }
    }
}
