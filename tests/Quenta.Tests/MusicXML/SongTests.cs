/*
 * Checks the way of a MusicXML score into the program. Song reads it, either from a file, where
 * encoding, compression and size matter, or from an XDocument, which skips all that. ScoreSheet.Of
 * then makes the sheet for one instrument, and the tests look at the measures of its first
 * rehearsal, where repeats and jumps are already written out. Small scores stand in the tests
 * themselves, while whole pieces come from the Scores folder.
 */
using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.MusicXML;
using Song = Quenta.MusicXML.Song;

namespace Quenta.Tests.MusicXML;

public class SongTests
{
    [Fact]
    public void Tablature_and_chords_are_read()
    {
        // Two divisions make a quarter, so the rest ends at 2, and the two notes of the chord both
        // start there. The way back by 6 leads from the end of the measure to 0, where the last
        // note starts.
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
        // The song must have everything in memory by now, because the asserts read it after the
        // file is gone. Deleting first also leaves no file behind if an assert fails.
        File.Delete(file);
        // The tempo is a whole number: 90.5 becomes 90. It isn't simply cut off, since 70.9998
        // becomes 71 in the next test.
        Assert.Equal((90, 3, 4, 2), (song.measures[0].tempo, song.measures[0].beats, song.measures[0].beatType, song.measures[0].divisions));
        // Each note is its start, length, fret and string, with the string counted from 1 as in
        // the score.
        Assert.Equal([new(2, 4, 0, 5), new(2, 4, 2, 4), new(0, 6, 3, 6)], song.measures[0].notes);
        Assert.Equal([new(0, "Am7")], song.measures[0].chords);
    }

    /// <summary>
    /// The tempo counts quarters, so a dotted quarter at 80 gives 1.5 × 80 = 120, and a half at
    /// 50.5 gives 101. Of "c. 80-84" the first number counts. A sound element has precedence over
    /// the mark. A mark that only compares two notes sets nothing, which leaves the usual 120.
    /// </summary>
    [Theory]
    [InlineData("<beat-unit>quarter</beat-unit><per-minute>60</per-minute>", "", 60)]
    [InlineData("<beat-unit>quarter</beat-unit><beat-unit-dot/><per-minute>c. 80-84</per-minute>", "", 120)]
    [InlineData("<beat-unit>half</beat-unit><per-minute>50.5</per-minute>", "", 101)]
    [InlineData("<beat-unit>quarter</beat-unit><per-minute>60</per-minute>", "<sound tempo='72'/>", 72)]
    [InlineData("<beat-unit>quarter</beat-unit><beat-unit>half</beat-unit>", "", 120)]
    [InlineData("", "<sound tempo='70.9998'/>", 71)]
    public void A_metronome_mark_sets_the_tempo_for_all_parts(string mark, string sound, int tempo)
    {
        // Only the first measure of the first part has the mark, so the other measures must take
        // the tempo over.
        var song = new Song(XDocument.Parse($"""
            <score-partwise>
              <part><measure><direction><direction-type><metronome>{mark}</metronome></direction-type>{sound}</direction></measure><measure/></part>
              <part><measure/><measure/></part>
            </score-partwise>
            """));
        Assert.All(song.measures, measure => Assert.Equal(tempo, measure.tempo));
    }

