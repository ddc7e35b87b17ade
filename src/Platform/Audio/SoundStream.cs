using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>One stream of samples to the device, which reads them in place and mixes all streams.</summary>
internal sealed unsafe class SoundStream : IDisposable
{
    private const int MomentsInSecond = 4;

    /// <summary>Seconds that a sound takes to fade out when it is cut off: an abrupt end would click.</summary>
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

    // Also keeps the clip alive as long as the device may read it.
    ~SoundStream() => Dispose();

    public float Gain { set => SDL_SetAudioStreamGain(_stream, value); }

    public float Pitch { set => SDL_SetAudioStreamFrequencyRatio(_stream, value); }

    public bool IsEmpty => SDL_GetAudioStreamQueued(_stream) == 0;

    /// <summary>Seconds of the clip that the device has taken so far.</summary>
    public double Taken => _clip is null ? 0 : (double)(_given - SDL_GetAudioStreamQueued(_stream)) / FrameSize(_clip) / _clip.Rate;

    /// <summary>Seconds of the clip that the device has not taken yet.</summary>
    public double Ahead => _clip is null ? 0 : (double)SDL_GetAudioStreamQueued(_stream) / FrameSize(_clip) / _clip.Rate;

    /// <summary>Starts a clip at this position; a negative position adds silence before its start.</summary>
    /// <param name="readsOn">True if the caller will call <see cref="ReadOn"/>. Then a long clip isn't loaded into memory completely.</param>
    /// <param name="ahead">Repeats the clip at once until this many seconds are queued.</param>
    public void Begin(AudioClip clip, double from, bool readsOn = false, double ahead = 0)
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
        // On a busy machine, the device could otherwise reach the end of a loop before its repetition is there.
        SDL_LockAudioStream(_stream);
        Give(clip.Held, start, clip.Held.Length - start);
        Repeat(ahead);
        SDL_UnlockAudioStream(_stream);
    }

    /// <summary>Adds the whole clip again, without a gap, until this many seconds are queued.</summary>
    public void Repeat(double ahead)
    {
        while (_clip is { Held.Length: > 0 } clip && Ahead < ahead) Give(clip.Held, 0, clip.Held.Length);
    }

    /// <summary>Adds the next part of a long clip; false when it has ended.</summary>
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

    /// <summary>Nothing follows: releases the last samples, which otherwise wait for more.</summary>
    public void Finish() => SDL_FlushAudioStream(_stream);

    /// <summary>Ends the clip now, with a short fade-out.</summary>
    public void FadeOut()
    {
        if (_clip is not { Frames: > 0 } clip || IsEmpty) return;
        var length = (int)(Fade * clip.Rate);
        if (_moment.Length < length * clip.Channels) _moment = new short[length * clip.Channels];
        // The device must not read while the end is replaced.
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
        // A second call has no clip to fade.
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
