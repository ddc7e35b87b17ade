/*
 * Checks the texts that are derived from scores and file names: interval and note summaries, chord
 * symbols with superscript markup, and titles. Sheet, Events and Event build a minimal score with
 * one section for the summary tests. The remaining tests call a formatter directly with one input
 * and compare the exact markup, so a change to a tag or a sign shows up here.
 */
using Quenta.Content;

namespace Quenta.Tests.Content;

public class SheetQueryTests
{
    [Fact]
    public void The_summary_names_notes_and_chords()
    {
        var sheet = Sheet(
            new() { Tempo = 0, Voices = [Events(Event("[P]m7", 52, 56))] },
            new() { Tempo = 90, Voices = [Events(Event(null, 59), Event("Csus4", 64))] });

        var info = sheet.GetMusicSheetInfo(intervalsAsNoteNames: false);
        Assert.Equal("I III V I<sup>+1</sup>", info.intervals);
        Assert.Equal("E G# B E<sup>+1</sup>", sheet.GetMusicSheetInfo(intervalsAsNoteNames: true).intervals);
        Assert.Equal("Verse", info.firstRehearsalName);
        Assert.Equal(["Em<sup>7</sup>", "C<sup>sus4</sup>"], sheet.GetChordProgression());
    }

    [Fact]
    public void An_empty_score_has_a_summary_too() => Assert.Equal("", new MusicSheet().GetMusicSheetInfo(true).intervals);

    [Theory]
    [InlineData(73, 60, false, false, "♭II<sup>+1</sup>")]
    [InlineData(48, 60, true, true, "C<sub>-1</sub>")]
    [InlineData(48, 60, true, false, "C")]
    [InlineData(47, 60, true, true, "B<sub>-2</sub>")]
    [InlineData(35, 60, false, true, "VII<sub>-3</sub>")]
    [InlineData(96, 60, true, true, "C<sup>+3</sup>")]
    [InlineData(110, 60, false, true, "D")]
    public void Notes_are_named_by_pitch_or_interval(int pitch, int first, bool asNotes, bool octave, string name) =>
        Assert.Equal(name, Annotation.getNoteName(pitch, first, asNotes, octave));

    /// <summary>
    /// The root passed in replaces [P], while a symbol that spells out its own root ignores it. An
    /// underscore only marks where the ending starts and is dropped, and a power chord such as A5
    /// stays plain.
    /// </summary>
    [Theory]
    [InlineData("[P]m7", "Am<sup>7</sup>")]
    [InlineData("C(add9)", "C<sup>(add9)</sup>")]
    [InlineData("C7b9", "C<sup>7</sup>b9")]
    [InlineData("[P]m7b5", "Am7b<sup>5</sup>")]
    [InlineData("CMaj7", "C<sup>Maj</sup>")]
    [InlineData("Caug", "C<sup>aug</sup>")]
    [InlineData("C7aug", "C<sup>7</sup><sup>aug</sup>")]
    [InlineData("C_x", "C<sup>x</sup>")]
    [InlineData("[P]5", "A5")]
    [InlineData("", "")]
    public void The_ending_of_a_chord_symbol_is_superscript(string symbol, string text) =>
        Assert.Equal(text, new Harmony { Chord = symbol }.FormattedChordName("A"));

    /// <summary>
    /// One Harmony is asked with two roots, so neither the result nor the root may be kept in it
    /// after the first call.
    /// </summary>
    [Fact]
    public void A_chord_name_follows_its_root()
    {
        var chord = new Harmony { Chord = "[P]m" };
        Assert.Equal(("Am", "Bm"), (chord.FormattedChordName("A"), chord.FormattedChordName("B")));
    }

    /// <summary>
    /// The extension and the closing words melody and rhythm go, in either order, and Roman
    /// numerals become capitals.
    /// </summary>
    [Theory]
    [InlineData("its_a_song_ii_melody_rhythm.mscx", "It's A Song II")]
    [InlineData("song_rhythm_melody", "Song")]
    public void File_names_of_songs_become_titles(string file, string title) =>
        Assert.Equal(title, SongNameFormat.FromMusescoreName(file));

    /// <summary>
    /// The part before the first comma is dropped and the next one is set off by a space. With too
    /// few parts the name comes back unchanged, extension included.
    /// </summary>
    [Theory]
    [InlineData("song.k,a,b,c,d.mscx", "a b,c,d")]
    [InlineData("song.k,a.mscx", "song.k,a.mscx")]
    [InlineData("plain", "plain")]
    public void File_names_of_progressions_become_titles(string file, string title) =>
        Assert.Equal(title, SongNameFormat.FromMusescoreProgressionName(file));

    private static MusicSheet Sheet(params List<Measure> measures)
    {
        var sheet = new MusicSheet();
        sheet.SetRehearsals([new() { Name = "Verse", Measures = measures }]);
        return sheet;
    }

    private static Voice Events(params List<PlayEvent> events) => new() { PlayEvents = events };

    /// <summary>
    /// A null chord leaves Harmony null, so such an event adds notes to the summary but nothing to
    /// the chord progression.
    /// </summary>
    private static PlayEvent Event(string? chord, params int[] pitches) => new()
    {
        Harmony = chord is null ? null : new() { Chord = chord },
        Notes = pitches.Select(pitch => new Note { Pitch = new() { PitchNumber = pitch } }).ToList(),
    };
}
