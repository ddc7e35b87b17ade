using Quenta.MusicXML;

namespace Quenta.Tests.MusicXML;

public class SongTests
{
    [Fact]
    public void Tablature_and_chords_are_read()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, """
            <!DOCTYPE score-partwise PUBLIC "-//Recordare//DTD MusicXML 3.1 Partwise//EN" "http://www.musicxml.org/dtds/partwise.dtd">
            <score-partwise><part><measure number="1">
              <attributes><divisions>2</divisions><time><beats>3</beats><beat-type>4</beat-type></time></attributes>
              <direction><sound tempo="90.5"/></direction>
              <harmony><root><root-step>A</root-step></root><kind text="m7">minor-seventh</kind></harmony>
              <note><rest/><duration>2</duration></note>
              <note><duration>4</duration><notations><technical><string>5</string><fret>0</fret></technical></notations></note>
              <note><chord/><duration>4</duration><notations><technical><string>4</string><fret>2</fret></technical></notations></note>
              <backup><duration>6</duration></backup>
              <note><duration>6</duration><notations><technical><string>6</string><fret>3</fret></technical></notations></note>
            </measure></part></score-partwise>
            """);
        var song = new Song(file);
        File.Delete(file);
        Assert.Equal((90, 3, 4, 2), (song.tempo, song.beats, song.beatType, song.divisions));
        Assert.Equal([new(2, 4, 0, 5), new(2, 4, 2, 4), new(0, 6, 3, 6)], song.measures[0].notes);
        Assert.Equal([new(0, "Am7")], song.measures[0].chords);
    }

    /// <summary>A line is a measure: when a note begins, its pitch, and how long it takes. A dash leads to a note that goes on.</summary>
    [Theory]
    [InlineData("tablature.musicxml", 96, "2:62/1 | F#m7 0:60/3 0:64/3- | 0:64/1 2:55/1")]
    [InlineData("melody.xml", 132, "0:48/4 4:52/4 4:55/4 4:58/4 12:64/4")]
    public void A_guitar_part_becomes_a_sheet(string file, int tempo, string notes)
    {
        var measures = ScoreSheet.Of(new Song(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores", file)))!.Rehearsals[0].Measures;
        Assert.All(measures, measure => Assert.Equal(tempo, measure.Tempo));
        Assert.Equal(notes, string.Join(" | ", measures.Select(measure => string.Join(' ', measure.Voices[0].PlayEvents.SelectMany(Describe)))));
    }

    private static IEnumerable<string> Describe(Quenta.Content.PlayEvent together) =>
        together.Notes.Select(note => $"{together.Offset}:{note.Pitch.PitchNumber}/{note.Duration}{(note.Tie is null ? "" : "-")}")
            .Prepend(together.Harmony?.Chord ?? "").Where(text => text.Length > 0);
}
