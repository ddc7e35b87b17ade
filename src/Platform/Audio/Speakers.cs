using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>
/// The real loudspeakers. Every voice has its own stream. The streams are mixed outside .NET, so that garbage collection can't
/// interrupt the sound.
/// </summary>
public sealed unsafe class Speakers : IAudioOutput, IDisposable
{
    private const double SecondsBetweenChecks = 2;

    /// <summary>The largest buffer; it delays a sound by a tenth of a second.</summary>
    private const int MostFrames = 4 * AudioSystem.UsualFrames;

    private readonly List<Voice> _voices = [];
    private readonly List<Voice> _looping = [];

    /// <summary>Streams of disposed voices that are still fading out.</summary>
    private readonly List<SoundStream> _ending = [];
    private SDL_AudioDeviceID _device;
    private DeviceBeat _beat;
    private PlayedSound _mix;
    private int _frames = AudioSystem.UsualFrames;
    private float _volume = 1;
    private bool _isPaused;
    private double _nextCheck;

    private Speakers(SDL_AudioDeviceID device)
    {
        _device = device;
        _beat = new DeviceBeat(device);
        _mix = new PlayedSound(device);
    }

    public IPlayedSound Mix => _mix;

    public float Volume
    {
        get => _volume;
        set => SDL_SetAudioDeviceGain(_device, _volume = Math.Clamp(value, 0, 1));
    }

    public bool IsPaused
    {
        set
        {
            _isPaused = value;
            if (value) SDL_PauseAudioDevice(_device);
            else SDL_ResumeAudioDevice(_device);
        }
    }

    /// <summary>Null if there are no loudspeakers.</summary>
    public static Speakers? Open()
    {
        if (!AudioSystem.IsThere) return null;
        var device = OpenDevice(AudioSystem.UsualFrames);
        return device == 0 ? null : new Speakers(device);
    }

    public IAudioVoice CreateVoice()
    {
        var voice = new Voice(this);
        _voices.Add(voice);
        return voice;
    }

    public void Step()
    {
        if (FrameTime.Real >= _nextCheck)
        {
            if (AudioSystem.ShouldRestart) Restart();
            _nextCheck = FrameTime.Real + SecondsBetweenChecks;
        }
        _beat.Step();
        if (_beat.HasGaps && _frames < MostFrames)
        {
            // A delay is better than gaps.
            _frames *= 2;
            ErrorLog.Note($"The machine is too busy for sound without gaps: it comes from a buffer of {_frames} now");
            Reopen();
        }
        _mix.Collect();
        for (var i = _looping.Count - 1; i >= 0; i--) _looping[i].Repeat();
        for (var i = _ending.Count - 1; i >= 0; i--)
        {
            if (!_ending[i].IsEmpty) continue;
            _ending[i].Dispose();
            _ending.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var stream in _ending) stream.Dispose();
        _ending.Clear();
        _beat.Dispose();
        _mix.Dispose();
        SDL_CloseAudioDevice(_device);
    }

    /// <summary>Restarts the system's audio. What was playing continues.</summary>
    internal void Restart() => Reopen(AudioSystem.Restart);

    private void Reopen(Action? meanwhile = null)
    {
        foreach (var voice in _voices) voice.Leave();
        Dispose();
        meanwhile?.Invoke();
        _device = OpenDevice(_frames);
        _beat = new DeviceBeat(_device);
        _mix = new PlayedSound(_device);
        Volume = _volume;
        IsPaused = _isPaused;
        foreach (var voice in _voices) voice.GoOn();
    }

