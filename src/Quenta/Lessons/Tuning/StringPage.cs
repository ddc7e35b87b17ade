using Quenta.Audio;
using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A page about the pitch of one string. It plays the string, and then listens like a tuner.</summary>
public abstract class StringPage : LearnPage, ITunerDelegate
{
    private readonly int _line;
    private readonly NoteSounds _sounds;
    private StringTuning _tuning;
    private double _deafUntil;

    protected StringPage(LearnSlideTuner slide) : base(slide)
    {
        _line = Math.Clamp(slide.stringNumber - 1, 0, NeckPlan.Strings - 1);
        _sounds = Own(new NoteSounds());
        _tuning = NewTuning();
        Next = NextButtonState.Hear;
    }

    /// <summary>The index of the string; 0 is the highest.</summary>
    protected int Line => _line;

    protected StringTuning Tuning => _tuning;

    internal override bool HasHeardPlayer => isCompleted;

    protected override bool IsListening => !_tuning.IsDone && FrameTime.Now >= _deafUntil;

    /// <summary>Plays the right pitch at the start, not only when the player asks for it.</summary>
    protected virtual bool PlaysFirst => true;

    /// <summary>The string's name in the tuner.</summary>
    internal string StringName => AudioController.ebgdaeNames[^(_line + 1)];

    public override void DidAppear()
    {
        if (!voiceIsPlaying && PlaysFirst) Hear();
    }

    public override void DidFinishVoice()
    {
        base.DidFinishVoice();
        if (!isCompleted && PlaysFirst) Hear();
    }

    public override void Hear() => Play(_line);

    string ITunerDelegate.AudioControllerDidReceiveTunerData(AudioController audioController, double frequency, double amplitude,
        double cents, string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
    {
        // When the tuner is locked to this string, it reports the distance to it, however large.
        if (closestNoteName == StringName) Listen(cents);
        return StringName;
    }

    void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => Listen(null);

    /// <summary>Plays a string, and ignores the microphone meanwhile.</summary>
    protected void Play(int line)
    {
        _sounds.Play(Technical.OpenStrings[line]);
        _deafUntil = FrameTime.Now + NoteSounds.Rest;
    }

    /// <summary>Starts over.</summary>
    protected void ListenAnew() => _tuning = NewTuning();

    /// <summary>Called after each reading.</summary>
    protected abstract void Show();

    protected abstract void Finish(bool isInTune);

    private void Listen(double? cents)
    {
        if (isPaused || voiceIsPlaying || !IsListening) return;
        var isDone = _tuning.Hear(cents);
        Show();
        if (!isDone) return;
        Finish(_tuning.IsInTune);
    }

    private StringTuning NewTuning() => new(_line, ((LearnSlideTuner)learnSlide).isTestStringPage);
}
