using System.Text.RegularExpressions;
using System.Xml.Linq;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.MusicXML;
using Quenta.Tests.Highway;
using Measure = Quenta.Content.Measure;
using Song = Quenta.MusicXML.Song;

namespace Quenta.Tests.MusicXML;

/// <summary>
/// Scores of a few notes. Each line is a part: its name, MIDI program and clef, then its measures. "C4/2" is a note of two
/// divisions, "C4/2@2" is on the second staff, "~C4/2" is tied to the note before it, "C4/2x" is a slash, "C4/2t21" is in
/// tablature, on string 2 and fret 1, and "back2" goes back by two divisions.
/// </summary>
public sealed class SmallScoreTests
{
    [Theory]
    // A piano may be written as two parts with different divisions, and only the MIDI program may identify it as a piano.
    [InlineData("0:C5/2 0:C3/2L | 0:D5/2 0:D3/2L", "Voice 53 G: A4/2|A4/2", "Piano 0 G: C5/2|D5/2", "Piano 0 F: C3/2|D3/2")]
    [InlineData("0:C5/6 0:C3/4L 4:D3/2L", "Upper 1 G: C5/1", "Lower 1 F: <divisions 6>C3/4 D3/2")]
    [InlineData("0:C5/2 0:C3/2L", "Trumpet 57 G: G5/2", "Piano 1 G: C5/2 back2 C3/2@2")]
    // The right hand may begin in the bass clef.
    [InlineData("0:C3/4 0:C2/4L | 0:C5/4 0:D2/4L", "Piano 1 F: C3/4|<attributes><clef><sign>G</sign></clef></attributes>C5/4", "Piano 1 F: C2/4|D2/4")]
    // A left hand that goes up into the treble clef doesn't go on in the next pianist's part.
    [InlineData("0:E5/4 0:E3/4L", "Organ 20 G: C5/4", "Organ 20 F: <attributes><clef><sign>G</sign></clef></attributes>",
        "Piano 1 G: E5/4<attributes><clef><sign>F</sign></clef></attributes>", "Piano 1 F: E3/4")]
    // A duet is for two pianists.
    [InlineData("0:C5/4", "Primo 1 G: C5/4", "Secondo 1 G: C4/4")]
    // A choir isn't a piano, whatever plays it.
    [InlineData("0:C5/2", "Soprano 1 G: C5/2", "Tenor 1 G-1: G3/2", "Bass 1 F: C3/2")]
    // Two voices share a key.
    [InlineData("0:C4/4", "Piano 1 G: C4/1 back1 C4/4")]
    [InlineData("0:C4/4L", "Guitar 25 G: C4/1 back1 C4/4t21@2")]
    [InlineData("0:C4/4 2:E4/2", "Piano 1 G: C4/4 back4 C4/2 ~C4/2 back2 E4/2")]
    [InlineData("0:C4/6- | 0:C4/1", "Piano 1 G: C4/4 back2 ~C4/4|~C4/1")]
    [InlineData("0:C4/4- 1:C4/1 | 0:C4/2", "Piano 1 G: C4/4 back3 C4/1|~C4/2")]
    [InlineData("0:C4/8 8:D4/8 16:E4/8 | 0:F4/8", "Piano 1 G: <divisions 8>C4/8 <divisions 1>D4/1 E4/1|F4/1")]
    [InlineData("0:C5/4 0:C3/4L", "Piano 1 G: <attributes><transpose number='2'><octave-change>-1</octave-change></transpose></attributes>C5/4 back4 C4/4@2")]
    [InlineData("0:C4/1 2:D4/1", "Piano 1 G: C4/1 B4/1x D4/1 <attributes><measure-style><slash type='start'/></measure-style></attributes>B4/1")]
    // Times may be fractions of divisions.
    [InlineData("0:C4/50400 50400:D4/151200", "Piano 1 G: C4/0.5 D4/1.5")]
    [InlineData("0:C4/4- | 0:C4/4", "Piano 1 G: C4/4|<note><pitch><step>C</step><octave>4</octave></pitch><duration>4</duration><notations><tied type='stop'/></notations></note>")]
    // The left hand has the sign for "the same again".
    [InlineData("0:E5/4 0:C3/4L | 0:F5/4 0:C3/4L | 0:G5/4",
        "Piano 1 G: E5/4 back4 C3/4@2|<attributes><measure-style number='2'><measure-repeat type='start'>1</measure-repeat></measure-style></attributes>F5/4|"
        + "<attributes><measure-style number='2'><measure-repeat type='stop'/></measure-style></attributes>G5/4")]
    public void A_pianist_gets_the_notes_of_the_score(string notes, params string[] parts) => Assert.Equal(notes, string.Join(" | ", Lay(Instrument.Piano, parts).Select(Describe)));

