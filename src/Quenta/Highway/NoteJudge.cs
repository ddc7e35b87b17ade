using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Decides whether a note was played, and how well.</summary>
public sealed class NoteJudge(HighwayState state)
{
    /// <summary>Within this distance from the center of the line, a note is on time.</summary>
    private const float GreatReach = PlayLine.Width / 4;

    /// <summary>Notes further behind the line were skipped by a jump, not missed.</summary>
    private const float MissReach = .5f;

    private const int EventsAhead = 4;
    private const double ChordMemory = 1;
    private const double WrongNotePause = 3;
    private const double WrongNoteLoudness = 1.5;

    /// <summary>A wrong string keeps its pitch for this many windows. A voice in the room glides.</summary>
    private const int WrongNoteHeld = 8;

    private readonly NoteFinder _finder = new(state);
    private readonly StrokeJudge _strokes = new(state);
    private readonly TuningWatch _tuning = new();
    private readonly List<NoteView> _event = [];
    private readonly List<NoteView> _playing = [];

    // The pitches of the chord that was judged last, and the time when each of them was hit.
    private readonly List<int> _chord = [];
    private readonly double[] _chordTimes = new double[128];

    private int _lastPitch = -1;
    private double _lastPitchTime;

    /// <summary>What was last struck in place of the single note that is due; -1 for nothing.</summary>
    private int _wrong = -1;

    public INotesControllerDelegate? Delegate { get; set; }

    private RunSetup Setup => state.Setup;

    /// <summary>Shows misses at once, without an animation.</summary>
    public bool DontAnimateMisses { get; set; }

    /// <summary>Highway units per second at the written tempo.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The position where the player joined in. Earlier notes aren't missed.</summary>
    public float Start { get; set; } = float.NegativeInfinity;

    /// <summary>Called when the player plays a single wrong note while the game waits for another one.</summary>
    public Action<int>? OnWrongNote { get; set; }

    /// <summary>Call it before all notes on the highway change.</summary>
    public void Forget()
    {
        _playing.Clear();
        _strokes.Forget();
        _wrong = -1;
        Start = float.NegativeInfinity;
    }

    /// <summary>Call it before a new run. Keeps the state of the guitar's tuning, and the last chord.</summary>
    public void Reset()
    {
        Forget();
        DontAnimateMisses = false;
        _tuning.ShouldTune = false;
    }

    public void ResolveTuningWarning()
    {
        _tuning.Resolve();
        Delegate?.NotesControllerTuningWarningStateChanged(false);
    }

    /// <summary>The highway itself has played a pitch, which the microphone will pick up, too.</summary>
    public void RememberPitch(int pitch)
    {
        _lastPitch = pitch;
        _lastPitchTime = FrameTime.Now;
    }

    public NotePlayedTiming GetPlayedTimingForNote(NoteView note)
    {
        // If the line waits for the player, no note can be early or late.
        if (!Setup.RunsOn && !state.RunState.isMoving) return NotePlayedTiming.Great;
        var passed = state.Line.Center - note.startPosition;
        return Math.Abs(passed) < GreatReach ? NotePlayedTiming.Great : passed > 0 ? NotePlayedTiming.Late : NotePlayedTiming.Early;
    }

    /// <summary>Judges what the detector has heard in a window.</summary>
    public void Hear(in DetectionOutput heard)
    {
        CheckTuning(heard);
        _strokes.Hear(heard);
        for (var offset = 0; offset < (Setup.RunsOn ? EventsAhead : 1); offset++)
        {
            _finder.FindClosest(_event, withinLine: Setup.IsRiff || state.RunState.isMoving, offset);
            if (_event.Count > 0) JudgeChord(heard);
        }
        if (!Setup.RunsOn && !Setup.HearsSingleNotes && Setup.Instrument.Kind == Instrument.Piano) LookForSlip(heard);
    }

