/*
 * Checks the exercises that TrainingSheet.Make derives from an ordinary score. Each test builds a
 * small score, passes it on with the wanted kind of training, and compares the notes and their
 * order in the measures that come back.
 */
using Quenta.Content;
using Quenta.Highway;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class TrainingSheetTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Theory]
    [InlineData(2, 0, "0", 80)]
    [InlineData(4, 5, "0 480 960", 80)]
    [InlineData(6, 27, "0 480 960 1200", 80)]
    public void Strums_every_chord_in_a_measure(int level, int pattern, string offsets, int tempo)
    {
        var sheet = TrainingSheet.Make(Chords("x"), new SheetOptions { Training = TrainingPlay.Chords, TrainingLevel = level, Pattern = pattern });
        var measures = sheet.Rehearsals[0].Measures;
        // The score has one bar with two chords; each chord gets a measure of its own.
        Assert.Equal(2, measures.Count);
        Assert.All(measures, measure =>
        {
            var events = measure.Voices[0].PlayEvents;
            Assert.Equal(tempo, measure.Tempo);
            Assert.Equal(offsets, string.Join(' ', events.Select(stroke => stroke.Offset)));
            Assert.All(events, stroke => Assert.Equal(3, stroke.Notes.Count));
            Assert.Equal(StrokeDirection.Down, events[0].Notes[0].Technical.StrokeDirection);
            // Only the first stroke carries the chord's name: for four strokes the expected list
            // is true, false, false, false.
            Assert.Equal([true, .. events.Skip(1).Select(_ => false)], events.Select(stroke => stroke.Harmony is not null));
        });
        // The fourth stroke, at 1200, is halfway through the third beat and goes up.
        if (level == 6) Assert.Equal(StrokeDirection.Up, measures[0].Voices[0].PlayEvents[3].Notes[2].Technical.StrokeDirection);
    }

    [Fact]
    public void Plays_broken_chords_note_by_note()
    {
        var sheet = TrainingSheet.Make(Chords("song.bc-1"), new SheetOptions { Training = TrainingPlay.Chords, TrainingLevel = 1 });
        var measure = sheet.Rehearsals[0].Measures[0];
        Assert.Equal(85, measure.Tempo);
        // These are the open strings 3, 2 and 1, one per stroke from low to high.
        Assert.Equal([50, 55, 59], measure.Voices[0].PlayEvents.Select(stroke => Assert.Single(stroke.Notes).Pitch.PitchNumber));
    }

    [Fact]
    public void Ends_a_scale_on_its_first_note()
    {
        // Seven notes from 64 to 70; with the first one repeated they are eight, which fill two
        // measures of four.
        var scale = Of(Bar([.. Enumerable.Range(0, 7).Select(i => At(i * 120, Note(0, i)))]));
        var sheet = TrainingSheet.Make(scale, new SheetOptions { Training = TrainingPlay.Scales });
        Assert.Equal(["64 65 66 67", "68 69 70 64"], sheet.Rehearsals[0].Measures.Select(measure =>
            string.Join(' ', measure.Voices[0].PlayEvents.Select(playEvent => playEvent.Notes[0].Pitch.PitchNumber))));
    }

    /// <summary>
    /// Both chords are the same three open strings, half a bar apart, at tempo 120; the tempos that
    /// the tests expect come from the exercise.
    /// </summary>
    private static MusicSheet Chords(string id)
    {
        var sheet = Of(Bar(Chord(0), Chord(960)));
        sheet.Id = id;
        return sheet;

        static PlayEvent Chord(int offset)
        {
            var chord = At(offset, Note(3, 0), Note(2, 0), Note(1, 0));
            chord.Harmony = new Harmony { Chord = "G" };
            return chord;
        }
    }
}