    [Theory]
    [InlineData("0:C4/2", "Voice 53 G: A4/2", "Guitar 0 G-1: C4/2")]
    [InlineData("0:C4/2", "Voice 53 G: A4/2", "Part 25 G: C4/2")]
    [InlineData("0:C4/4", "Guitar 25 G: C4/4", "Guitar 25 G: A4/4 back4 C4/1t21@2 back1 C4/4t21@2")]
    [InlineData("0:A3/2", "Voice 53 G: A4/2", "Bass guitar 34 F: E2/2")]
    // Guitar music keeps its octave, even if there is room lower, or if a note is missing.
    [InlineData("0:E4/1 1:A4/1", "Guitar 25 G: E4/1 A4/1")]
    [InlineData("0:E4/1 1:A4/1", "Music 0 G-1: E4/1 A4/1")]
    [InlineData("0:D3/1 1:E4/1 2:E4/1", "Guitar 25 G: D2/1 E4/1 E4/1")]
    // No hand can reach the lowest note of this chord together with the highest one.
    [InlineData("0:A5/4 0:E5/4", "Guitar 25 G: A5/4 back4 E5/4 back4 F2/4")]
    [InlineData("0:B4/4", "Guitar 25 G: B4/4 back4 F2/4")]
    // Half of the strings are tuned lower, so the other half keeps its notes.
    [InlineData("0:A3/1 1:D4/1 2:G3/1 3:D3/1", "Guitar 25 G: A3/1t20 D4/1t10 G3/1t30 D3/1t40")]
    [InlineData("1:C4/1", "Guitar 25 G: <note><pitch><step>E</step><octave>2</octave></pitch><duration>1</duration><notehead>x</notehead></note>C4/1t21")]
    // Other instruments are moved to where most of their notes fit on the first frets.
    [InlineData("0:E3/1 1:E4/1", "Flute 74 G: E4/1 E5/1")]
    [InlineData("0:D3/1 1:E4/1 2:E4/1", "Cello 43 F: D2/1 E4/1 E4/1")]
    public void A_guitarist_gets_notes_that_suit_the_guitar(string notes, params string[] parts) => Assert.Equal(notes, string.Join(" | ", Lay(Instrument.Guitar, parts).Select(Describe)));