    /// <summary>Judges a touch on an on-screen instrument, which plays at most one note.</summary>
    public void Touch(int pitch)
    {
        for (var offset = 0; offset < (Setup.RunsOn ? EventsAhead : 1); offset++)
        {
            _finder.FindClosest(_event, withinLine: true, offset);
            if (_event.Count == 0) return;
            var chordIsGreat = _event.Exists(static note => note.timing == NotePlayedTiming.Great);
            foreach (var note in _event)
            {
                if (note.state != NoteView.NoteState.Normal || note.noteObject.pitchNumber != pitch) continue;
                var timing = chordIsGreat ? NotePlayedTiming.Great : GetPlayedTimingForNote(note);
                // The last group is too far ahead to be meant, unless it is due.
                if (offset == EventsAhead - 1 && timing != NotePlayedTiming.Great) continue;
                Hit(note, timing, wasLate: false, isFirst: false);
                return;
            }
            if (offset > 0 || _event is not [{ state: NoteView.NoteState.Normal } due] || Setup is not { IsInstantPause: true, Instrument.Kind: Instrument.Piano }) continue;
            ReportWrong(due, pitch);
        }
    }

    /// <summary>Call it once a frame, after the camera has moved. Makes timings final, and marks missed notes.</summary>
    public void Step(bool canMiss)
    {
        for (var i = 0; i < _playing.Count;)
        {
            var note = _playing[i];
            if (!note.BecomesFinal(state.Line.Center))
            {
                i++;
                continue;
            }
            _playing.RemoveAt(i);
            RememberPitch(note.noteObject.pitchNumber);
            Delegate?.NotesControllerNoteGotPlayed(note.noteObject, note.timing, isRealHit: true);
        }
        if (canMiss) MarkMisses();
    }

    private void MarkMisses()
    {
        var from = Math.Max(Start, state.Line.Position - MissReach);
        foreach (var note in state.Notes.InSight)
        {
            if (note.startPosition >= state.Line.Position) return;
            if (note.startPosition < from || note.state != NoteView.NoteState.Normal || !note.noteObject.isPlayable) continue;
            note.DidMiss(animate: !DontAnimateMisses && !state.HidesNotes);
            if (!DontAnimateMisses && state.HidesNotes) state.HiddenMissAt = FrameTime.Now;
            Delegate?.NotesControllerNoteGotMissed(note.noteObject);
        }
    }

    private void JudgeChord(in DetectionOutput heard)
    {
        RememberChord();
        var playing = 0;
        var chordIsGreat = false;
        foreach (var note in _event)
        {
            if (note.state != NoteView.NoteState.Playing) continue;
            playing++;
            chordIsGreat |= note.timing == NotePlayedTiming.Great;
        }

        // If most notes of a chord were struck, the others only need to ring.
        var ringingCounts = playing >= Math.Max(3, _event.Count - 2);
        foreach (var note in _event)
        {
            // Nothing can improve it.
            if (note.state == NoteView.NoteState.Miss || note.timing == NotePlayedTiming.Great) continue;
            var pitch = note.noteObject.pitchNumber;
            var timing = chordIsGreat ? NotePlayedTiming.Great : GetPlayedTimingForNote(note);
            var isStruck = _strokes.IsStruck(heard, note, _event);
            var isHeard = isStruck || (ringingCounts && (IsSet(heard.noteRingings, pitch) || WasJustJudged(pitch)));
            if (!isHeard && _event.Count == 1 && Setup is { HearsSingleNotes: true, IsInstantPause: true })
                LookForWrongNote(note, heard);
            var hits = note.state switch
            {
                NoteView.NoteState.Normal => isHeard,
                NoteView.NoteState.Playing => note.timing != NotePlayedTiming.Great && timing == NotePlayedTiming.Great && (isHeard || chordIsGreat),
                _ => false,
            };
            if (!hits) continue;
            if (pitch is >= 0 and < 128) _chordTimes[pitch] = FrameTime.Now;
            if (note.state == NoteView.NoteState.Normal) playing++;
            Hit(note, timing, state.RunState.isLateWithInstantPauseMode, IsFirst(note));
        }
    }