    private static SDL_AudioDeviceID OpenDevice(int frames)
    {
        var wish = AudioSystem.Floats(2, 44100);
        AudioSystem.ChooseBuffer(framesOfPulseAudio: 2 * frames, frames);
        return SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wish);
    }

    private sealed class Voice(Speakers speakers) : IAudioVoice
    {
        /// <summary>How much of a loop is queued; more than the longest delay between two frames.</summary>
        private const double SecondsAhead = 5;

        // The position follows the clock, which is gradually adjusted to the device.
        private const double LargestError = .05;
        private const double Lead = 2;

        private readonly List<SoundStream> _oneShots = [];
        private SoundStream? _stream;
        private AudioClip? _clip;
        private float _volume = 1;
        private float _pitch = 1;
        private bool _loop;
        private bool _running;
        private double _begin;
        private double _position;
        private double _positionTime;

        // A device takes samples in blocks, so a new sound waits for the next block. Starting it earlier by the time since the last
        // block makes this wait the same for all sounds, so that their distances stay right. In seconds of the clip.
        private double SinceBeat => speakers._beat.Passed * _pitch;

        public AudioClip? Clip
        {
            get => _clip;
            set
            {
                if (_clip == value) return;
                StopClip();
                _clip = value;
            }
        }

        public float Volume
        {
            get => _volume;
            set
            {
                _volume = value;
                if (_stream is not null) _stream.Gain = value;
            }
        }

        public float Pitch
        {
            get => _pitch;
            set
            {
                if (_pitch == value) return;
                Settle();
                _pitch = value;
                if (_stream is not null) _stream.Pitch = value;
            }
        }

        public bool Loop
        {
            get => _loop;
            set
            {
                if (_loop == value) return;
                Settle();
                _loop = value;
                if (_running) Begin(_position);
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
                if (_running) Begin(value);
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

        // The silence before a delayed start also passes at the clip's pitch.
        public void Play(double delay) => Begin(-Left(delay) * _pitch);

        public void PlayOneShot(AudioClip clip, float volume, double delay)
        {
            var stream = FreeStream();
            _oneShots.Add(stream);
            stream.Gain = volume * _volume;
            stream.Pitch = _pitch;
            stream.Begin(clip, -Left(delay) * _pitch - SinceBeat);
            stream.Finish();
        }

        public void Pause()
        {
            Settle();
            Halt();
        }

        public void Stop()
        {
            foreach (var shot in _oneShots) shot.FadeOut();
            StopClip();
        }

        public void Dispose()
        {
            Stop();
            speakers._ending.AddRange(_oneShots);
            speakers._voices.Remove(this);
        }

        /// <summary>Frees the streams of the device, which is about to be closed.</summary>
        public void Leave()
        {
            Settle();
            _stream?.Dispose();
            _stream = null;
            foreach (var shot in _oneShots) shot.Dispose();
            _oneShots.Clear();
        }

        /// <summary>Continues on the new device.</summary>
        public void GoOn()
        {
            if (_running) Begin(_position);
        }

        public void Repeat()
        {
            if (_clip!.File is null) _stream!.Repeat(SecondsAhead);
            else if (_stream!.Ahead < SecondsAhead && !_stream.ReadOn(_loop)) speakers._looping.Remove(this);
        }

        private void Begin(double from)
        {
            Halt();
            if (_clip is not { Length: > 0 } clip) return;
            _stream = FreeStream();
            _stream.Gain = _volume;
            _stream.Pitch = _pitch;
            _begin = from - SinceBeat;
            _stream.Begin(clip, _begin, readsOn: true, ahead: _loop ? SecondsAhead : 0);
            _running = true;
            _position = from;
            _positionTime = FrameTime.Real;
            if (_loop || clip.File is not null)
            {
                speakers._looping.Add(this);
                Repeat();
            }
            else _stream.Finish();
        }

        private void Halt()
        {
            _running = false;
            speakers._looping.Remove(this);
            if (_stream is null) return;
            _stream.FadeOut();
            _oneShots.Add(_stream);
            _stream = null;
        }

        /// <summary>Delays count from the start of the frame, so the time already spent in it is subtracted.</summary>
        private static double Left(double delay) => Math.Max(0, delay - FrameTime.Spent);

        private SoundStream FreeStream()
        {
            var index = _oneShots.FindIndex(static shot => shot.IsEmpty);
            if (index < 0) return new SoundStream(speakers._device);
            var stream = _oneShots[index];
            _oneShots.RemoveAt(index);
            return stream;
        }

        private void StopClip()
        {
            Halt();
            _position = 0;
        }

        private void Settle()
        {
            if (!_running) return;
            // Between two parts of a long sound, the device may run out of samples while a frame takes long.
            if (_stream!.IsEmpty && !speakers._looping.Contains(this))
            {
                StopClip();
                return;
            }
            var now = FrameTime.Real;
            var passed = now - _positionTime;
            _positionTime = now;
            _position += passed * _pitch;
            var error = _begin + _stream.Taken + SinceBeat - _position;
            _position += Math.Abs(error) > LargestError ? error : error * Math.Min(1, passed * Lead);
            if (!_loop) _position = Math.Min(_position, _clip!.Length);
            else while (_position >= _clip!.Length)
            {
                _position -= _clip.Length;
                _begin -= _clip.Length;
            }
        }
    }
}
