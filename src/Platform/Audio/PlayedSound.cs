using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Captures the final mix just before the device gets it.</summary>
internal sealed unsafe class PlayedSound : IPlayedSound, IDisposable
{
    private const int Rate = 16000;
    private const int Kept = 4 * Rate;

    /// <summary>Both devices work in blocks. This reserve, on top of the largest block seen, keeps the reader from running ahead.</summary>
    private const int Reserve = Rate / 100;

    /// <summary>
    /// A reader this far behind has paused, and skips ahead. After a long frame, it reads up to a second at once, and stays in step.
    /// </summary>
    private const int Pause = Rate + Rate / 20;

    /// <summary>If the reader could have been this far ahead all the time, microphone samples were lost.</summary>
    private const int Lost = Rate / 25;
    private const int Reads = 64;

    private readonly SDL_AudioDeviceID _device;
    private readonly SDL_AudioStream* _mix;
    private readonly SampleRing _ring = new(Kept);
    private readonly float[] _newest = new float[2048];
    private long _next;
    private long _least = long.MaxValue;
    private int _reads;

    public PlayedSound(SDL_AudioDeviceID device)
    {
        _device = device;
        SDL_AudioSpec from = AudioSystem.Floats(2, 44100), to = AudioSystem.Floats(1, Rate);
        _mix = SDL_CreateAudioStream(&from, &to);
        SDL_SetAudioPostmixCallback(device, &Hear, (IntPtr)_mix);
    }

    public bool Read(Span<float> samples)
    {
        Collect();
        // No sound is heard before it is played, so the reader stays as close to the newest sample as it can. If it fell behind,
        // the microphone would seem to hear sounds early.
        var behind = _ring.Count - _next - samples.Length;
        _least = Math.Min(_least, behind);
        _reads++;
        var followsOn = behind is >= 0 and <= Pause && (_reads < Reads || _least <= Lost);
        if (!followsOn) _next += (behind > Pause ? behind : _least) - Reserve;
        if (!followsOn || _reads == Reads) (_reads, _least) = (0, long.MaxValue);

        if (_next < 0) samples.Clear();
        else _ring.Read(samples, (int)(_next % Kept));
        _next += samples.Length;
        return followsOn;
    }

    /// <summary>Call this every frame, or the samples pile up.</summary>
    public void Collect()
    {
        fixed (float* newest = _newest)
        {
            int bytes;
            while ((bytes = SDL_GetAudioStreamData(_mix, (IntPtr)newest, _newest.Length * sizeof(float))) > 0)
                for (var i = 0; i < bytes / sizeof(float); i++)
                    _ring.Add(newest[i]);
        }
    }

    public void Dispose()
    {
        SDL_SetAudioPostmixCallback(_device, null, 0);
        SDL_DestroyAudioStream(_mix);
    }

    /// <summary>Runs on the audio thread, which must not wait: it only passes the samples on, and makes no garbage.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(IntPtr mix, SDL_AudioSpec* spec, float* samples, int bytes)
    {
        var stream = (SDL_AudioStream*)mix;
        // The device may use another format than requested.
        SDL_AudioSpec known;
        SDL_GetAudioStreamFormat(stream, &known, null);
        if (known.freq != spec->freq || known.channels != spec->channels) SDL_SetAudioStreamFormat(stream, spec, null);
        SDL_PutAudioStreamData(stream, (IntPtr)samples, bytes);
    }
}
