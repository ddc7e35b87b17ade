using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Game
{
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
        var guitar = new ScriptedMicrophone([]);
        Device.Microphone = guitar;
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        headless.Run(2);
        headless.Click("Go");
        headless.Run(1);

        var notes = headless.Stage.Find<NotesController>()!;
        var now = notes.GetPrehearSongTime() - .08;
        guitar.Play(GuitarSound.Record(notes.noteObjects.Where(note => note.noteIndex.seq == 0).GroupBy(note => note.startPosition)
            .Select(chord => (chord.Key / notes.gameSpeed - now, chord.Select(note => note.pitchNumber).ToArray()))));
        using var painter = new Painter(headless);
        painter.PaintMinute("a frame of the game", () => $"{notes.State.Notes.All.ToArray().Count(note => note.timing == NotePlayedTiming.Great)} notes hit");
    }
}
