/*
 * Plays a catalogue piece without a player, from sound to score. The constructor lays out the
 * notes, records the strokes still to come and gives that recording to the scripted microphone. On
 * each step the ears listen first and pass what they detect to the notes controller, and then the
 * line moves on. The controller reports hits and misses back through the delegate methods, which
 * change the charge.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>A piece from the catalogue, played by a guitar made of sine waves through the real detector; every seventh stroke is missing.</summary>
internal sealed class PlayedTune : View, INotesControllerDelegate
{
    /// <summary>
    /// Turns seconds into distance for the game speed, the start, the stroke times and the
    /// movement, so all of them stay in step.
    /// </summary>
    private const float UnitsPerSecond = 2.5f;

    private readonly NotesController _notes;
    private readonly AudioController _ears = new();
    private readonly float _start;

    /// <param name="id">The piece.</param>
    /// <param name="from">The seconds that have already been played, without a mistake.</param>
    public PlayedTune(string id, float from = 0)
    {
        Anchor = Anchor.Fill;
        _notes = Add(new NotesController { Delegate = this });
        _notes.UpdateGameSpeed(UnitsPerSecond);
        using var file = Device.Assets.Open("SongsList/" + CatalogueFile.Annotations);
        // The id must exist in the catalogue, because a missing piece ends in a null reference
        // here.
        _notes.LayoutGuitar(CatalogueFile.Read<AnnotationList>(file).Values.Find(piece => piece.Id == id)!.Inline, new RunSetup { HasMetronome = true });
        _notes.State.Charge = .6f;

        // The first note reaches the line after half a second.
        var first = _notes.GetFirstActiveNoteXPos() + UnitsPerSecond * from;
        // Moves the start back by half a second and the detection delay. The recording strikes the
        // first note at .5 seconds, so the line arrives later by just that delay.
        _start = first - UnitsPerSecond * (.5f + _notes.Setup.DetectionDelay) - _notes.State.Line.Offset - PlayLine.Width / 2;
        foreach (var note in _notes.State.Notes.All)
            if (note.startPosition < first) note.StartedPlaying(NotePlayedTiming.Great, showsAt: 0, wasLate: false, isFirstNote: false);
        // Notes with the same start form one stroke. Indexes 6, 13 and so on are left out and
        // never sound. A stroke 5 units after the first is recorded at .5 + 5 / 2.5 = 2.5 seconds.
        var strokes = _notes.noteObjects.Where(note => note.startPosition >= first).GroupBy(note => note.startPosition).Where((_, i) => i % 7 != 6)
            .Select(chord => (.5 + (chord.Key - first) / UnitsPerSecond, chord.Select(note => note.pitchNumber).ToArray()));
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record(strokes));
        _ears.handleDetection = _notes.HandleDetectionOutput;
    }

    public NotesController Notes => _notes;

    protected override void OnStart() => _ears.StartMicrophone(forced: true);

    protected override void OnStep()
    {
        _ears.StepMicrophone();
        // Calculated from the clock rather than added up per frame, so slow frames can't make the
        // line drift from the sound.
        _notes.MovedToOffset(_start + (float)FrameTime.Now * UnitsPerSecond);
    }

    public void NotesControllerNoteGotPlayed(NoteObject noteObject, NotePlayedTiming timing, bool isRealHit) =>
        _notes.State.Charge = Math.Min(1, _notes.State.Charge + .02f);

    public void NotesControllerNoteGotPlayedWrong(NoteObject noteObject)
    {
    }

    /// <summary>
    /// One miss takes as much charge as two and a half hits add.
    /// </summary>
    public void NotesControllerNoteGotMissed(NoteObject noteObject) => _notes.State.Charge -= .05f;

    public void NotesControllerDidLoop()
    {
    }

    public void NotesControllerTuningWarningStateChanged(bool shouldTune)
    {
    }

    public bool ForceActivePlayline() => true;

    public bool ShouldShowStringFretHelp() => false;

    public void PrehearFinishwd()
    {
    }

    public void OnVGNotePlayed()
    {
    }
}
