using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>Implemented by the game. It is told of every judgment, and asked for what only the game knows.</summary>
public interface INotesControllerDelegate
{
    /// <summary>A note was hit, and its timing is final. <paramref name="isRealHit"/> is true unless the game itself makes this call.</summary>
    void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit);

    /// <summary>The highway waits for a note, and the player has struck another one. Called as long as that rings, but never for the first note.</summary>
    void NotesControllerNoteGotPlayedWrong(NoteObject noteObject);

    void NotesControllerNoteGotMissed(NoteObject noteObject);

    /// <summary>The play line has crossed the first beat of a pass.</summary>
    void NotesControllerDidLoop();

    /// <summary>The guitar sounds a semitone out of tune, or no longer does.</summary>
    void NotesControllerTuningWarningStateChanged(bool shouldTune);

    /// <summary>Called every frame: whether to show the ball even if nothing moves.</summary>
    bool ForceActivePlayline();

    /// <summary>Called every frame: whether the player may need to be told string and fret.</summary>
    bool ShouldShowStringFretHelp();

    /// <summary>The highway has played all notes of a pass.</summary>
    void PrehearFinishwd();

    /// <summary>The player has played a note on the on-screen instrument.</summary>
    void OnVGNotePlayed();
}