    /// <summary>
    /// The text of the kind is the name if there is one, even an empty one. Without it the kind is
    /// translated, as minor-11th to m11. With use-symbols the text is only part of what is printed,
    /// so a 7 on a major-seventh must become maj7. Degrees are added only if they are printed and
    /// the text doesn't have them yet: "7b9" with the degrees 9 and 13 gets just "add13". A chord
    /// of kind "none" yields no chord at all, hence the case without a name.
    /// </summary>
    [Theory]
    [InlineData("<kind>minor-11th</kind>", "Ebm11")]
    [InlineData("<kind text=''>dominant</kind>", "Eb")]
    [InlineData("<kind text='7' use-symbols='yes'>major-seventh</kind><bass><bass-step>G</bass-step></bass>", "Ebmaj7/G")]
    [InlineData("<kind text='N.C.'>none</kind>")]
    [InlineData("<kind>dominant</kind><degree><degree-value>9</degree-value><degree-alter>-1</degree-alter><degree-type>add</degree-type></degree>", "Eb7b9")]
    [InlineData("<kind>major</kind><degree><degree-value>5</degree-value><degree-alter>1</degree-alter><degree-type>alter</degree-type></degree>", "Eb(#5)")]
    [InlineData("<kind text=''>major</kind><degree><degree-value>9</degree-value><degree-alter>0</degree-alter><degree-type>add</degree-type></degree>", "Ebadd9")]
    [InlineData("<kind text='7b9'>dominant</kind><degree print-object='no'><degree-value>9</degree-value><degree-alter>-1</degree-alter></degree>", "Eb7b9")]
    // Some programs write each note of a chord whose name says it all.
    [InlineData("<kind text='7sus'>dominant</kind><degree><degree-value>3</degree-value><degree-type>subtract</degree-type></degree><degree><degree-value>4</degree-value><degree-type>add</degree-type></degree>", "Eb7sus")]
    [InlineData("<kind text='9sus'>suspended-fourth</kind><degree><degree-value>7</degree-value><degree-type>add</degree-type></degree><degree><degree-value>9</degree-value><degree-type>add</degree-type></degree>", "Eb9sus")]
    [InlineData("<kind text='7b9'>dominant</kind><degree><degree-value>9</degree-value><degree-alter>-1</degree-alter><degree-type>add</degree-type></degree><degree><degree-value>13</degree-value><degree-type>add</degree-type></degree>", "Eb7b9add13")]
    public void A_chord_is_named_after_its_kind(string kind, params string[] names) => Assert.Equal(names, new Song(XDocument.Parse(
        $"<score-partwise><part><measure><harmony><root><root-step>E</root-step><root-alter>-1</root-alter></root>{kind}</harmony></measure></part></score-partwise>")).measures[0].chords.Select(chord => chord.name));

    /// <summary>
    /// The m of a minor chord stays on the line, but maj goes up with its number. In "C6/9/G" the
    /// first slash belongs to the ending and the second starts the bass note. The 5 of a chord
    /// without a third stays on the line too.
    /// </summary>
    [Theory]
    [InlineData("Bm7b5", "Bm<sup>7b5</sup>")]
    [InlineData("C13", "C<sup>13</sup>")]
    [InlineData("C6/9/G", "C<sup>6/9</sup>/G")]
    [InlineData("Dmaj7", "D<sup>maj7</sup>")]
    [InlineData("E5", "E5")]
    public void The_whole_ending_of_a_chord_is_superscript(string name, string shown)
    {
        // The first letter becomes the root and all the rest the text of the kind, even the bass.
        // The note is there because the sheet keeps a chord symbol with the notes that are played
        // at its time.
        var score = $"<score-partwise><part><measure><harmony><root><root-step>{name[0]}</root-step></root><kind text='{name[1..]}'/></harmony><note><pitch><step>C</step><octave>4</octave></pitch><duration>4</duration></note></measure></part></score-partwise>";
        var chord = ScoreSheet.Of(new Song(XDocument.Parse(score)), Instrument.Piano)!.Rehearsals[0].Measures[0].Voices[0].PlayEvents[0].Harmony!;
        Assert.Equal(shown, chord.FormattedChordName(""));
    }

    [Fact]
    public void Cue_notes_are_silent_but_take_their_time()
    {
        const string pitch = "<pitch><step>C</step><octave>4</octave></pitch>";
        var song = new Song(XDocument.Parse($"<score-partwise><part><measure><note><cue/>{pitch}<duration>3</duration></note><note>{pitch}<duration>1</duration></note></measure></part></score-partwise>"));
        // Single proves that the cue note isn't in the list, and the time of 3 that its length was
        // still counted.
        Assert.Equal(3, Assert.Single(song.measures[0].notes).time);
    }

