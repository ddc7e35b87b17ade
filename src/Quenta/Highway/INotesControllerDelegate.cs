using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>Whoever runs the game: told of every judgement, and asked what only the game knows.</summary>
public interface INotesControllerDelegate
{
    /// <summary>A note was hit, and its timing is final; <paramref name="isRealHit"/> is true unless the game calls this itself.</summary>
    void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit);

    /// <summary>Comes before <see cref="NotesControllerNoteGotPlayed"/> when the note had been missed, or played wrong, first.</summary>
    void NotesControllerNoteGotPlayedWrong(NoteObject noteObject);

    void NotesControllerNoteGotMissed(NoteObject noteObject);

    /// <summary>The play line has passed the first beat of a pass.</summary>
    void NotesControllerDidLoop();

    /// <summary>Notes are heard a semitone off, or no longer.</summary>
    void NotesControllerTuningWarningStateChanged(bool shouldTune);

    /// <summary>Asked every frame: the ball shows although nothing moves.</summary>
    bool ForceActivePlayline();

    /// <summary>Asked every frame: the player may need to be told the string and the fret.</summary>
    bool ShouldShowStringFretHelp();

    /// <summary>The highway has played all notes of a pass.</summary>
    void PrehearFinishwd();

    /// <summary>The on-screen instrument was touched.</summary>
    void OnVGNotePlayed();
}
