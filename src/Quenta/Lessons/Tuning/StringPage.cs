using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A page about the pitch of one string. It plays the string, and then listens as a tuner does.</summary>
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

    /// <summary>0 is the highest.</summary>
    protected int Line => _line;

    protected StringTuning Tuning => _tuning;

    /// <summary>The player hears the right pitch before he plays, and not only when he asks for it.</summary>
    protected virtual bool PlaysFirst => true;

    /// <summary>As the tuner calls it.</summary>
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
        // Locked to this string, the tuner tells the distance to it however far it is.
        if (closestNoteName == StringName) Listen(cents);
        return StringName;
    }

    void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => Listen(null);

    /// <summary>Lets a string be heard; what the microphone hears of it doesn't count.</summary>
    protected void Play(int line)
    {
        _sounds.Play(Technical.OpenStrings[line]);
        _deafUntil = FrameTime.Now + NoteSounds.Rest;
    }

    /// <summary>What was heard so far doesn't count.</summary>
    protected void ListenAnew() => _tuning = NewTuning();

    /// <summary>There is a new reading.</summary>
    protected abstract void Show();

    protected abstract void Finish(bool isInTune);

    private void Listen(double? cents)
    {
        if (isPaused || voiceIsPlaying || _tuning.IsDone || FrameTime.Now < _deafUntil) return;
        var isDone = _tuning.Hear(cents);
        Show();
        if (!isDone) return;
        Finish(_tuning.IsInTune);
    }

    private StringTuning NewTuning() => new(((LearnSlideTuner)learnSlide).isTestStringPage, (Half(_line + 1), Half(_line - 1)));

    /// <summary>Half the way to another string, in cents; as far as one likes where there is none.</summary>
    private double Half(int other) =>
        other is < 0 or >= NeckPlan.Strings ? 1200 : Math.Abs(Technical.OpenStrings[other] - Technical.OpenStrings[_line]) * 50;
}
