using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

// Decides whether notes are judged, and passes on what was heard.
public sealed partial class NotesController
{
    /// <summary>The lowest pitch of a guitar. On-screen instruments count their notes from here.</summary>
    private const int LowestPitch = 40;

    private bool _judgesNotes = true;

    /// <summary>The highway plays the riff, and the player only listens.</summary>
    private bool IsListeningToRiff => Setup.IsRiff && !Prehear.cancelOtherTrack && !Setup.Instrument.IsOnScreen;

    /// <summary>The riff is on hold, so nothing can be hit.</summary>
    private bool IsRiffHeld => Setup.IsRiff && (Prehear.pausePrehear || Prehear.IsHeld);

    /// <summary>Judges what the detector has heard. The game calls it.</summary>
    public void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        if (!IsActive || !_judgesNotes || Setup.Instrument.IsOnScreen || IsRiffHeld || IsListeningToRiff) return;
        if (RunState.isShowingPrehear) return;
        if (Setup is { Instrument.Kind: Instrument.Piano, IsInstantPause: false, Rules.HasFullTempo: true } && Prehear.cancelOtherTrack) ShowHeardNote(detectionOutput);
        if (detectionOutput.noteStrikes.AsSpan().Contains(true)) State.StruckAt = VadGameTime.TimeWithoutPause();
        _judge.Hear(detectionOutput);
    }

    /// <summary>In the first pieces, the staff shows every note that is heard, right or wrong.</summary>
    private void ShowHeardNote(in DetectionOutput heard)
    {
        const int leastRinging = 5;
        var note = (int)Math.Round(heard.fundamentalNote);
        if (note < 1 || note >= DetectionOutput.NoteCount || heard.noteMaxes[note] <= 2 * heard.thresholds[note] || heard.noteRingingsCount[note] < leastRinging) return;
        Area.ShowPlayed(note + DetectionOutput.LowestPitch);
    }

    /// <summary>Judges a note of the on-screen instrument, counted from the lowest note of a guitar.</summary>
    public void HandleVirtualGuitar(int noteNumber)
    {
        if (!IsActive) return;
        State.StruckAt = VadGameTime.TimeWithoutPause();
        Delegate?.OnVGNotePlayed();
        if (_judgesNotes && !IsRiffHeld) _judge.Touch(noteNumber + LowestPitch);
    }

    public void SetActiveHits(bool active)
    {
        _judgesNotes = active;
        if (active) State.PlayLineAlpha = Setup.IsInstantPause ? 0 : 1;
    }

    public bool HasActiveHits() => _judgesNotes;

    /// <summary>Marks misses without an animation until the next layout.</summary>
    public void SetNoAnimatedMisses() => _judge.DontAnimateMisses = true;

    /// <summary>The player has tuned the guitar.</summary>
    public void ResolveTuningWarning() => _judge.ResolveTuningWarning();

    /// <summary>The highway plays a note. Highlights its head, and remembers the pitch, because the microphone will hear it, too.</summary>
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
