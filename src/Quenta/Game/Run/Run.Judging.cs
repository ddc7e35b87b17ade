using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

// Handles the reports of the highway about the player.
internal sealed partial class Run
{
    private const double HelpAfter = 3.5;

    public void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit)
    {
        if (Phase != RunPhase.Playing) return;
        Tempo.Hit();
        Judge(noteObject, PassScore.TypeOf(timing));
        HasHit = true;
        _lastSign = VadGameTime.TimeWithoutPause();
        // After giving up on playing by ear, the player sees the notes, and they no longer count.
        if (!State.isRetired) Charge.Hit(noteObject);
        JudgeCharge();
    }

    public void NotesControllerNoteGotMissed(NoteObject noteObject)
    {
        if (Phase != RunPhase.Playing) return;
        Judge(noteObject, GameScoreType.Miss);
        _hasMissed = true;
        Charge.Miss(noteObject);
        if (IsRiff && Setup.Mode != PlayMode.Practice && !Setup.Rules.HasEasyCharge && Tempo.GiveWay(_notes.oneIterLength)) FollowTempo();
        JudgeCharge();
    }

    public void NotesControllerNoteGotPlayedWrong(NoteObject noteObject) => HasStumbled = true;

    /// <summary>Reminds the player more and more to press Go, and gives advice to players who repeat a riff without progress.</summary>
    public void NotesControllerDidLoop()
    {
        var isHigher = Charge.Shown > _chargeOfLastLoop;
        _chargeOfLastLoop = Charge.Shown;
        var hasMissed = _hasMissed;
        _hasMissed = false;
        // No advice after giving up on playing by ear.
        if (Phase == RunPhase.Playing && Charge is RiffCharge && !isHigher && !State.isRetired)
        {
            var isHidden = Setup.IsByHeart || Setup.IsByEar;
            if (isHidden && hasMissed) Advised?.Invoke(RunAdvice.ListenAgain);
            else if (!isHidden && Tempo.IsStuck) Advised?.Invoke(RunAdvice.FillCharge);
        }
        if (Phase == RunPhase.Playing && Charge is WaitingCharge && Setup.TargetTempo > 100 && !isHigher && Tempo.IsStuck) Advised?.Invoke(RunAdvice.KeepTempo);
        // A player who listens for the notes may take time.
        if (Setup.IsByEar || Phase is not (RunPhase.Listening or RunPhase.Passed)) return;
        _loops++;
        if (_loops > 1) Advised?.Invoke(_loops > 3 ? RunAdvice.PressGoNow : RunAdvice.PressGo);
    }

    public void NotesControllerTuningWarningStateChanged(bool shouldTune) => IsOutOfTune = shouldTune;

    public bool ForceActivePlayline() =>
        _waiting is null || (!_waiting.HasMoved && Phase != RunPhase.Listening && !IsInstructed());

    public bool ShouldShowStringFretHelp() =>
        _waiting is not null && (Setup.IsLesson || Setup.IsInstantPause) && Phase == RunPhase.Playing && Setup.Instrument is { Kind: Instrument.Guitar, IsOnScreen: false }
        && !IsInstructed() && VadGameTime.TimeWithoutPause() - _notes.RunState.lastNotePlayTime > HelpAfter;

    /// <summary>The highway has played all notes.</summary>
    public void PrehearFinishwd()
    {
        _isMusicOver = !IsRiff;
        if (Phase == RunPhase.Over) return;
        if (IsRiff && Phase == RunPhase.Passed) End(RunEnd.Finished);
        else if (IsRiff) BeginAgain();
        else if (Phase == RunPhase.Listening) _notes.StartTask(GoSoon());
    }

    public void OnVGNotePlayed()
    {
        if (Phase == RunPhase.Listening && (IsRiff || Setup.IsLesson)) Go(isPlaying: true);
    }

    /// <summary>The player has struck something in the last pass, right or wrong.</summary>
    private bool HasTried => VadGameTime.TimeWithoutPause() - _notes.State.StruckAt < _notes.oneIterLength * 100 / Tempo.Percentage;

    private void Judge(NoteObject note, GameScoreType type)
    {
        _notes.RunState.lastNotePlayTime = VadGameTime.TimeWithoutPause();
        Tempo.Play();
        Score.Count(note, type);
    }

    private void JudgeCharge()
    {
        if (Charge is PracticeCharge { TooFew: not null } && Stretch.IsWhole && HasTried) Advised?.Invoke(RunAdvice.HitMore);
        if (Charge is PracticeCharge { LacksScore: true } && Stretch.IsWhole) Advised?.Invoke(RunAdvice.PlayInTime);
        if (Charge.IsFull) Master();
        else if (Charge.IsLost) End(RunEnd.Failed);
    }

    /// <summary>The player has mastered the piece at this tempo. Continues at a higher one, or passes the piece.</summary>
    private void Master()
    {
        if (IsRiff && (!Tempo.IsAtTarget || !_notes.Range.isFullRange))
        {
            Charge.Empty();
            Score.Reset();
            var gain = Tempo.Climb(_notes.oneIterLength);
            FollowTempo();
            Climbed?.Invoke(gain);
            return;
        }
        _passed = ResultOf(Score.HasShownNotes);
        Phase = RunPhase.Passed;
        Offer = RunOffer.Next;
        _notes.Prehear.cancelOtherTrack = false;
        _notes.SetNoAnimatedMisses();
    }

    private RunState ResultOf(bool hasShownNotes) => new() { Setup = Setup with { IsByHeart = Setup.IsByHeart && !hasShownNotes }, isRetired = State.isRetired };

    private void FollowTempo() => _notes.RunState.actualGameSpeedPercentage = Tempo.Percentage;
}
