/*
 * Checks when a short piece is heard, by recording the clips that would have been played. The
 * constructor puts the player on a silent stage, catalogues a melody and a drum piece, and loads
 * their samples. Each test then starts the melody, runs the stage for a fixed time and compares
 * what was recorded.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Tests.Content;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class PreviewTests : IDisposable
{
    private readonly Sounding _sounding = new();
    private readonly AnnotationAudioPlayer _player;

    public PreviewTests()
    {
        _player = _sounding.Stage.Stage.Scenes.Add(new AnnotationAudioPlayer());
        var drums = Of(Bar(At(0, Note(0, 0)), At(960, Note(0, 0))));
        // The helper makes string notes, so both hits would have pitch 64; 38 matches the drum
        // sample loaded below.
        foreach (var note in drums.Rehearsals[0].Measures[0].Voices[0].PlayEvents.SelectMany(hit => hit.Notes)) note.Pitch.PitchNumber = 38;
        Items.Catalogue([new() { Id = "song.1.annotation.0", Inline = Small() }, new() { Id = "song.1.annotation.2", Inline = drums }]);
        // A piece waits for the samples of its first notes.
        (int String, int Fret)[] notes = [(2, 0), (2, 2), (1, 1), (0, 0)];
        Sounding.Load([Samples.DrumOf(38), Samples.PalmMute, .. notes.Select(note => Samples.NoteOf(new NoteObject { stringNumber = note.String, fretNumber = note.Fret }, Instrument.Guitar, isMelody: true)!)]);
    }

    public void Dispose() => _sounding.Dispose();

    [Fact]
    public void Repeats_the_melody_with_its_drums()
    {
        var loops = 0;
        _player.onLoop = () => loops++;
        // Two bars of 4/4 at 120 last 4 seconds, so 4.8 seconds hold one full pass and .8 of the
        // next.
        _player.PlayAnnotation(Piece(hasDrums: true), loop: true, fillDrums: true);
        _sounding.Stage.Run(4.8);

        // The chord at 2 seconds has pitches 60 and 64 and is filtered out, which leaves the two
        // single notes of each pass.
        Assert.Equal([(55, 0), (57, .5), (55, 4), (57, 4.5)], _sounding.Notes("guitar-melody").Where(note => note.Pitch < 60).Select(note => (note.Pitch, Math.Round(note.Time, 1))));
        // One bar of drums fills both bars of the melody.
        Assert.Equal([0, 1, 2, 3, 4], _sounding.Times("AcousticSnare").Select(time => Math.Round(time)));
        Assert.Equal(1, loops);
        Assert.Equal(.8, _player.GetSongTime(), .1);
    }

    [Fact]
    public void Stops_at_once_when_another_piece_starts_or_on_request()
    {
        _player.PlayAnnotation(Piece(), loop: false);
        _player.PlayAnnotation(Piece(), loop: false);
        _sounding.Stage.Run(.2);
        Assert.Single(_sounding.Notes("guitar-melody"));

        // The second note is due at .5 seconds; changing the index at .2 ends playback before it.
        _player.currentPlayIndex++;
        _sounding.Stage.Run(1);
        Assert.Single(_sounding.Notes("guitar-melody"));
        Assert.False(_player.isPlayingMidiPrehear);
    }

    [Fact]
    public void Plays_faster_on_the_fast_course()
    {
        _player.Setup = new RunSetup { TargetTempo = 150 };
        _player.PlayAnnotation(Piece(), loop: false);
        _sounding.Stage.Run(.6);
        // At the written 120 the second note would come after .5 seconds.
        Assert.Equal(.33, _sounding.Notes("guitar-melody")[1].Time, .02);
    }

    private static Annotation Piece(bool hasDrums = false) => new() { Id = "song.1.annotation.0", Inline = Small(), HasDrumTrack = hasDrums };
}