    private void Hit(NoteView note, NotePlayedTiming timing, bool wasLate, bool isFirst)
    {
        _wrong = -1;
        if (note.timing == NotePlayedTiming.None) _playing.Add(note);
        // An early hit may still become great, so show it only when that is no longer possible.
        var early = timing == NotePlayedTiming.Great ? 0 : Math.Max(0, (note.startPosition - state.Line.Position - GreatReach) / Speed);
        note.StartedPlaying(timing, FrameTime.Now + early, wasLate, isFirst, firstCounts: Setup.Instrument.IsOnScreen);
    }

    /// <summary>Forgets the judged pitches, unless this is the last chord again, or its beginning.</summary>
    private void RememberChord()
    {
        var isSame = _event.Count <= _chord.Count;
        for (var i = 0; isSame && i < _event.Count; i++) isSame = _chord[i] == _event[i].noteObject.pitchNumber;
        if (isSame) return;
        _chord.Clear();
        foreach (var note in _event) _chord.Add(note.noteObject.pitchNumber);
        Array.Fill(_chordTimes, double.NegativeInfinity);
    }

    private bool WasJustJudged(int pitch) => pitch is >= 0 and < 128 && _chordTimes[pitch] > FrameTime.Now - ChordMemory;

    private void LookForWrongNote(NoteView note, in DetectionOutput heard)
    {
        _wrong = _strokes.FindWrongNote(heard, note) ?? _wrong;
        if (_wrong < 0 || (_wrong == _lastPitch && FrameTime.Now - _lastPitchTime < WrongNotePause)) return;
        var i = _wrong - DetectionOutput.LowestPitch;
        if (heard.noteMaxes[i] <= WrongNoteLoudness * heard.thresholds[i] || heard.noteRingingsCount[i] < WrongNoteHeld || heard.steadyWindows < WrongNoteHeld) return;
        ReportWrong(note, _wrong);
    }

    private void ReportWrong(NoteView due, int pitch)
    {
        var isFirst = IsFirst(due);
        due.DidPlayWrongNote(isFirst);
        if (!isFirst) Delegate?.NotesControllerNoteGotPlayedWrong(due.noteObject);
        OnWrongNote?.Invoke(pitch);
    }

    /// <summary>Reports a wrong key while the highway waits. It isn't sure enough to count against the player.</summary>
    private void LookForSlip(in DetectionOutput heard)
    {
        NoteView? last = null;
        foreach (var note in _event)
        {
            // All notes of a hand have the same answer.
            if (note.state != NoteView.NoteState.Normal || last?.IsInHandOf(note) == true) continue;
            last = note;
            if (_strokes.FindSlip(heard, note) is { } key) OnWrongNote?.Invoke(key);
        }
    }

    private void CheckTuning(in DetectionOutput heard)
    {
        // On a piano, it was the neighboring key.
        if (Setup.Instrument.Kind != Instrument.Guitar) return;
        _finder.FindClosest(_event, withinLine: true);
        bool struck = false, neighbor = false;
        foreach (var note in _event)
        {
            if (note.state != NoteView.NoteState.Normal) continue;
            var pitch = note.noteObject.pitchNumber;
            if (IsSet(heard.noteStrikes, pitch)) struck = true;
            else neighbor |= IsSet(heard.noteStrikes, pitch - 1) || IsSet(heard.noteStrikes, pitch + 1);
        }
        if (_tuning.Hear(struck, neighbor)) Delegate?.NotesControllerTuningWarningStateChanged(_tuning.ShouldTune);
    }

    private bool IsFirst(NoteView note) => state.Notes.InSight.Length > 0 && state.Notes.InSight[0].StartsWith(note);

    private static bool IsSet(bool[] flags, int pitch) =>
        pitch is >= DetectionOutput.LowestPitch and < DetectionOutput.LowestPitch + DetectionOutput.NoteCount && flags[pitch - DetectionOutput.LowestPitch];
}