    /// <summary>Most programs write repeats and jumps in the top part only. Some write only the words.</summary>
    [Theory]
    [InlineData("CDC", "<sound fine='yes'/>|<sound dacapo='yes'/>")]
    [InlineData("CDC", "<direction><direction-type><words>Fine</words></direction-type><sound dynamics='90'/></direction>|<direction><direction-type><words>D.C. al Fine</words></direction-type></direction>")]
    [InlineData("CDECDF", "|<direction><direction-type><coda/></direction-type></direction>|<direction><direction-type><words>D.C. al Coda</words></direction-type></direction>|<direction><direction-type><coda/></direction-type></direction>")]
    [InlineData("CDCE", "|<barline><ending type='start' number='1'/></barline><barline><ending type='stop'/><repeat direction='backward'/></barline>|<barline><ending type='start' number='2'/></barline>")]
    [InlineData("CDCEFEG", "<sound segno='1'/><sound tocoda='1'/>|<sound dalsegno='1'/>|<sound coda='1'/><sound segno='2'/><sound tocoda='2'/>|<sound dalsegno='2'/>|<sound coda='2'/>")]
    [InlineData("CDECDF", "|<direction><direction-type><words>2nd time to Coda</words></direction-type></direction>|<direction><direction-type><words>(D.C. al Coda)</words></direction-type></direction>|<sound coda='yes'/>")]
    [InlineData("CDC", "<direction><direction-type><words>Fine</words></direction-type></direction>|<direction><direction-type><words>Menuetto D.C.</words></direction-type></direction>")]
    // A remark isn't a jump.
    [InlineData("CDE", "<sound segno='yes'/>|<direction><direction-type><words>Voice tacet on D.S.</words></direction-type></direction>|")]
    public void The_signs_of_one_part_are_for_all(string played, string signs)
    {
        var notes = string.Join('|', "CDEFG".Take(signs.Split('|').Length).Select(step => step + "4/4"));
        var sheet = Lay(Instrument.Piano, ["Voice 53 G: " + signs, "Piano 1 G: " + notes]);
        Assert.Equal(played, string.Concat(sheet.Select(measure => Describe(measure)[2])));
    }

    /// <summary>Only a short first measure without a number is a pickup, and it ends at the bar line.</summary>
    [Theory]
    [InlineData(4, "3:C4/1", "C4/1", true)]
    [InlineData(12, "0:C4/4 4:D4/8", "C4/4 D4/8", true)]
    [InlineData(60, "0:C4/30 30:D4/30", "C4/30 D4/30", false)]
    [InlineData(6, "0:C4/12 12:D4/3 15:E4/1", "<divisions 3>C4/12 D4/3 E4/1", false)]
    [InlineData(4, "0:C4/1", "C4/1", false, "Voice 53 G: A4/4")]
    // Parts for drums may lack the way back to the start, and a singer may rest for longer than the measure.
    [InlineData(4, "0:C4/4", "C4/4", false, "Drums 0 F: A4/4 A4/4")]
    [InlineData(2, "0:C4/2", "<attributes><time><beats>2</beats></time></attributes>C4/2", false, "Voice 53 G: A4/4")]
    [InlineData(4, "0:C4/4", "C4/4 <backup><duration>8</duration></backup><note><rest measure='yes'/><duration>8</duration></note>", false)]
    [InlineData(5, "0:C4/64 64:D4/1", "<divisions 16>C4/64 D4/1", false)]
    // Only what is left of a way back before the measure is gone forward again.
    [InlineData(4, "0:C4/4 0:D4/4", "C4/4 back6 back3 <forward><duration>5</duration></forward>D4/4", false)]
    [InlineData(4, "0:C4/4 0:D4/2 3:E4/1", "C4/4 back6 D4/2 <forward><duration>1</duration></forward>E4/1", false)]
    public void A_measure_has_room_for_all_its_notes(int beats, string notes, string written, bool isImplicit, params string[] others)
    {
        var measure = Lay(Instrument.Piano, [.. others, "Piano 1 G: " + written], isImplicit)[0];
        Assert.Equal((beats, 4, notes), (measure.Beats, measure.BeatType, Describe(measure)));
    }

