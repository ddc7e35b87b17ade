/*
 * Measures the frames of the real game scene while a song is practiced. Each public method only
 * chooses a song and an instrument; Practice stores the settings, catalogue and annotation, loads
 * the scene, starts the song and paints a minute of it. The microphone plays a recording made from
 * the song's own notes, and an instrument on the screen is also touched.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Game;

namespace Quenta.Benchmarks.Figures;

public static class Game
{
    /// <summary>A little more than the line moves in a frame, so that every note is touched.</summary>
    private const float Step = .06f;

    /// <summary>The whole screen while a fingerstyle song is practiced for a minute.</summary>
    public static void SongBeingPracticed() => Practice("song.1.annotation.0", new PlayerInstrument());

    /// <summary>A piece for both hands, with chords.</summary>
    public static void PianoBeingPracticed() => Practice("song.2123.annotation.0", new PlayerInstrument(Instrument.Piano));

    public static void ScreenPianoBeingPracticed() => Practice("song.2224.annotation.0", new PlayerInstrument(Instrument.Piano, IsOnScreen: true));

    public static void ScreenGuitarBeingPracticed() => Practice("song.86.annotation.0", new PlayerInstrument(IsOnScreen: true));

    private static void Practice(string song, PlayerInstrument instrument)
    {
        using var headless = new Headless();
        VadPlayerPrefs.AddDetectionTime(200);
        VadPlayerPrefs.SetInstrument(instrument);
        APIClientSingleton.Instance.SetData(Catalogue.Read());
        Scenes.Register(nameof(VadScene.Game), () => new GameController());
        GameInfo.SetSelectedAnnotation(APIClientSingleton.Instance.GetAnnotationById(song), PlayMode.Practice, PlayType.Normal, SongType.Melody, onlyDrills: false, drillId: null, learnObj: null);
        // Silent at first, because the times of the chords are known only once the scene runs; the
        // same object gets its recording below.
        var guitar = new ScriptedMicrophone([]);
        Device.Microphone = guitar;
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        headless.Run(2);
        headless.Click("Go");
        headless.Run(1);

        var notes = headless.Stage.Find<NotesController>()!;
        // Taking .08 off makes each chord sound 80 ms later than its place in the song.
        var now = notes.GetPrehearSongTime() - .08;
        // Notes with the same start form one chord. Its position divided by the speed is its time
        // in the song, and subtracting now gives the delay from here: position 10 at speed 2.5 is
        // 4 s, so with now at 1 it sounds after 3 s.
        guitar.Play(GuitarSound.Record(notes.noteObjects.Where(note => note.noteIndex.seq == 0).GroupBy(note => note.startPosition)
            .Select(chord => (chord.Key / notes.gameSpeed - now, chord.Select(note => note.pitchNumber).ToArray()))));
        var fingers = new ScreenFingers();
        using var painter = new Painter(headless);
        painter.PaintMinute("a frame of the game", () => $"{Hits()} notes hit", instrument.IsOnScreen ? Touch : null);
        // Without a hit the figures would describe an idle game, so the run fails instead.
        if (Hits() == 0) throw new InvalidOperationException("The player hasn't hit any note");

        int Hits() => notes.State.Notes.All.ToArray().Count(note => note.timing == NotePlayedTiming.Great);

        // Plays the notes that have just reached the line.
        void Touch()
        {
            // Fingers of the previous frame go up before new ones go down. With the line at 5.00,
            // notes that start after 4.94 and up to 5.00 are pressed.
            fingers.Lift(headless.Stage);
            foreach (var note in notes.State.Notes.InSight)
                if (note.state == NoteView.NoteState.Normal && notes.State.Line.VisibleCenter - note.startPosition is >= 0 and < Step)
                    fingers.Press(headless.Stage, [note.noteObject]);
        }
    }
}
