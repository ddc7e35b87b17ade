using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The real microphones. Their sound is converted to one channel at the requested rate.</summary>
public sealed unsafe class Recorder : IMicrophone
{
    private const double SecondsBetweenChecks = 1;

    /// <summary>A device that falls further behind is opened anew.</summary>
    private const double LongestDelay = .15;

    /// <summary>How far the device's clock may drift from ours in a second.</summary>
    private const double Drift = .001;

    /// <summary>Devices whose names begin like this record what the machine itself plays.</summary>
    private static readonly string[] Loopbacks = ["Monitor of", "Stereo Mix", "Stereomix", "Loopback"];

    private readonly float[] _newest = new float[4096];
    private SampleRing? _ring;
    private SDL_AudioStream* _stream;
    private string _device = "";

    // The system's default device when the recording began.
    private string _chosen = "";
    private double _nextCheck;
    private double _nextTry;
    private bool _opens;
    private int _rate;

    /// <summary>How far the recording is behind the clock at best.</summary>
    private double _leastBehind;

    public Recorder() => AudioSystem.Ending += End;

    public IReadOnlyList<MicrophoneDevice> Devices => [.. Plugged().Select(device => new MicrophoneDevice(device.Name))];

    public bool IsRecording
    {
        get
        {
            if (_stream is not null && FrameTime.Real >= _nextCheck)
            {
                _nextCheck = FrameTime.Real + SecondsBetweenChecks;
                // An unplugged device would go on delivering silence, and one that is no longer the default would be heard in place of the new one.
                var plugged = Plugged();
                if (!plugged.Exists(device => device.Name == _device) || plugged[0].Name != _chosen) End();
                else if (AudioSystem.FallsBehind) CatchUp(_ring!);
            }
            return _stream is not null;
        }
    }

    public int Position
    {
        get
        {
            if (!IsRecording) return 0;
            Collect(_ring!);
            return _ring!.Position;
        }
    }

    public bool Start(string device, int seconds, int rate)
    {
        End();
        var plugged = Plugged();
        var id = plugged.Find(other => other.Name == device).Id;
        if (id == 0) return false;
        (_device, _chosen, _rate) = (device, plugged[0].Name, rate);
        if (!Open(id)) return false;
        _ring = new SampleRing(seconds * rate);
        _leastBehind = double.PositiveInfinity;
        _nextCheck = FrameTime.Real + SecondsBetweenChecks;
        return true;
    }

    public void Read(Span<float> samples, int position)
    {
        if (_ring is null) samples.Clear();
        else _ring.Read(samples, position);
    }

    public void End()
    {
        if (_stream is not null) SDL_DestroyAudioStream(_stream);
        _stream = null;
        _ring = null;
    }

    /// <summary>The system's default device comes first.</summary>
    private List<(SDL_AudioDeviceID Id, string Name)> Plugged()
    {
        var devices = AudioSystem.Devices(recording: true);
        devices.RemoveAll(static device => Loopbacks.Any(start => device.Name.StartsWith(start, StringComparison.OrdinalIgnoreCase)));
        var chosen = SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_RECORDING);
        var place = devices.FindIndex(device => device.Name == chosen);
        if (place > 0) (devices[0], devices[place]) = (devices[place], devices[0]);
        if (devices is [var only] && AudioSystem.MayBeMissing(only.Name) && !Opens(only.Id)) devices.Clear();
        return devices;
    }

    private bool Opens(SDL_AudioDeviceID id)
    {
        if (_stream is not null) return true;
        if (FrameTime.Real < _nextTry) return _opens;
        _nextTry = FrameTime.Real + SecondsBetweenChecks;
        return _opens = AudioSystem.Opens(id);
    }

    private bool Open(SDL_AudioDeviceID id)
    {
        var spec = AudioSystem.Floats(1, _rate);
        AudioSystem.ChooseBuffer(framesOfPulseAudio: 2048);
        _stream = SDL_OpenAudioDeviceStream(id, &spec, null, 0);
        if (_stream is null) ErrorLog.Note($"The microphone {_device} can't be opened: {SDL_GetError()}");
        else SDL_ResumeAudioStreamDevice(_stream);
        return _stream is not null;
    }

    /// <summary>Opens a device that has fallen behind anew. What it hasn't handed over yet is replaced by silence.</summary>
    private void CatchUp(SampleRing ring)
    {
        Collect(ring);
        if (ring.Count == 0) return;
        var behind = FrameTime.Real - (double)ring.Count / _rate;
        _leastBehind = Math.Min(behind, _leastBehind + Drift);
        if (behind - _leastBehind < LongestDelay) return;
        SDL_DestroyAudioStream(_stream);
        if (!Open(Plugged().Find(device => device.Name == _device).Id)) return;
        for (var lost = (int)((behind - _leastBehind) * _rate); lost > 0; lost--) ring.Add(0);
        // Opening takes a moment, too. Compared with the old value, it would look like another delay, and the device would be opened every second.
        _leastBehind = double.PositiveInfinity;
    }

    private void Collect(SampleRing ring)
    {
        fixed (float* newest = _newest)
        {
            int bytes;
            while ((bytes = SDL_GetAudioStreamData(_stream, (IntPtr)newest, _newest.Length * sizeof(float))) > 0)
                for (var i = 0; i < bytes / sizeof(float); i++)
                    ring.Add(newest[i]);
        }
    }
}
