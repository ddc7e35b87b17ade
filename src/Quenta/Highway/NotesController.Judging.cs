using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

// Whether and by whom notes are judged now.
public sealed partial class NotesController
{
    /// <summary>Lowest pitch of a guitar, from which the instruments on the screen count their notes.</summary>
    private const int LowestPitch = 40;

    private bool _judgesNotes = true;

    /// <summary>The listening half of a riff: the highway plays, and the player's guitar doesn't count.</summary>
    private bool IsListeningToRiff => Setup.IsRiff && !Prehear.cancelOtherTrack && !Setup.Instrument.IsOnScreen;

    /// <summary>Nothing can be hit while a riff stands still.</summary>
    private bool IsRiffHeld => Setup.IsRiff && (Prehear.pausePrehear || Prehear.IsHeld);

    /// <summary>Judges what the detector heard; it is given this by the game.</summary>
    public void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        if (!IsActive || !_judgesNotes || Setup.Instrument.IsOnScreen || IsRiffHeld || IsListeningToRiff) return;
        if (RunState.isShowingPrehear) return;
        if (Setup is { Instrument.Kind: Instrument.Piano, IsInstantPause: false, Rules.HasFullTempo: true } && Prehear.cancelOtherTrack) ShowHeardNote(detectionOutput);
        if (detectionOutput.noteStrikes.AsSpan().Contains(true)) State.StruckAt = VadGameTime.TimeWithoutPause();
        _judge.Hear(detectionOutput);
    }

    /// <summary>First pieces show on the staff what is heard, whether it is right or not.</summary>
    private void ShowHeardNote(in DetectionOutput heard)
    {
        const int leastRinging = 5;
        var note = (int)Math.Round(heard.fundamentalNote);
        if (note < 1 || note >= DetectionOutput.NoteCount || heard.noteMaxes[note] <= 2 * heard.thresholds[note] || heard.noteRingingsCount[note] < leastRinging) return;
        Area.ShowPlayed(note + DetectionOutput.LowestPitch);
    }

    /// <summary>Judges a note of the instrument on the screen, counted from a guitar's lowest.</summary>
    public void HandleVirtualGuitar(int noteNumber)
    {
        if (!IsActive) return;
        State.StruckAt = VadGameTime.TimeWithoutPause();
        Delegate?.OnVGNotePlayed();
        if (_judgesNotes && !IsRiffHeld) _judge.Touch(noteNumber + LowestPitch);
    }

    /// <summary>Switches judging on or off.</summary>
    public void SetActiveHits(bool active)
    {
        _judgesNotes = active;
        if (active) State.PlayLineAlpha = Setup.IsInstantPause ? 0 : 1;
    }

    public bool HasActiveHits() => _judgesNotes;

    /// <summary>Until the next layout, misses are marked at once.</summary>
    public void SetNoAnimatedMisses() => _judge.DontAnimateMisses = true;

    /// <summary>The guitar was tuned.</summary>
    public void ResolveTuningWarning() => _judge.ResolveTuningWarning();

    /// <summary>The highway itself sounds a note: its head shows it, and the microphone will hear it too.</summary>
    private void FlashNote(NoteObject sounding)
    {
        if (Setup.IsByEar || Setup.Instrument.IsVirtualGuitar) return;
        foreach (var note in State.Notes.InSight)
        {
            if (note.noteObject.noteIndex.id != sounding.noteIndex.id || note.HasFlashed) continue;
            note.Flash(FrameTime.Now + Setup.OutputDelay);
            _judge.RememberPitch(sounding.pitchNumber);
            if (Setup.Instrument.IsOnScreen && note.state == NoteView.NoteState.Normal) Delegate?.NotesControllerNoteGotMissed(note.noteObject);
            return;
        }
    }
}
