/*
 * Takes the game's place as the delegate of a NoteJudge in tests. Reports whose content or order
 * matters go into lists, the others only raise a counter, and both questions are answered with no.
 */
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Tests.Highway;

/// <summary>Records what the highway reports to the game.</summary>
internal sealed class GameLog : INotesControllerDelegate
{
    public List<NotePlayedTiming> Timings { get; } = [];

    public List<int> Missed { get; } = [];

    public List<bool> Warnings { get; } = [];

    public int PlayedWrong { get; private set; }

    public int Loops { get; private set; }

    public int PrehearsFinished { get; private set; }

    /// <summary>
    /// Keeps the timing alone, so a test can't tell from here which note was hit.
    /// </summary>
    public void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit) => Timings.Add(timing);

    public void NotesControllerNoteGotPlayedWrong(NoteObject noteObject) => PlayedWrong++;

    /// <summary>
    /// Pitches are kept instead of notes, so that tests can compare plain numbers.
    /// </summary>
    public void NotesControllerNoteGotMissed(NoteObject noteObject) => Missed.Add(noteObject.pitchNumber);

    public void NotesControllerDidLoop() => Loops++;

    public void NotesControllerTuningWarningStateChanged(bool shouldTune) => Warnings.Add(shouldTune);

    public bool ForceActivePlayline() => false;

    public bool ShouldShowStringFretHelp() => false;

    public void PrehearFinishwd() => PrehearsFinished++;

    public void OnVGNotePlayed()
    {
    }
}
