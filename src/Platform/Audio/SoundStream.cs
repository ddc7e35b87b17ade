using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>One stream of samples to the device, which reads them where they lie and mixes them with all others.</summary>
internal sealed unsafe class SoundStream : IDisposable
{
    private const int MomentsInSecond = 4;

    /// <summary>Seconds in which a sound dies away that is cut off: a wave that ends in its middle clicks.</summary>
    private const double Fade = .03;

    private static readonly short[] Silence = GC.AllocateArray<short>(1 << 16, pinned: true);

    private SDL_AudioStream* _stream;
    private AudioClip? _clip;
    private long _given;
    private long _from;
    private int _next = -1;
    private short[] _moment = [];

    public SoundStream(SDL_AudioDeviceID device)
    {
        var spec = AudioSystem.Floats(1, 44100);
        _stream = SDL_CreateAudioStream(&spec, null);
        SDL_BindAudioStream(device, _stream);
    }

    // Also keeps the clip alive while the device may still read it.
    ~SoundStream() => Dispose();

    public float Gain { set => SDL_SetAudioStreamGain(_stream, value); }

    public float Pitch { set => SDL_SetAudioStreamFrequencyRatio(_stream, value); }

    public bool IsEmpty => SDL_GetAudioStreamQueued(_stream) == 0;

    /// <summary>Seconds of the clip that the device has taken so far.</summary>
    public double Taken => _clip is null ? 0 : (double)(_given - SDL_GetAudioStreamQueued(_stream)) / FrameSize(_clip) / _clip.Rate;

    /// <summary>Seconds of the clip that the device has not taken yet.</summary>
    public double Ahead => _clip is null ? 0 : (double)SDL_GetAudioStreamQueued(_stream) / FrameSize(_clip) / _clip.Rate;

    /// <summary>Begins anew with a clip at a position; a negative one means silence before its start.</summary>
    /// <param name="readsOn">Whoever calls <see cref="ReadOn"/> need not have a long clip whole in memory.</param>
    public void Begin(AudioClip clip, double from, bool readsOn = false)
    {
        SDL_ClearAudioStream(_stream);
        if (_clip?.Channels != clip.Channels || _clip.Rate != clip.Rate)
        {
            var spec = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = clip.Channels, freq = clip.Rate };
            SDL_SetAudioStreamFormat(_stream, &spec, null);
        }
        _clip = clip;
        _given = 0;
        var frame = _from = (long)Math.Round(from * clip.Rate);
        for (var silent = -frame * clip.Channels; silent > 0; silent -= Silence.Length)
            Give(Silence, 0, (int)Math.Min(silent, Silence.Length));
        var start = (int)Math.Clamp(frame, 0, clip.Frames) * clip.Channels;
        _next = readsOn && clip.File is not null ? start : -1;
        if (_next >= 0) return;
        Give(clip.Held, start, clip.Held.Length - start);
    }

    /// <summary>Adds the whole clip once more, without a gap.</summary>
    public void Repeat()
    {
        if (_clip is not null) Give(_clip.Held, 0, _clip.Held.Length);
    }

    /// <summary>Adds the next moment of a long clip; false when it has come to its end.</summary>
    public bool ReadOn(bool loops)
    {
        if (_clip is not { File: { } file } clip || _next < 0) return false;
        var length = clip.Frames * clip.Channels;
        if (_next >= length)
        {
            if (!loops)
            {
                Finish();
                return false;
            }
            _next = 0;
        }
        var count = Math.Min(clip.Rate / MomentsInSecond * clip.Channels, length - _next);
        if (_moment.Length < count) _moment = new short[count];
        file.Read(_moment.AsSpan(0, count), _next);
        fixed (short* start = _moment) SDL_PutAudioStreamData(_stream, (IntPtr)start, count * sizeof(short));
        _given += count * sizeof(short);
        _next += count;
        return true;
    }

    /// <summary>Nothing follows: lets the last samples out, which wait for their successors.</summary>
    public void Finish() => SDL_FlushAudioStream(_stream);

    /// <summary>Ends the clip where it is; only a last moment of it is still heard.</summary>
    public void FadeOut()
    {
        if (_clip is not { Frames: > 0 } clip || IsEmpty) return;
        var length = (int)(Fade * clip.Rate);
        if (_moment.Length < length * clip.Channels) _moment = new short[length * clip.Channels];
        // The device must not go on while the end is exchanged.
        SDL_LockAudioStream(_stream);
        var at = _from + (_given - SDL_GetAudioStreamQueued(_stream)) / FrameSize(clip);
        SDL_ClearAudioStream(_stream);
        _next = -1;
        if (at > 0)
        {
            var start = (int)(at % clip.Frames);
            var samples = _moment.AsSpan(0, Math.Min(length, clip.Frames - start) * clip.Channels);
            if (clip.File is { } file) file.Read(samples, start * clip.Channels);
            else clip.Held.AsSpan(start * clip.Channels, samples.Length).CopyTo(samples);
            for (var i = 0; i < samples.Length; i++) samples[i] = (short)(samples[i] * (samples.Length - i) / samples.Length);
            fixed (short* first = samples) SDL_PutAudioStreamData(_stream, (IntPtr)first, samples.Length * sizeof(short));
            SDL_FlushAudioStream(_stream);
        }
        SDL_UnlockAudioStream(_stream);
        // Told once more, it would look for its place in vain.
        _clip = null;
    }

    public void Dispose()
    {
        if (_stream is not null) SDL_DestroyAudioStream(_stream);
        _stream = null;
        GC.SuppressFinalize(this);
    }

    private static int FrameSize(AudioClip clip) => clip.Channels * sizeof(short);

    private void Give(short[] pinned, int start, int count)
    {
        if (count <= 0) return;
        var data = (IntPtr)Unsafe.AsPointer(ref MemoryMarshal.GetArrayDataReference(pinned)) + start * sizeof(short);
        SDL_PutAudioStreamDataNoCopy(_stream, data, count * sizeof(short), null, 0);
        _given += count * sizeof(short);
    }
}
