using System.Text.RegularExpressions;
using System.Xml.Linq;
using Quenta.Foundation;
using Quenta.MusicXML;
using Song = Quenta.MusicXML.Song;

namespace Quenta.Tests.MusicXML;

/// <summary>
/// Scores of a few notes. Each line is a part: its name, MIDI program and clef, then what stands in its measures.
/// "C4/2" is a note of two divisions, "C4/2@2" one on the second staff, "~C4/2" one that is tied to the note before it,
/// "back2" goes back by two divisions, and tags stand for themselves.
/// </summary>
public sealed class SmallScoreTests
{
    private const string Slash = "<notehead>slash</notehead>";

    [Theory]
    // A piano as two parts, also when only the MIDI program says so, and when each hand counts in its own divisions.
    [InlineData("0:C5/2 0:C3/2L | 0:D5/2 0:D3/2L", "Voice 53 G: A4/2|A4/2", "Piano 0 G: C5/2|D5/2", "Piano 0 F: C3/2|D3/2")]
    [InlineData("0:C5/6 0:C3/4L 4:D3/2L", "Right 1 G: <divisions 1>C5/1", "Left 1 F: <divisions 6>C3/4 D3/2")]
    // Singers are no piano, whatever plays them.
    [InlineData("0:C5/2", "Soprano 1 G: C5/2", "Tenor 1 G-1: G3/2", "Bass 1 F: C3/2")]
    [InlineData("0:C5/2 0:C3/2L", "Trumpet 57 G: G5/2", "Piano 1 G: C5/2 back2 C3/2@2")]
    // Two voices on one key: the longer note counts, and a key that is held isn't struck again.
    [InlineData("0:C4/4", "Piano 1 G: C4/1 back1 C4/4")]
    [InlineData("0:C4/4 2:E4/2", "Piano 1 G: C4/4 back4 C4/2 ~C4/2 back2 E4/2")]
    [InlineData("0:C4/6- | 0:C4/1", "Piano 1 G: C4/4 back2 ~C4/4|~C4/1")]
    [InlineData("0:C4/4- 1:C4/1 | 0:C4/2", "Piano 1 G: C4/4 back3 C4/1|~C4/2")]
    // Long and odd measures keep their notes.
    [InlineData("0:C4/4 4:D4/4 8:E4/4", "Piano 1 G: <implicit>C4/4 D4/4 E4/4")]
    [InlineData("3:C4/1 | 0:D4/4", "Piano 1 G: <implicit>C4/1|D4/4")]
    [InlineData("0:C4/12 12:D4/3 15:E4/1 | 0:F4/3", "Piano 1 G: <divisions 3>C4/12 D4/3 E4/1|F4/3")]
    [InlineData("0:C4/60 60:D4/60", "Piano 1 G: C4/60 D4/60")]
    // Divisions change within a measure.
    [InlineData("0:C4/8 8:D4/8 16:E4/8 | 0:F4/8", "Piano 1 G: <divisions 8>C4/8 <divisions 1>D4/1 E4/1|F4/1")]
    // A transposition of one staff, and slashes.
    [InlineData("0:C5/4 0:C3/4L", "Piano 1 G: <attributes><transpose number='2'><chromatic>0</chromatic><octave-change>-1</octave-change></transpose></attributes>C5/4 back4 C4/4@2")]
    [InlineData("0:C4/1 2:D4/1", "Piano 1 G: C4/1 <note>" + Slash + "<pitch><step>B</step><octave>4</octave></pitch><duration>1</duration></note> D4/1")]
    public void A_pianist_gets_what_his_score_says(string notes, params string[] parts) => Assert.Equal(notes, Lay(Instrument.Piano, parts));

    [Theory]
    [InlineData("0:C4/2", "Voice 53 G: A4/2", "Guitar 0 G-1: C4/2")]
    [InlineData("0:C4/2", "Voice 53 G: A4/2", "Part 25 G: C4/2")]
    [InlineData("0:A3/2", "Voice 53 G: A4/2", "Bass guitar 34 F: E2/2")]
    // A guitar keeps its octave, with room below as with a note that it doesn't have.
    [InlineData("0:E4/1 1:A4/1", "Guitar 25 G: E4/1 A4/1")]
    [InlineData("0:E4/1 1:A4/1", "Music 0 G-1: E4/1 A4/1")]
    [InlineData("0:D3/1 1:E4/1 2:E4/1", "Guitar 25 G: D2/1 E4/1 E4/1")]
    // What was written for others is moved to where most of it can be played.
    [InlineData("0:E3/1 1:E4/1", "Flute 74 G: E4/1 E5/1")]
    [InlineData("0:D3/1 1:E4/1 2:E4/1", "Cello 43 F: D2/1 E4/1 E4/1")]
    public void A_guitarist_gets_what_suits_his_neck(string notes, params string[] parts) => Assert.Equal(notes, Lay(Instrument.Guitar, parts));

    private static string Lay(Instrument instrument, string[] parts) => string.Join(" | ", ScoreSheet.Of(Write(parts), instrument)!.Rehearsals[0].Measures
        .Select(measure => string.Join(' ', measure.Voices[0].PlayEvents.SelectMany(together => together.Notes.Select(note =>
            $"{together.Offset}:{Name(note.Pitch.PitchNumber)}/{note.Duration}{(note.Technical.HandNumber == 2 ? "L" : "")}{(note.Tie is null ? "" : "-")}")))));

    private static string Name(int pitch) => "C C#D D#E F F#G G#A A#B ".Substring(pitch % 12 * 2, 2).Trim() + (pitch / 12 - 1);

    private static Song Write(string[] parts)
    {
        var said = parts.Select(part => Regex.Match(part, @"^(.+) (\d+) (.)(-1)?: (.+)$").Groups).ToList();
        return new Song(XDocument.Parse($"""
            <score-partwise>
              <part-list>{string.Concat(said.Select((part, i) => $"<score-part id='P{i}'><part-name>{part[1]}</part-name>{(part[2].Value == "0" ? "" : $"<midi-instrument><midi-program>{part[2]}</midi-program></midi-instrument>")}</score-part>"))}</part-list>
              {string.Concat(said.Select((part, i) => $"<part id='P{i}'><measure><attributes><clef><sign>{part[3]}</sign><clef-octave-change>{part[4]}</clef-octave-change></clef></attributes>{Notes(part[5].Value)}</measure></part>"))}
            </score-partwise>
            """.Replace("<measure><attributes><clef><sign>G</sign><clef-octave-change></clef-octave-change></clef></attributes><implicit>", "<measure implicit='yes'>")));
    }

    private static string Notes(string measures)
    {
        var text = measures.Replace("|", "</measure><measure>");
        text = Regex.Replace(text, @"<divisions (\d+)>", "<attributes><divisions>$1</divisions></attributes>");
        text = Regex.Replace(text, @"back(\d+)", "<backup><duration>$1</duration></backup>");
        return Regex.Replace(text, @"(~?)\b([A-G])(\d)/(\d+)(?:@(\d))?", note =>
            $"<note><pitch><step>{note.Groups[2]}</step><octave>{note.Groups[3]}</octave></pitch><duration>{note.Groups[4]}</duration>{(note.Groups[1].Length > 0 ? "<tie type='stop'/>" : "")}<staff>{note.Groups[5]}</staff></note>");
    }
}
