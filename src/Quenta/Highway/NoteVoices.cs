using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Plays many notes at once, each with its own end. If there are too many, the oldest one stops.</summary>
internal sealed class NoteVoices : IDisposable
{
    private const int Count = 30;

    private readonly Voice[] _voices = [.. Enumerable.Range(0, Count).Select(_ => new Voice())];
    private int _next;

    public bool IsPlaying => Array.Exists(_voices, static voice => voice.Source.IsPlaying);

    /// <summary>A free voice, or the oldest one.</summary>
    public Voice Next()
    {
        for (var i = 0; i < Count; i++)
        {
            var voice = _voices[(_next + i) % Count];
            if (voice.Source.IsPlaying) continue;
            _next = (_next + i + 1) % Count;
            return voice;
        }
        return _voices[_next++ % Count];
    }

    /// <summary>Call once a frame. Fades notes that are over.</summary>
    public void Step()
    {
        foreach (var voice in _voices) voice.Step();
    }

    public void FadeOut(float seconds)
    {
        foreach (var voice in _voices)
            if (voice.Source.IsPlaying)
                voice.FadeAt(FrameTime.Now, seconds);
    }

    public void Stop()
    {
        foreach (var voice in _voices) voice.Source.Stop();
    }

    public void Dispose()
    {
        foreach (var voice in _voices) voice.Source.Dispose();
    }

    internal sealed class Voice
    {
        private double _fadeAt = double.PositiveInfinity;
        private float _fadeTime;
        private float _volume = float.NaN;

        private int _touch;

        public AudioSource Source { get; } = new();

        /// <summary>Plays a clip until the returned touch is released.</summary>
        public Touch Play(AudioClip clip, float volume)
        {
            Source.Clip = clip;
            Source.Volume = volume;
            Source.Play();
            _fadeAt = double.PositiveInfinity;
            _volume = float.NaN;
            return new Touch(this, ++_touch);
        }

        /// <summary>Fades the note of a touch, unless this voice already plays another one.</summary>
        public void LetGo(int touch, float seconds)
        {
            if (touch == _touch) FadeAt(FrameTime.Now, seconds);
        }

        public void FadeAt(double time, float seconds)
        {
            // If it is already fading, let it continue.
            if (!float.IsNaN(_volume) && time <= FrameTime.Now) return;
            _fadeAt = time;
            _fadeTime = seconds;
            _volume = float.NaN;
        }

        public void Step()
        {
            if (FrameTime.Now < _fadeAt) return;
            if (float.IsNaN(_volume)) _volume = Source.Volume;
            var done = (float)(FrameTime.Now - _fadeAt) / _fadeTime;
            Source.Volume = done >= 1 ? 0 : _volume * (1 - Ease.SmoothStep(done));
            if (done < 1) return;
            Source.Stop();
            _fadeAt = double.PositiveInfinity;
            _volume = float.NaN;
        }
    }

    /// <summary>A note that sounds for as long as a finger holds it.</summary>
    internal readonly record struct Touch(Voice? Voice, int Number)
    {
        public void LetGo(float seconds) => Voice?.LetGo(Number, seconds);
    }
}