    /// <summary>
    /// Both hands in the treble clef, each in its own part; a left hand that starts after a way back to long before the measure; and a
    /// triplet that makes its measure too long by a 64th, with a new tempo at the end.
    /// </summary>
    [Theory]
    [InlineData("treble-hands.musicxml", "4/120 0:C5/4 0:C4/8L 4:D5/4 8:E5/4 8:G4/8L 12:G5/4 | 4/120 0:E5/4 0:G4/4L 4:D5/4 4:F4/4L 8:C5/8 8:E4/8L")]
    [InlineData("far-back.musicxml", "4/120 0:A4/4 0:A3/8L 4:C5/4 8:E5/4 8:E3/8L 12:C5/4 | 4/120 0:D5/4 0:E3/8L 4:B4/4 8:A4/8 8:A3/8L")]
    [InlineData("long-measure.musicxml", "4/90 0:G4/16 16:C5/16 32:E5/6 38:D5/6 44:C5/5 49:G4/16 | 4/60 0:C5/64")]
    public void A_piece_has_both_hands_and_no_more_beats_than_written(string file, string notes) => Assert.Equal(notes, string.Join(" | ",
        ScoreSheet.Of(new Song(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores", file)), Instrument.Piano)!.Rehearsals[0].Measures.Select(measure => $"{measure.Beats}/{measure.Tempo} {Describe(measure)}")));

    [Fact]
    public void The_tempo_changes_within_a_measure_without_another_bar_line()
    {
        var measures = Lay(Instrument.Piano, ["Piano 1 G: C4/2 <sound tempo='60'/>D4/2|E4/4"]);
        Assert.Equal([(2, 120, "0:C4/2"), (2, 60, "0:D4/2"), (4, 60, "0:E4/4")], measures.Select(measure => (measure.Beats, measure.Tempo, Describe(measure))));
        var beats = NotesParser.InfoFromSong(TestSheet.Of([.. measures]), new SheetOptions()).beatIndicatorObjects.Where(beat => beat.startPosition >= 0).ToList();
        Assert.Equal([0, .5f, 1, 2, 3, 4, 5, 6], beats.Take(8).Select(beat => beat.startPosition));
        Assert.Equal([0, 3, 7], beats.Where(beat => beat.isFirstBeatInMeasure).Select(beat => beat.startPosition));
    }

    private static List<Measure> Lay(Instrument instrument, string[] parts, bool isImplicit = false) => ScoreSheet.Of(new Song(XDocument.Parse($"""
        <score-partwise>
          <part-list>{string.Concat(parts.Select((part, id) => Regex.Replace(part, @"^(.+?) (\d+).*", $"<score-part id='{id}'><part-name>$1</part-name><midi-program>$2</midi-program></score-part>")))}</part-list>
          {string.Concat(parts.Select((part, id) => $"<part id='{id}'><measure implicit='{(isImplicit ? "yes" : "no")}'>{Write(part)}</measure></part>"))}
        </score-partwise>
        """)), instrument)!.Rehearsals[0].Measures;

    private static string Write(string part)
    {
        var text = Regex.Replace(part, "^.* (.)(-1)?: ", "<attributes><clef><sign>$1</sign><clef-octave-change>$2</clef-octave-change></clef></attributes>").Replace("|", "</measure><measure>");
        text = Regex.Replace(text, @"<divisions (\d+)>", "<attributes><divisions>$1</divisions></attributes>");
        text = Regex.Replace(text, @"back(\d+)", "<backup><duration>$1</duration></backup>");
        text = Regex.Replace(text, @"([A-G])(\d)/([\d.]+)", "<note><pitch><step>$1</step><octave>$2</octave></pitch><duration>$3</duration></note>");
        text = text.Replace("~<note>", "<note><tie type='stop'/>");
        text = Regex.Replace(text, @"</note>t(\d)(\d)", "<notations><technical><string>$1</string><fret>$2</fret></technical></notations></note>");
        return Regex.Replace(text, "</note>(?:@(.)|(x))", "<staff>$1</staff><notehead>$2</notehead></note>").Replace(">x<", ">slash<");
    }

    private static string Describe(Measure measure) => string.Join(' ', measure.Voices[0].PlayEvents.SelectMany(together => together.Notes.Select(note =>
        $"{together.Offset}:{"C C#D D#E F F#G G#A A#B ".Substring(note.Pitch.PitchNumber % 12 * 2, 2).Trim()}{note.Pitch.PitchNumber / 12 - 1}/{note.Duration}{(note.Technical.HandNumber == 2 ? "L" : "")}{(note.Tie is null ? "" : "-")}")));
}