    [Fact]
    public void A_score_written_measure_by_measure_is_read()
    {
        // Here the measures contain the parts. The frets 1 to 4 are in the order of the text, so
        // the expected lists show that each part has gathered its own measures.
        var song = new Song(XDocument.Parse($"""
            <score-timewise>
              <measure number="0" implicit="yes"><part id="P1">{Note(1)}</part><part id="P2">{Note(2)}</part></measure>
              <measure number="1"><part id="P1">{Note(3)}</part><part id="P2">{Note(4)}</part></measure>
            </score-timewise>
            """));
        Assert.Equal([[1, 3], [2, 4]], song.parts.Select(part => part.measures.Select(measure => measure.notes[0].fretNumber)));
        // The mark for a pickup is on the measure around both parts, so the second part must get
        // it as well.
        Assert.True(song.parts[1].measures[0].isPickup);

        static string Note(int fret) => $"<note><duration>1</duration><notations><technical><string>1</string><fret>{fret}</fret></technical></notations></note>";
    }

    /// <summary>For each measure: the start of a note, its string and fret, and its length. A dash ties it to the next note.</summary>
    [Theory]
    [InlineData("tablature.musicxml", 96, "2:2/3/1 | F#m_7. 0:2/1/3 0:1/0/3- | 0:1/0/1 2:3/0/1")]
    [InlineData("melody.xml", 132, "0:5/3/4 4:3/3/4 4:4/5/4 4:5/7/4 12:1/0/4")]
    // A pickup, a repeat with two endings, a grace note, a triplet, two voices, and a sixth string tuned down to D.
    [InlineData("repeats.mxl", 96, "12:3/2/6 | Am 0:2/1/12 0:5/0/18 12:2/3/6 | 0:1/0/9 0:4/0/18 9:1/2/3 12:1/0/6- | 0:1/0/6 6:2/3/4 10:2/0/4 14:3/0/4"
        + " | Am 0:2/1/12 0:5/0/18 12:2/3/6 | 0:1/0/9 0:4/0/18 9:1/2/3 12:1/0/6 | 0:5/0/18 0:4/0/18")]
    // All strings tuned down a half step, and written an octave higher.
    [InlineData("tuned-down.xml", 104, "0:5/3/960 0:4/2/960 0:3/0/960 960:2/1/1440 2400:1/0/480 2880:1/3/960"
        + " | 0:1/3/320 320:1/1/320 640:1/0/320 960:2/3/960 1920:6/3/1920- 1920:1/3/1920- | 0:6/3/1920 0:1/3/1920 2880:2/0/960 | 0:5/3/3840 0:4/2/3840 0:3/0/3840 0:2/1/3840 0:1/0/3840")]
    // For a voice that sings an octave higher; the repeat ends in a measure with a grace note.
    [InlineData("voice.xml", 112, "0:4/0/6 6:3/0/9 15:3/2/3 | 0:2/0/6 6:2/1/2 8:2/0/2 10:3/2/2 12:2/0/12- | 0:2/0/6 6:3/2/6 12:3/0/6 | 0:2/3/12 12:4/0/6 | 0:3/0/18 | 0:3/0/18 | "
        + "0:4/0/6 6:3/0/9 15:3/2/3 | 0:2/0/6 6:2/1/2 8:2/0/2 10:3/2/2 12:2/0/12- | 0:2/0/6 6:3/2/6 12:3/0/6 | 0:2/3/12 12:4/0/6 | 0:3/0/18 | 0:3/0/18 | ")]
    public void A_score_is_converted_to_a_sheet_for_the_guitar(string file, int tempo, string notes)
    {
        // The scores are looked up next to the built tests, so a new one must be copied to the
        // output folder.
        var measures = ScoreSheet.Of(new Song(Path.Combine(AppContext.BaseDirectory, "MusicXML/Scores", file)), Instrument.Guitar)!.Rehearsals[0].Measures;
        Assert.All(measures, measure => Assert.Equal(tempo, measure.Tempo));
        // The first voice of a sheet has the notes of all voices of the score. A measure without
        // notes gives an empty text, which is why the line for voice.xml ends with a bar.
        Assert.Equal(notes, string.Join(" | ", measures.Select(measure => string.Join(' ', measure.Voices[0].PlayEvents.SelectMany(Describe)))));
    }

