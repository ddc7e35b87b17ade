/*
 * Checks that a drill takes its chord names and visible range from the piece it belongs to. Each
 * test puts a whole piece into the catalogue, gives the drill that piece's id with ".drill.0"
 * added, and lays the drill out in a NotesController to compare the result.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Tests.Content;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class DrillTests : IDisposable
{
    private readonly Sounding _sounding = new();

    public void Dispose() => _sounding.Dispose();

    [Fact]
    public void A_chord_has_the_same_name_as_in_the_whole_piece()
    {
        const string id = "song.1.annotation.0";
        // A scale of F major, and a drill with its fourth note.
        var whole = Of(Bar([.. ((int[])[1, 3, 5, 6, 8, 10, 12]).Select((fret, i) => At(i * Quarter, Note(0, fret)))]));
        var chord = At(0, Note(0, 6));
        // Fret 6 on the first string is A# or Bb. The drill alone says A#, but the scale of the
        // whole piece calls for Bb.
        chord.Harmony = new Harmony { Chord = "A#" };
        var drill = Of(Bar(chord));
        drill.Id = id + ".drill.0";
        Items.Catalogue([new() { Id = id, Inline = whole }]);
        var notes = _sounding.Stage.Stage.Scenes.Add(new NotesController());
        notes.LayoutGuitar(drill, new RunSetup());
        Assert.Equal("Bb", notes.State.Chords.All[0].text);
    }

    /// <summary>The piece uses frets three to nine, its drill only the third.</summary>
    [Theory]
    [InlineData(Instrument.Guitar)]
    [InlineData(Instrument.Piano)]
    public void Keys_and_frets_stay_where_they_are_in_the_whole_piece(Instrument instrument)
    {
        const string id = "song.1.annotation.0";
        var notes = _sounding.Stage.Stage.Scenes.Add(new NotesController());
        var whole = Of(Bar(At(0, Note(0, 9)), At(Quarter, Note(1, 3))));
        whole.Id = id;
        var drill = Of(Bar(At(0, Note(1, 3))));
        drill.Id = id + ".drill.0";
        Items.Catalogue([new() { Id = id, Inline = whole }]);
        Assert.Equal(InSight(whole), InSight(drill));
        // An exercise belongs to no piece.
        Assert.NotEqual(InSight(whole), InSight(drill, isExercise: true));

        // Lays out the sheet in the one shared controller and returns the keys of a piano or the
        // hand position of a guitar. Both come back as object, so one assertion compares them by
        // value.
        object InSight(MusicSheet sheet, bool isExercise = false)
        {
            // With IsExercise the id is the same but the piece isn't consulted, so only the third
            // fret shapes the view.
            notes.LayoutGuitar(sheet, new RunSetup { Instrument = new PlayerInstrument(instrument, IsOnScreen: true), Mode = PlayMode.Drill, IsExercise = isExercise });
            return notes.Find<Keyboard>() is { } keys ? keys.Keys : notes.Find<ScreenNeck>()!.Hand;
        }
    }
}
