/*
 * Checks how StepReader turns a sheet, or a configuration without one, into the steps a player is
 * asked for. The tests build small sheets with TestSheet, read them with different settings and
 * write the steps as short text to compare. Strings count from 0, the highest, to 5, the lowest,
 * and a note reads string/fret, with + between the notes of a chord. One test also passes the
 * steps on to NeckPictures to see how a chord is marked.
 */
using Quenta.Content;
using Quenta.Lessons;
using Quenta.Tests.Highway;

namespace Quenta.Tests.Lessons;

public class StepReaderTests
{
    /// <summary>
    /// The sheet has the note 0/1 twice, the chords 1/0+2/2, 1/0+3/2 and the first one again, and
    /// last 1/0 alone. A lesson drops the repeats, and also the last note, which was part of a
    /// chord. On the screen the chords are split, so 1/0 returns as part of the second one.
    /// </summary>
    [Theory]
    [InlineData("a lesson asks for every pitch once, and for every chord, whole", false, false, LearnType.Default, "0/1 1/0+2/2 1/0+3/2")]
    [InlineData("a trainer for every note", true, false, LearnType.Default, "0/1 0/1 1/0+2/2 1/0+3/2 1/0+2/2 1/0")]
    [InlineData("on the screen a chord is played note by note", false, true, LearnType.ChordsTraining, "0/1 1/0 2/2 1/0 3/2")]
    public void Steps_follow_the_sheet(string _, bool infinity, bool isVirtual, LearnType kind, string expected)
    {
        var sheet = TestSheet.Of(TestSheet.Bar(
            TestSheet.At(0, TestSheet.Note(0, 1)), TestSheet.At(480, TestSheet.Note(0, 1)), TestSheet.At(960, TestSheet.Note(1, 0), TestSheet.Note(2, 2)),
            TestSheet.At(1200, TestSheet.Note(1, 0), TestSheet.Note(3, 2)), TestSheet.At(1440, TestSheet.Note(1, 0), TestSheet.Note(2, 2)), TestSheet.At(1680, TestSheet.Note(1, 0))));

        var steps = StepReader.Read(sheet, new LearnGuitarConfig { infinity = infinity }, kind, isVirtual).Steps;

        Assert.Equal(expected, string.Join(' ', steps.Select(step => string.Join('+', step.Notes.Select(note => $"{note.stringNumber}/{note.fret}")))));
    }

    [Fact]
    public void On_the_screen_the_whole_chord_is_marked_while_its_notes_are_played()
    {
        var sheet = TestSheet.Of(TestSheet.Bar(TestSheet.At(0, TestSheet.Note(1, 0), TestSheet.Note(2, 2)), TestSheet.At(480, TestSheet.Note(3, 2), TestSheet.Note(4, 3))));
        var config = new LearnGuitarConfig { infinity = true };
        var steps = StepReader.Read(sheet, config, LearnType.ChordsTraining, isVirtualGuitar: true).Steps;
        // Split into notes, the two chords give four steps, and steps[3] is the last note of the
        // second chord. Its partner 3/2 stays marked as a part, while nothing of the first chord
        // is shown.
        Assert.Equal([(3, 2, MarkLook.Part), (4, 3, MarkLook.Next)], NeckPictures.Of(steps, steps[3], null, config, hasHand: true).Marks.Select(mark => (mark.String, mark.Fret, mark.Look)));
    }

    [Theory]
    [InlineData(0, "E")]
    [InlineData(6, "Bb")]
    public void A_chord_is_named_as_its_key_is_written(int frets, string expected)
    {
        // The scale of E major, then its chord. Six frets higher, it is B flat major.
        int[] scale = [0, 2, 4, 5, 7, 9, 11];
        var chord = TestSheet.At(960, TestSheet.Note(5, 0), TestSheet.Note(4, 2));
        chord.Harmony = new Harmony { Chord = "[P]" };
        // Seven scale notes, 120 ticks apart, end at 720, before the chord at 960. They give the
        // reader the key, without which Bb could as well be called A#.
        var sheet = TestSheet.Of(TestSheet.Bar([.. scale.Select((fret, i) => TestSheet.At(i * 120, TestSheet.Note(5, fret))), chord]));
        Assert.Equal(expected, StepReader.Read(sheet, new LearnGuitarConfig { shiftNotes = frets }, LearnType.Default, false).Steps[^1].Chord);
    }