    /// <summary>Each word is a measure, with a number if it is played.</summary>
    [Theory]
    [InlineData("- |: (1):| (2) -", "1 2 3 2 4 5")]
    [InlineData("- :|3 - :|", "1 2 1 2 1 2 3 4 3 4")]
    [InlineData("|: (1,2):| (3) |: :|", "1 2 1 2 1 3 4 5 4 5")]
    [InlineData("|: (1):| - -", "1 2 1 3 4")]
    [InlineData("- (1):| |:(2) - :| -", "1 2 1 3 4 5 3 4 5 6")]
    [InlineData("- (1,2):| (3) |:(3):| -", "1 2 1 2 1 3 4 4 5")]
    [InlineData("- segno tocoda dalsegno |:coda:|", "1 2 3 4 2 3 5 5")]
    [InlineData("|: (1):| (2) fine dacapo", "1 2 1 3 4 5 1 3 4")]
    public void Repeats_and_jumps_are_played(string score, string played)
    {
        // The groups are the start of a repeat, the numbers of an ending, the word for a jump, the
        // end of a repeat, and how often it is played. All are optional, so "-" matches with
        // nothing and becomes a plain measure. With ":|3" in the second measure, both measures are
        // played three times.
        var measures = score.Split(' ').Select(static (measure, index) => Write(Regex.Match(measure, @"(\|:)?(?:\((.+)\))?([a-z]*)(:\|)?(\d?)").Groups, index + 1));
        var sheet = ScoreSheet.Of(new Song(XDocument.Parse($"<score-partwise><part>{string.Concat(measures)}</part></score-partwise>")), Instrument.Guitar)!;
        // The fret of each note is the number of its measure, so the frets spell the order of
        // playing. In the last case, 1 2 1 3 4 5 is followed by 1 3 4: after the jump the repeat
        // isn't taken again, and the music ends at the fine.
        Assert.Equal(played, string.Join(' ', sheet.Rehearsals[0].Measures.Select(measure => measure.Voices[0].PlayEvents[0].Notes[0].Technical.Fret)));

        // The word for a jump and the number of times always match, if only with nothing. So the
        // word is tested by its length, and the number may be written as an empty attribute. The
        // other groups fail when they are absent.
        static string Write(GroupCollection said, int number) => $"""
            <measure>
              <barline>{(said[1].Success ? "<repeat direction='forward'/>" : "")}{(said[2].Success ? $"<ending type='start' number='{said[2]}'/>" : "")}</barline>
              <note><duration>4</duration><notations><technical><string>1</string><fret>{number}</fret></technical></notations></note>
              {(said[3].Length > 0 ? $"<sound {said[3]}='yes'/>" : "")}
              <barline>{(said[2].Success ? "<ending type='stop'/>" : "")}{(said[4].Success ? $"<repeat direction='backward' times='{said[5]}'/>" : "")}</barline>
            </measure>
            """;
    }

    /// <summary>
    /// Whatever is wrong, the caller sees the same InvalidDataException: for no text, no parts, XML
    /// that breaks off, an entity that refers to a file, and elements nested a million deep.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("<score-partwise/>")]
    [InlineData("<score-partwise><part><measure><no")]
    [InlineData("<!DOCTYPE x [<!ENTITY secret SYSTEM 'file:///etc/hostname'>]><score-partwise><part><measure>&secret;</measure></part></score-partwise>")]
    [InlineData("<score-partwise><work><work-title>*<a></work-title></work></score-partwise>")]
    public void A_file_that_is_not_a_score_is_rejected(string text)
    {
        var file = Path.GetTempFileName();
        // Deep enough to overflow the stack.
        File.WriteAllText(file, text.Replace("*<a>", new StringBuilder().Insert(0, "<a>", 1_000_000).Insert(3_000_000, "</a>", 1_000_000).ToString()));
        // .NET can't catch a stack overflow, so a reader that went down into the elements by
        // recursion would end the whole test run here.
        Assert.Throws<InvalidDataException>(() => new Song(file));
        File.Delete(file);
    }

