using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>
/// Feeds the detector from the microphone, and passes the result to one receiver. Each scene that listens has its own controller, but
/// they share one recording.
/// </summary>
public sealed partial class AudioController : IHandler
{
    /// <summary>Samples per second.</summary>
    public const int sampleRate = 16000;

    /// <summary>The length of the recording. It then starts over.</summary>
    public const int seconds = 60;

    /// <summary>The number of samples that the detector analyzes together.</summary>
    public const int WindowLength = 2048;

    /// <summary>The number of new samples between two windows.</summary>
    public const int StepLength = 512;

    /// <summary>A quarter of a second. After a longer interruption, older sound is skipped.</summary>
    private const int MostStepsHeard = 8;

    /// <summary>A second. Up to then, the played and the recorded sound stay aligned.</summary>
    private const int MostSteps = 32;

    private const double SecondsToNextTry = 2;

    /// <summary>Even in a quiet room, a microphone has picked up something by then, unless it is muted or sends nothing during silence.</summary>
    private const int StepsOfSilence = 8 * sampleRate / StepLength;

    /// <summary>A microphone that has worked may stay silent for another half minute.</summary>
    private const int StepsOfRest = 30 * sampleRate / StepLength;

    private static bool _wanted;
    private static double _nextTry;
    private static int _silentSteps;

    private readonly DetectionAlgorithm _detector = new(sampleRate);
    private readonly OwnSound _own = new();
    private readonly float[] _window = new float[WindowLength];
    private readonly float[] _played = new float[StepLength];
    private readonly float[] _unused = new float[WindowLength];
    private int _lastPosition;

    public AudioController() => _detector.RegisterHandler(this);

    public delegate void HandleDetection(DetectionOutput detectionOutput);

    public static MicrophoneState Microphone =>
        !_wanted ? MicrophoneState.Off : !Device.Microphone.IsRecording ? MicrophoneState.Missing : _silentSteps >= StepsOfSilence ? MicrophoneState.Silent : MicrophoneState.Listening;

    /// <summary>The name of the microphone used last; empty before the first.</summary>
    public static string MicrophoneName { get; private set; } = "";

    /// <summary>The samples that the detector analyzed last.</summary>
    public ReadOnlySpan<float> Window => _window;

    /// <summary>Pauses detection, for example while the game is paused. The tuner continues.</summary>
    public bool isPaused { get; set; }

    /// <summary>Detects only the strongest note, for lessons on single notes.</summary>
    public bool HearsSingleNotes { get => _detector.HearsSingleNotes; set => _detector.HearsSingleNotes = value; }

    /// <summary>Don't remove the program's own sound, for the test that measures its delay, and for lesson pages with notes to find.</summary>
    public bool HearsItself { get; set; }

    /// <summary>Receives the notes.</summary>
    public HandleDetection? handleDetection { get; set; }

    /// <summary>Receives everything, even while the tuner listens.</summary>
    public HandleDetection? handleEverything { get; set; }

    /// <summary>Receives the pitch while <see cref="enableTuner"/> is true.</summary>
    public ITunerDelegate? tunerDelegate { get; set; }

    /// <summary>Sends the pitch to <see cref="tunerDelegate"/> instead of notes to <see cref="handleDetection"/>.</summary>
    public bool enableTuner { get; set; }

    /// <summary>Restarts the recording. On-screen instruments don't need it, unless it is forced.</summary>
    public void StartMicrophone(bool forced)
    {
        if (GameInfo.isVirtualInstrument && !forced) return;
        isPaused = false;
        _wanted = true;
        Record();
    }

    public static void StopMic()
    {
        _wanted = false;
        Device.Microphone.End();
    }

    /// <summary>Passes everything recorded since the last call to the detector, window by window. Call it once a frame.</summary>
    public void StepMicrophone()
    {
        // The microphone was unplugged: continue as soon as there is one again.
        if (Microphone == MicrophoneState.Missing && FrameTime.Real >= _nextTry && Device.Microphone.Devices.Count > 0) Record();
        if (!enableTuner && GameInfo.isVirtualInstrument) return;

        const int recorded = seconds * sampleRate;
        var position = Device.Microphone.Position;
        if (position == 0) return;
        position -= position % StepLength;
        // Some systems deliver several steps at once, and frames can be slow, so process every step to avoid missing notes.
        var steps = Math.Min((position - _lastPosition + recorded) % recorded / StepLength, MostSteps);
        _lastPosition = position;
        for (; steps > 0; steps--)
        {
            Device.Microphone.Read(_window, (position - (steps - 1) * StepLength - WindowLength + recorded) % recorded);
            NoticeSilence();
            var own = TakeOutOwnSound();
            if (steps <= MostStepsHeard && (enableTuner || !isPaused)) _detector.HandleData(_window, enableTuner, own);
        }
    }

    /// <summary>Forgets which notes sound, so that ringing ones count as new, and ends a pause.</summary>
    public void Reset()
    {
        isPaused = false;
        _detector.Reset();
    }

    /// <summary>The program's volume, from 0 to 1.</summary>
    public static float GetDeviceVolume() => Device.Audio.Volume;

    void IHandler.Handle(DetectionOutput detectionOutput)
    {
        handleEverything?.Invoke(detectionOutput);
        if (enableTuner) ReadPitch(detectionOutput);
        else handleDetection?.Invoke(detectionOutput);
    }

    private ReadOnlySpan<float> TakeOutOwnSound()
    {
        if (Device.Audio.Mix is not { } mix) return [];
        if (!mix.Read(_played)) _own.Reset();
        if (!enableTuner && !HearsItself)
        {
            _own.TakeOut(_window, _played);
            return _own.Own;
        }
        // It keeps learning how the room responds. Otherwise, the next voice would play notes.
        _window.CopyTo(_unused, 0);
        _own.TakeOut(_unused, _played);
        return [];
    }

    private void NoticeSilence() => _silentSteps = _window.AsSpan().ContainsAnyExcept(0f) ? -StepsOfRest : Math.Min(_silentSteps + 1, StepsOfSilence);

    private void Record()
    {
        _lastPosition = 0;
        _nextTry = FrameTime.Real + SecondsToNextTry;
        Device.Microphone.End();
        if (!PermissionsHandler.HasPermission(VadPermission.Type.Microphone))
        {
            VadLogger.LogWarning("Unable to start Microphone: Permission hasn't been granted!");
            return;
        }
        // The first device is the one selected in the system.
        foreach (var device in Device.Microphone.Devices)
        {
            var started = Device.Microphone.Start(device.Name, seconds, sampleRate);
            VadLogger.Log($"{(started ? "START MICROPHONE" : "The microphone did not start")}: samplerate={sampleRate} micname={device.Name}");
            if (!started) continue;
            // If it is the same device as before, it is already known whether it works.
            if (device.Name != MicrophoneName) _silentSteps = 0;
            MicrophoneName = device.Name;
            SendMicrophoneInfo(device);
            return;
        }
        VadLogger.LogWarning("No microphone found!");
    }

    private static void SendMicrophoneInfo(MicrophoneDevice device)
    {
        if (VadPlayerPrefs.HasSentMicInfoEvent()) return;
        VadPlayerPrefs.SetHasSentMicInfoEvent(true);
        VadFirebase.LogEvent("audiocontroller_mic_info",
            new VadParameter("name", device.Name),
            new VadParameter("actual_sample_rate", sampleRate),
            new VadParameter("min_sample_rage", device.LowestRate),
            new VadParameter("max_sample_rate", device.HighestRate));
    }
}
