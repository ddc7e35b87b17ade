using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>
/// Feeds the detector from the microphone and hands on what it hears to one receiver. Each scene that listens has one;
/// the recording is shared by all.
/// </summary>
public sealed partial class AudioController : IHandler
{
    /// <summary>Samples a second.</summary>
    public const int sampleRate = 16000;

    /// <summary>Length of the recording, which then starts over.</summary>
    public const int seconds = 60;

    /// <summary>Samples that the detector looks at together.</summary>
    public const int WindowLength = 2048;

    /// <summary>New samples from one window to the next.</summary>
    public const int StepLength = 512;

    /// <summary>A quarter of a second: who was away for longer has missed it.</summary>
    private const int MostStepsHeard = 8;

    /// <summary>A second, in which what is played and what is heard don't lose each other.</summary>
    private const int MostSteps = 32;

    private const double SecondsToNextTry = 2;

    /// <summary>Even in a quiet room a microphone hears something by then, unless it is muted or gives nothing while nobody plays.</summary>
    private const int StepsOfSilence = 8 * sampleRate / StepLength;

    /// <summary>One that was heard may rest for half a minute more.</summary>
    private const int StepsOfRest = 30 * sampleRate / StepLength;

    private static bool _wanted;
    private static double _nextTry;
    private static string _device = "";
    private static int _silentSteps;

    private readonly DetectionAlgorithm _detector = new(sampleRate);
    private readonly OwnSound _own = new();
    private readonly float[] _window = new float[WindowLength];
    private readonly float[] _played = new float[StepLength];
    private int _lastPosition;

    public AudioController() => _detector.RegisterHandler(this);

    public delegate void HandleDetection(DetectionOutput detectionOutput);

    public static MicrophoneState Microphone =>
        !_wanted ? MicrophoneState.Off : !Device.Microphone.IsRecording ? MicrophoneState.Missing : _silentSteps >= StepsOfSilence ? MicrophoneState.Silent : MicrophoneState.Listening;

    /// <summary>The samples that the detector saw last.</summary>
    public ReadOnlySpan<float> Window => _window;

    /// <summary>Detection rests, for instance while the game is paused; the tuner goes on.</summary>
    public bool isPaused { get; set; }

    /// <summary>Only the strongest note is struck or rings. Lessons on single notes switch it on.</summary>
    public bool HearsSingleNotes { get => _detector.HearsSingleNotes; set => _detector.HearsSingleNotes = value; }

    /// <summary>What the loudspeakers play counts too, as for the test that measures its way.</summary>
    public bool HearsItself { get; set; }

    /// <summary>Who hears the notes.</summary>
    public HandleDetection? handleDetection { get; set; }

    /// <summary>Who hears the pitch while <see cref="enableTuner"/> is on.</summary>
    public ITunerDelegate? tunerDelegate { get; set; }

    /// <summary>Sends the pitch to <see cref="tunerDelegate"/> in place of notes to <see cref="handleDetection"/>.</summary>
    public bool enableTuner { get; set; }

    /// <summary>Starts the recording over. An instrument on the screen needs none, unless it is forced.</summary>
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

    /// <summary>Hands what has been recorded since the last time to the detector, window by window. Call it once a frame.</summary>
    public void StepMicrophone()
    {
        // Somebody pulled the plug: go on listening as soon as there is a microphone again.
        if (Microphone == MicrophoneState.Missing && FrameTime.Real >= _nextTry && Device.Microphone.Devices.Count > 0) Record();
        if (!enableTuner && GameInfo.isVirtualInstrument) return;

        const int recorded = seconds * sampleRate;
        var position = Device.Microphone.Position;
        if (position == 0) return;
        position -= position % StepLength;
        // Some systems hand over several steps together, and slow frames are long: notes would be lost between two windows.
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

    /// <summary>Forgets which notes sound, so that one that still rings counts as struck anew, and ends a pause.</summary>
    public void Reset()
    {
        isPaused = false;
        _detector.Reset();
    }

    /// <summary>How loud the program plays, 0 to 1.</summary>
    public static float GetDeviceVolume() => Device.Audio.Volume;

    void IHandler.Handle(DetectionOutput detectionOutput)
    {
        if (enableTuner) ReadPitch(detectionOutput);
        else handleDetection?.Invoke(detectionOutput);
    }

    private ReadOnlySpan<float> TakeOutOwnSound()
    {
        if (enableTuner || HearsItself || Device.Audio.Mix is not { } mix) return [];
        if (!mix.Read(_played)) _own.Reset();
        _own.TakeOut(_window, _played);
        return _own.Own;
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
        // The one that the player has chosen in his system comes first.
        foreach (var device in Device.Microphone.Devices)
        {
            var started = Device.Microphone.Start(device.Name, seconds, sampleRate);
            VadLogger.Log($"{(started ? "START MICROPHONE" : "The microphone did not start")}: samplerate={sampleRate} micname={device.Name}");
            if (!started) continue;
            // Another page that listens to the same one knows whether it works.
            if (device.Name != _device) _silentSteps = 0;
            _device = device.Name;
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