    /// <summary>
    /// What the file says about its encoding may be wrong or missing. Bytes that don't fit it must
    /// still give the right title, so a score that says UTF-8 but was written in windows-1252 is
    /// read as the latter.
    /// </summary>
    [Theory]
    [InlineData("utf-16", "utf-8")]
    [InlineData("UTF-16", "utf-8", '\'')]
    [InlineData("utf-16", "utf-16")]
    [InlineData("windows-1252", "windows-1252")]
    [InlineData("UTF-8", "windows-1252")]
    [InlineData(null, "windows-1252")]
    [InlineData(null, "utf-16")]
    public void A_score_can_have_any_encoding(string? said, string written, char quote = '"')
    {
        var file = Path.GetTempFileName();
        var encoding = said is null ? "" : $" encoding={quote}{said}{quote}";
        // .NET knows windows-1252 only after a provider is registered. Latin1 has the same bytes
        // for the two accented letters, FC and C9, and neither makes valid UTF-8 here. Unlike the
        // other two encodings, it writes no byte order mark that would give it away.
        File.WriteAllText(file, $"<?xml version={quote}1.0{quote}{encoding}?><score-partwise><work><work-title>Für Élise</work-title></work><part><measure/></part></score-partwise>",
            written == "windows-1252" ? Encoding.Latin1 : Encoding.GetEncoding(written));
        Assert.Equal("Für Élise", new Song(file).title);
        File.Delete(file);
    }

