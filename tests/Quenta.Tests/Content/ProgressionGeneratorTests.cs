/*
 * Pins what ProgressionGenerator makes of an exercise id and a level: notes, fingering, tempo,
 * offsets and chord names. The id carries the kind of exercise, the mode and the degrees,
 * separated by commas, and the level is passed beside it. Play flattens the first section of the
 * result into a string, which the tests compare with the expected music. Chords and arpeggios have
 * separate entry points but are read in the same way.
 */
using Quenta.Content;

namespace Quenta.Tests.Content;

public class ProgressionGeneratorTests
{
    // Pitch/string/fret/finger of each note. "+" joins the notes of a chord, a space separates events, and "|" separates measures.
    [Theory]
    [InlineData("progression_all_power,M,+I,IV,V", 5, 79,
        "64/4/19/1+71/3/21/3+76/2/21/4 57/4/12/1+64/3/14/3+69/2/14/4 | 59/4/14/1+66/3/16/3+71/2/16/4")]
    [InlineData("progression_diat_root4,M,-IV,-V,I,-V", 3, 56, "45/5/5/1 47/5/7/1 | 52/4/7/1 47/5/7/1")]
    [InlineData("progression_sevenths,M,V7,ii7,IVmaj7,vi,I", 9, 156,
        "59/4/14/1+66/3/16/3+69/2/14/1+75/1/16/4 54/5/14/1+61/4/16/3+64/3/14/1+69/2/14/1 | " +
        "57/4/12/1+64/3/14/3+68/2/13/2+73/1/14/4 61/4/16/1+68/3/18/3+73/2/18/4+76/1/17/2")]
    public void Each_chord_takes_half_a_bar(string name, int level, int tempo, string music)
    {
        var exercise = ProgressionGenerator.makeChordProgressionAnnotationFromId($"song.{name}.annotation.0", level);
        Assert.Equal(music, Play(exercise));
        Assert.All(exercise.Inline.Rehearsals[0].Measures, measure => Assert.Equal(tempo, measure.Tempo));
        // A chord fills half a bar, so the second one starts at 960 of 1920.
        Assert.Equal([0, 960], exercise.Inline.Rehearsals[0].Measures[0].Voices[0].PlayEvents.Select(playEvent => playEvent.Offset));
    }

    [Theory]
    [InlineData("progression_arp_5,M,V", 6, 90, "59/4/14/2 63/3/13/1 66/3/16/4 63/3/13/1", "0 480 960 1440")]
    [InlineData("progression_arp_5,M,V", 5, 67, "59/4/14/2 63/3/13/1 66/3/16/4", "0 480 960")]
    [InlineData("progression_arp_1,M,I", 2, 54, "52/5/12/2 56/4/11/1 | 59/4/14/4", "0 960 0")]
    [InlineData("progression_arp_9,m,i7", 10, 75, "52/5/12/1 55/5/15/4 59/4/14/3 62/3/12/1", "0 120 240 360")]
    public void Arpeggios_play_chords_note_by_note(string name, int level, int tempo, string music, string offsets)
    {
        var exercise = ProgressionGenerator.makeArpeggioProgressionAnnotationFromId($"song.{name}.annotation.0", level);
        var measures = exercise.Inline.Rehearsals[0].Measures;
        Assert.Equal(music, Play(exercise));
        // Offsets count from the start of their own measure, which is why "0 960 0" falls back to
        // 0 at the second bar. At level 6 the chord on V gets a fourth note that level 5 lacks, at
        // 1440.
        Assert.Equal(offsets, string.Join(' ', measures.SelectMany(measure => measure.Voices[0].PlayEvents).Select(playEvent => playEvent.Offset)));
        Assert.Equal((tempo, name.Contains(",m,")), (measures[0].Tempo, exercise.isMinorKey));
    }

    [Fact]
    public void Chords_are_named_after_their_lowest_note()
    {
        // The key is E, so V7 has B, pitch 59, as its lowest note and is named B7.
        var exercise = ProgressionGenerator.makeChordProgressionAnnotationFromId("song.progression_sevenths,M,V7,ii7,IVmaj7,vi.annotation.0", 10);
        Assert.Equal(["B<sup>7</sup>", "F#m<sup>7</sup>", "A<sup>maj7</sup>", "C#m"], exercise.Inline.GetChordProgression());
    }

    [Theory]
    [InlineData("song.progression_root3,M,I,IV.annotation.0", 2)]
    [InlineData("song.progression_root3,M,I,IV,V.annotation.0", 12)]
    [InlineData("song", 2)]
    public void An_invalid_id_fails(string id, int level) =>
        Assert.ThrowsAny<Exception>(() => ProgressionGenerator.makeChordProgressionAnnotationFromId(id, level));

    /// <summary>
    /// String numbers start at 0 with the highest string: 45/5/5 is fret 5 on string 5, whose open
    /// pitch is 40, the low E.
    /// </summary>
    private static string Play(Annotation exercise) => string.Join(" | ", exercise.Inline.Rehearsals[0].Measures.Select(measure =>
        string.Join(' ', measure.Voices[0].PlayEvents.Select(playEvent => string.Join('+', playEvent.Notes.Select(note =>
            $"{note.Pitch.PitchNumber}/{note.Technical.StringNumber}/{note.Technical.Fret}/{note.Technical.Finger}"))))));
}
