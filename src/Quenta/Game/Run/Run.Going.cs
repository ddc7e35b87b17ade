using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Game;

// Listening, Go, and jumps within the piece.
internal sealed partial class Run
{
    // Real seconds before the first note.
    private const float LeadInToPlay = 5;
    private const float LeadInToListen = 2;
    private const float PauseBeforeGo = .4f;

    /// <summary>A part of a riff that nobody plays repeats for this many seconds. All passes of a whole riff take about as long.</summary>
    private const double LongestStretch = 1300;

    private readonly EarPatience _ear;
    private FrameTask? _turn;
    private int _loops;
    private int _chargeOfLastLoop;
    private bool _hasMissed;

    private bool Turns => _turn is { IsDone: false };

    /// <summary>Switches from listening to playing, and in a riff also back. If the piece is passed, continues with what follows.</summary>
    public void Go() => Go(isPlaying: false);

    /// <param name="isPlaying">The player has joined in on the on-screen instrument, and continues from there.</param>
    private void Go(bool isPlaying)
    {
        if (Phase is RunPhase.Ready or RunPhase.Over || Offer == RunOffer.None) return;
        // Players who have listened to a part press Go at its end, just when it starts over.
        if (Turns && (Stretch.IsWhole || Phase == RunPhase.Passed)) return;
        _lastSign = VadGameTime.TimeWithoutPause();
        _loops = 0;
        if (Phase == RunPhase.Passed)
        {
            _notes.Prehear.mutePrehearNotes = true;
            End(RunEnd.Finished);
            return;
        }
        if (IsRiff) TurnRiff(isPlaying);
        else Play();
    }

    /// <summary>Jumps to a position in the piece, as a share of a pass, and counts in there.</summary>
    public void JumpTo(float share)
    {
        Empty();
        Jump(share);
    }

    /// <summary>Starts the practiced part of a riff over.</summary>
    public void Restart()
    {
        _ear.Begin();
        JumpTo(Stretch.From);
    }

    /// <summary>Sets the tempo chosen by the player.</summary>
    public void ChooseTempo(int percentage)
    {
        Tempo.Choose(percentage);
        Empty();
        FollowTempo();
    }

    /// <summary>The player has moved the start of the practiced part, or its end if <paramref name="isEnd"/> is true.</summary>
    public void Practice(float share, bool isEnd)
    {
        var beat = _notes.GetClosestBeatPercentagePosition(Math.Clamp(share, 0, 1));
        if (isEnd) Stretch.SetTo(beat);
        else Stretch.SetFrom(beat);
        JumpTo(Stretch.From);
    }

    /// <summary>Mutes the piece while the player looks for a position.</summary>
    public void Hold(bool holds)
    {
        _notes.Prehear.mutePrehearNotes = holds;
        _notes.Prehear.pausePrehear = holds || VadGameTime.gameTimeIsPaused;
    }

    /// <summary>The player has changed the mode. The next note decides whether the run is lost, not the change itself.</summary>
    private void RefreshCharge()
    {
        if (IsPlay && Phase != RunPhase.Over) Charge = ChooseCharge();
    }

    private void FollowEar()
    {
        var hadTime = !State.isRetired;
        if (_ear.LeadsOn() && Phase == RunPhase.Listening) Go();
        if (hadTime && State.isRetired) Advised?.Invoke(RunAdvice.TryNotes);
    }

    private void Play()
    {
        _notes.Prehear.cancelPlayNotes = true;
        // The player now plays the notes that were just played, so reset their look.
        _notes.ClearNotes();
        MoveTo(_notes.GetFirstActiveNoteXPos() / UnitsPerSecond);
        Phase = RunPhase.Playing;
        _notes.RunState.lastNotePlayTime = VadGameTime.TimeWithoutPause();
        Offer = RunOffer.None;
    }

    private void TurnRiff(bool isPlaying)
    {
        var listens = Phase == RunPhase.Playing;
        Tempo.BeginAttempt();
        Empty();
        Offer = listens ? RunOffer.Go : RunOffer.ListenAgain;
        // When playing by ear or practicing a part, continue from the current position, too.
        if (isPlaying || Setup.IsByEar || !Stretch.IsWhole)
        {
            _notes.JoinIn();
            TakeTurn(listens);
        }
        else
            _turn = _notes.StartTask(Behind(() =>
            {
                _notes.SetNewSongPosition(-(listens ? LeadInToListen : LeadInToPlay) / _notes.oneIterLength * Tempo.Percentage / 100, 0, 1, countsAloud: false);
                _notes.RestartPlayNotePrehear(listens);
                TakeTurn(listens);
            }));
    }

    private void TakeTurn(bool listens)
    {
        if (Phase == RunPhase.Over) return;
        _listensFrom = VadGameTime.TimeWithoutPause() + LeadInToListen;
        Phase = listens ? RunPhase.Listening : RunPhase.Playing;
        _notes.Prehear.cancelPlayTrack = !listens;
        _notes.Prehear.cancelOtherTrack = !listens && !Setup.Instrument.IsOnScreen;
    }

    private IEnumerator GoSoon()
    {
        yield return Wait.Seconds(Setup.IsInstantPause ? 0 : PauseBeforeGo);
        if (Phase == RunPhase.Listening) Go();
    }

    private void Empty()
    {
        // A passed piece stays passed.
        if (Phase == RunPhase.Passed) return;
        Charge.Empty();
        (_chargeOfLastLoop, _hasMissed) = (0, false);
        Score.Reset();
    }

    private void Jump(float share)
    {
        // The start has a lead-in. All other positions are counted in.
        if (share <= 0) share = -.02f;
        _notes.SetNewSongPosition(share, Stretch.From, Stretch.To, countsAloud: share > 0);
        if (share <= 0) _notes.RestartPlayNotePrehear(Phase == RunPhase.Listening);
    }

    /// <summary>Returns to the start of the practiced part after its end.</summary>
    private void StayInStretch()
    {
        if (Stretch.IsWhole || Turns || Phase == RunPhase.Over) return;
        var place = _notes.GetPlace().Share;
        var isBehind = place >= Stretch.To || (_notes.IsPastFirstIter() && place < Stretch.From);
        if (!isBehind) return;
        _turn = _notes.StartTask(Behind(() => Jump(Stretch.From)));
        // A part never reaches the last pass, where a whole riff pauses.
        CheckAbsence(LongestStretch);
    }

    private static IEnumerator AtOnce(Action jump)
    {
        jump();
        yield break;
    }
}