    /// <summary>The first file is the score only if the archive doesn't say otherwise.</summary>
    [Theory]
    [InlineData("<container><rootfiles><rootfile full-path='scores/song.xml'/><rootfile full-path='song.pdf'/></rootfiles></container>", "Song")]
    [InlineData("<container/>", "Flute part")]
    [InlineData(null, "Flute part")]
    public void A_compressed_score_says_which_file_it_is(string? container, string title)
    {
        var file = Path.GetTempFileName();
        // The block must end before the song is read, because the archive writes its directory
        // when it is disposed.
        using (var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        {
            // The flute part comes first on purpose. It is the answer when the container is
            // missing or names no file, and the wrong one when the container names another.
            Write("flute.xml", "<score-partwise><movement-title>Flute part</movement-title><part><measure/></part></score-partwise>");
            Write("scores/song.xml", "<score-partwise><movement-title>Song</movement-title><part><measure/></part></score-partwise>");
            if (container is not null) Write("META-INF/container.xml", container);

            void Write(string name, string text)
            {
                // An archive that is being created allows only one open entry, so each must be
                // closed before the next begins.
                using var entry = new StreamWriter(archive.CreateEntry(name).Open());
                entry.Write(text);
            }
        }
        Assert.Equal(title, new Song(file).title);
        File.Delete(file);
    }

    [Fact]
    public void A_small_file_that_unpacks_to_a_huge_one_is_rejected()
    {
        var file = Path.GetTempFileName();
        // A hundred million zeros shrink to a tiny file. The streams close in reverse order, the
        // entry before its archive.
        using (var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        using (var score = archive.CreateEntry("score.xml").Open())
            for (var i = 0; i < 100; i++) score.Write(new byte[1_000_000]);
        // Throws accepts only this very type. The zeros aren't a score either, but the size has to
        // be noticed before that leads to an InvalidDataException.
        Assert.Throws<TooLongException>(() => new Song(file));
        File.Delete(file);
    }

    /// <summary>
    /// A few characters can ask for a sheet without end, by a repeat or by a jump forward in time.
    /// Reading and converting are both inside the lambda, so either may refuse.
    /// </summary>
    [Theory]
    [InlineData("<barline><repeat direction='backward' times='999999999'/></barline>")]
    [InlineData("<forward><duration>999999999</duration></forward>")]
    public void An_endless_score_is_rejected(string sign) => Assert.Throws<TooLongException>(() => ScoreSheet.Of(
        new Song(XDocument.Parse($"<score-partwise><part><measure><note><pitch><step>C</step><octave>4</octave></pitch><duration>4</duration></note>{sign}</measure></part></score-partwise>")), Instrument.Guitar));

    [Fact]
    public void A_pianist_gets_both_hands_with_their_fingers()
    {
        // The way back by 4 lets both notes start at 0, so they end up in the same PlayEvent,
        // though they are on different staves.
        var score = $"<score-partwise><part><measure>{Note('C', 5, 1, "3")}<backup><duration>4</duration></backup>{Note('C', 3, 2, "5-1")}</measure></part></score-partwise>";
        var notes = ScoreSheet.Of(new Song(XDocument.Parse(score)), Instrument.Piano)!.Rehearsals[0].Measures[0].Voices[0].PlayEvents[0].Notes;

        // The staff decides the hand: 1 is the right and 2 the left. "5-1" is a change of fingers
        // on one key and not a single finger, so none is shown.
        Assert.Equal([(72, 1, "3"), (48, 2, "")], notes.Select(note => (note.Pitch.PitchNumber, note.Technical.HandNumber, note.Technical.Finger)));

        static string Note(char step, int octave, int staff, string finger) =>
            $"<note><pitch><step>{step}</step><octave>{octave}</octave></pitch><duration>4</duration><staff>{staff}</staff><notations><technical><fingering>{finger}</fingering></technical></notations></note>";
    }

    /// <summary>
    /// G sharp and A flat are the same key, but two positions on the staff. If the written sign isn't the sounding one, the key of
    /// the piece decides.
    /// </summary>
    [Theory]
    [InlineData("A", -1, "", 68, -1)]
    [InlineData("G", 1, "", 68, 1)]
    [InlineData("G", 0, "", 67, 0)]
    [InlineData("B", -2, "", 69, null)]
    [InlineData("G", 1, "<transpose><chromatic>-12</chromatic></transpose>", 56, 1)]
    [InlineData("G", 1, "<transpose><chromatic>-2</chromatic></transpose>", 66, null)]
    public void A_pianist_reads_the_notes_as_written_in_the_score(string step, int alter, string transposition, int pitch, int? written)
    {
        var sheet = ScoreSheet.Of(new Song(XDocument.Parse($"""
            <score-partwise><part><measure><attributes>{transposition}</attributes>
              <note><pitch><step>{step}</step><alter>{alter}</alter><octave>4</octave></pitch><duration>4</duration></note>
            </measure></part></score-partwise>
            """)), Instrument.Piano)!;
        var read = sheet.Rehearsals[0].Measures[0].Voices[0].PlayEvents[0].Notes[0].Pitch;
        // The sign is kept only while it still describes the key that sounds. A transposition by
        // an octave, from 68 to 56, keeps the sharp. One by two half steps leads to 66, which is
        // no longer a G sharp, so there is no sign. The double flat isn't kept either, though its
        // pitch, 71 − 2 = 69, is right.
        Assert.Equal((pitch, written), (read.PitchNumber, read.Alter));
    }

    /// <summary>
    /// Writes one PlayEvent in the notation of the expected texts, such as "Am 0:2/1/12". The sheet
    /// counts strings from 0 and the texts from 1. The chord symbol comes first, and without one
    /// the empty text is dropped, so that Join leaves no extra space.
    /// </summary>
    private static IEnumerable<string> Describe(PlayEvent together) =>
        together.Notes.Select(note => $"{together.Offset}:{note.Technical.StringNumber + 1}/{note.Technical.Fret}/{note.Duration}{(note.Tie is null ? "" : "-")}")
            .Prepend(together.Harmony?.Chord ?? "").Where(text => text.Length > 0);
}