    /// <summary>
    /// A finger puts the hand at its fret minus the fingers below it: fret 7 with finger 4 gives 7
    /// - 3 = 4. Without fingers, the lowest fretted note decides and open strings don't count. The
    /// result is at least 1, even where finger 3 at fret 1 would give -1.
    /// </summary>
    [Theory]
    [InlineData("0/3.1 1/5.2", 3)]
    [InlineData("1/5.2 0/7.4", 4)]
    [InlineData("0/0 1/2 2/3", 2)]
    [InlineData("0/0", 1)]
    [InlineData("1/1.3", 1)]
    public void The_fingers_decide_the_position_of_the_hand(string notes, int expected) =>
        Assert.Equal(expected, StepReader.HandPositionOf([.. notes.Split(' ').Select(note => InteractiveNote.At(note[0] - '0', note[2] - '0', note[3..].TrimStart('.')))]));

    /// <summary>
    /// Fret 2 on string 2 is pitch 57. Moved one string up it must rise by five semitones to 62,
    /// which is fret 3 on string 1, not fret 2.
    /// </summary>
    [Fact]
    public void A_pattern_can_move_to_other_strings_with_its_notes()
    {
        var sheet = TestSheet.Of(TestSheet.Bar(TestSheet.At(0, TestSheet.Note(2, 2))));

        var note = StepReader.Read(sheet, new LearnGuitarConfig { shiftStrings = 1 }, LearnType.Default, false).Steps[0].Notes[0];

        // The interval between the second and the third string is only four frets.
        Assert.Equal((1, 3, 62), (note.stringNumber, note.fret, note.pitchNumber));
        Assert.Equal(Technical.OpenStrings[1] + 3, note.pitchNumber);
    }

    /// <summary>
    /// The frets 3 and 0 become 4 and 1, or 8 and 5, and the finger is the distance from the lower
    /// fret plus one: 8 - 5 + 1 = 4. If an open string remains, it gets no finger, and fret 3 takes
    /// finger 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1, "4.4 1.1")]
    [InlineData(0, 5, "8.4 5.1")]
    [InlineData(1, 0, "3.3 0.")]
    public void A_moved_pattern_uses_one_finger_per_fret(int strings, int frets, string expected)
    {
        var sheet = TestSheet.Of(TestSheet.Bar(TestSheet.At(0, TestSheet.Note(5, 3)), TestSheet.At(480, TestSheet.Note(4, 0))));
        var steps = StepReader.Read(sheet, new LearnGuitarConfig { shiftStrings = strings, shiftNotes = frets, infinity = true }, LearnType.EarTraining, false).Steps;
        Assert.Equal(expected, string.Join(' ', steps.SelectMany(step => step.Notes).Select(note => $"{note.fret}.{note.lhFinger}")));
    }

    [Fact]
    public void Without_a_sheet_there_is_one_note_to_play()
    {
        var config = new LearnGuitarConfig();
        // String 2 is tuned to 55, so its fourth fret is 59. With nothing marked, the open string
        // 0 is asked for, which is 64.
        config.activeGuitarStrings[2] = config.activeFretBackgrounds[4] = true;

        Assert.Equal(59, StepReader.Read(config, LearnType.Default, false).Steps.Single().FirstPitch);
        Assert.Equal(64, StepReader.Read(new LearnGuitarConfig(), LearnType.Default, false).Steps.Single().FirstPitch);
    }
}
