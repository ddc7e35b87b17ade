using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

// What the highway tells of the player, and what becomes of it.
internal sealed partial class Run
{
    private const double HelpAfter = 3.5;

    public void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit)
    {
        if (Phase != RunPhase.Playing) return;
        Judge(noteObject, PassScore.TypeOf(timing));
        HasHit = true;
        _lastSign = VadGameTime.TimeWithoutPause();
        // Who has given up on playing by ear sees the notes now, and only tries them out.
        if (!State.isRetired) Charge.Hit(noteObject);
        JudgeCharge();
    }

    public void NotesControllerNoteGotMissed(NoteObject noteObject)
    {
        if (Phase != RunPhase.Playing) return;
        Judge(noteObject, GameScoreType.Miss);
        _hasMissed = true;
        Charge.Miss(noteObject);
        if (IsRiff && Setup.Mode != PlayMode.Practice && !Setup.Rules.HasEasyCharge && Tempo.GiveWay(_notes.oneIterLength)) ShowTempo(0);
        JudgeCharge();
    }

    public void NotesControllerNoteGotPlayedWrong(NoteObject noteObject)
    {
    }

    /// <summary>Go asks more and more to be pressed, and who plays on and on without getting further is told what helps.</summary>
    public void NotesControllerDidLoop()
    {
        var isHigher = Charge.Shown > _chargeOfLastLoop;
        _chargeOfLastLoop = Charge.Shown;
        var hasMissed = _hasMissed;
        _hasMissed = false;
        // Who has given up on playing by ear needs no advice.
        if (Phase == RunPhase.Playing && Charge is RiffCharge && !isHigher && !State.isRetired)
        {
            var isHidden = Setup.IsByHeart || Setup.IsByEar;
            if (isHidden && hasMissed) _screen.Bar.AdviseToListen();
            else if (!isHidden && Tempo.IsStuck) Advise(Localized.String("CHARGE_ADVICE", "Right notes raise the wave in the sky, and misses lower it. When it reaches the top, you move on."));
        }
        // An ear may take its time.
        if (Setup.IsByEar || Phase is not (RunPhase.Listening or RunPhase.Passed)) return;
        _loops++;
        if (_loops > 1) _screen.Bar.BounceGoButton(showHighlight: _loops > 3);
    }

    public void NotesControllerTuningWarningStateChanged(bool shouldTune) => _screen.Bar.WarnOfTuning(shouldTune);

    public bool ForceActivePlayline() =>
        _waiting is null || (!_waiting.HasMoved && Phase != RunPhase.Listening && !_screen.Bar.VoiceIsPlaying());

    public bool ShouldShowStringFretHelp() =>
        _help is not null && Phase == RunPhase.Playing && Setup.Instrument is { Kind: Instrument.Guitar, IsOnScreen: false }
        && !_screen.Bar.VoiceIsPlaying() && FrameTime.Now - _notes.Run.lastNotePlayTime > HelpAfter;

    /// <summary>The highway has played all there is.</summary>
    public void PrehearFinishwd()
    {
        _isMusicOver = !IsRiff;
        if (Phase == RunPhase.Over) return;
        if (IsRiff && Phase == RunPhase.Passed) End(RunEnd.Finished);
        else if (IsRiff) BeginAgain();
        else if (Phase == RunPhase.Listening) _screen.StartTask(GoSoon());
    }

    public void OnVGNotePlayed()
    {
        if (Phase == RunPhase.Listening && IsRiff) Go();
    }

    private void Judge(NoteObject note, GameScoreType type)
    {
        _notes.Run.lastNotePlayTime = FrameTime.Now;
        Tempo.Play();
        Score.Count(note, type);
    }

    private void Advise(string words)
    {
        if (Setup.CanChooseSpeed) words += " " + Localized.String("SPEED_ADVICE", "Too fast? Choose a lower speed.");
        _screen.Bar.Advise(words);
    }

    private void JudgeCharge()
    {
        if (Charge is PracticeCharge { TooFew: > 0 and var hits } practice && Stretch.IsWhole)
            Advise(Localized.Format("PRACTICE_ADVICE", "{0} of {1} notes were right. Get {2} right to move on.", hits, _notes.sequenceNoteCount, practice.Needed));
        if (Charge.IsFull) Master();
        else if (Charge.IsLost)
        {
            _screen.Charge.SetCounter(Charge.Shown);
            _screen.Charge.SetFailed();
            End(RunEnd.Failed);
        }
        else _screen.Charge.SetCounter(Charge.Shown);
    }

    /// <summary>The piece is mastered at this tempo: it goes on faster, or it is passed.</summary>
    private void Master()
    {
        _screen.Click();
        if (IsRiff && (!Tempo.IsAtTarget || !_notes.Range.isFullRange))
        {
            Charge.Empty();
            Score.Reset();
            _screen.Charge.SetCounter(200, instant: true);
            _screen.Charge.SetCounter(0);
            ShowTempo(Tempo.Climb(_notes.oneIterLength));
            return;
        }
        Phase = RunPhase.Passed;
        _notes.Prehear.cancelOtherTrack = false;
        _notes.SetNoAnimatedMisses();
        _screen.Charge.SetCounter(100, instant: true);
        _screen.Charge.SetSuccess();
        _screen.Bar.SetActiceGoButton(true);
        _screen.Bar.SetActionButtonNext();
        // Nothing is left to advise.
        _screen.Bar.Advise("");
    }

    private void ShowTempo(int gain)
    {
        _notes.Run.actualGameSpeedPercentage = Tempo.Percentage;
        _screen.Bar.SetSpeed(Tempo.Percentage, gain);
    }
}
