/*
 * Checks how NotesParser.InfoFromSong lays a sheet out along the highway. Ticks and tempo give
 * seconds, and seconds times Options.Speed give the units of the expected positions. The tests
 * build small sheets with the TestSheet helpers, parse them and compare the arrays in the returned
 * info. At tempo 120 a quarter lasts .5 seconds and is 1.25 units long, so a 4/4 bar takes 5
 * units.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class NotesParserTests : IDisposable
{
    /// <summary>
    /// Tests vary this through `with`, which makes a copy, so the shared value stays as it is.
    /// </summary>
    private static readonly SheetOptions Options = new() { Speed = 2.5f };

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so none inherits the
    /// installation of another.
    /// </summary>
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Places_notes_beats_and_ball_along_the_highway()
    {
        var info = NotesParser.InfoFromSong(Small(), Options);

        Assert.Equal([0, 1.25f, 5, 5], info.noteObjects.Select(note => note.startPosition));
        Assert.Equal([1.25f, 2.5f], info.noteObjects[..2].Select(note => note.size.X));
        Assert.Equal([1, 2, 3, 4], info.noteObjects.Select(note => note.noteNumber));
        Assert.Equal([false, false, false, true], info.noteObjects.Select(note => note.lastNoteInSequence));
        // One mark per stroke, not per note: the two notes at 5 share theirs.
        Assert.Equal([0, 1.25f, 5], info.playEventIndicatorObjects.Select(mark => mark.startPosition));

        // Two measures before the first one, two with notes, one after them.
        Assert.Equal(Enumerable.Range(0, 20).Select(beat => -10 + 1.25f * beat), info.beatIndicatorObjects.Select(beat => beat.startPosition));
        // The measure at -5 is not marked, although it lies between the marked ones at -10 and 0.
        Assert.Equal([-10, 0, 5, 10], info.beatIndicatorObjects.Where(beat => beat.isFirstBeatInMeasure).Select(beat => beat.startPosition));
        Assert.Equal(0, Assert.Single(info.beatIndicatorObjects, beat => beat.isFirstBeat).startPosition);

        Assert.Equal([-1000, -10, 0, 1.25f, 5, 20], info.ballPath.X);
        Assert.Equal(4, info.totalDurationSeconds);
        Assert.Equal(120, info.startTempo);
    }

    /// <summary>
    /// The last case shows that 6/8 has two beats, not six: at tempo 60 the bar lasts 3 seconds, or
    /// 7.5 units, and each beat takes three eighths.
    /// </summary>
    [Theory]
    [InlineData(120, 4, 4, 5, "3 1 2 1")]
    [InlineData(90, 3, 4, 5, "3 2 1")]
    [InlineData(60, 6, 8, 7.5, "3 1")]
    public void Counts_beats_by_the_time_signature(int tempo, int beats, int beatType, float width, string shades)
    {
        var info = NotesParser.InfoFromSong(Of(Bar(tempo, beats, beatType, At(0, Note(0, 0)))), Options);
        // The margin of .001 absorbs rounding, so that the first beat at 0 is kept and that of the
        // next measure is not.
        var measure = info.beatIndicatorObjects.Where(beat => beat.startPosition >= -.001f && beat.startPosition < width - .001f).ToList();

        Assert.Equal(shades, string.Join(' ', measure.Select(beat => beat.shade)));
        Assert.Equal(width, measure.Sum(beat => beat.width), 3);
    }

    [Fact]
    public void Joins_tied_notes_within_each_pass()
    {
        // The ties chain a to b to c, three quarters on one pitch, so a single note of 3 * 1.25 =
        // 3.75 units remains. The slur from a reaches d, which starts at 3.75.
        Note first = Note(2, 0, id: "a"), second = Note(2, 0, id: "b"), third = Note(2, 0, id: "c"), slurred = Note(2, 2, id: "d");
        first.Tie = new NoteRef { Id = "b" };
        second.Tie = new NoteRef { Id = "c" };
        first.Slur = new NoteRef { Id = "d" };
        var sheet = Of(Bar(At(0, first), At(480, second), At(960, third), At(1440, slurred)));

        var info = NotesParser.InfoFromSong(sheet, Options with { Repeats = 2 });

        Assert.Equal([0, 3.75f, 5, 8.75f], info.noteObjects.Select(note => note.startPosition));
        Assert.Equal([3.75f, 1.25f, 3.75f, 1.25f], info.noteObjects.Select(note => note.size.X));
        Assert.Equal([0, 3.75f, 0, 3.75f], info.noteObjects.Select(note => note.slurWidth));
        // The number after the underscore is the pass. Ids must differ between passes although
        // both come from the same sheet notes.
        Assert.Equal(["a_0-0", "d_0-0", "a_1-0", "d_1-0"], info.noteObjects.Select(note => note.noteIndex.id));
        Assert.Equal(2, info.sequenceNoteCount);
        Assert.Equal(2, info.noteObjectsOneIter.Length);
    }

    [Fact]
    public void Marks_muted_and_accented_strokes_on_one_note()
    {
        var stroke = At(0, Note(3, 2), Note(2, 2), Note(1, 2));
        stroke.Harmony = new Harmony { Chord = "[P]m", Mute = MuteType.Palm, Accent = 1 };
        var dead = At(480, Note(3, 0), Note(2, 0));
        dead.Harmony = new Harmony { Mute = MuteType.Lift };

        var info = NotesParser.InfoFromSong(Of(Bar(stroke, dead)), Options with { SubFrets = 2 });

        // A palm mute marks the first note of the stroke and the accent its last one, while a dead
        // stroke marks both of its notes.
        Assert.Equal([1, -1, -1, 2, 2], info.noteObjects.Select(note => note.mute));
        Assert.Equal([0, 0, 1, 0, 0], info.noteObjects.Select(note => note.accent));
        // SubFrets lowers the pitch: fret 2 less 2 gives the open strings 50, 55 and 59. Both dead
        // notes get 27, whatever their string.
        Assert.Equal([50, 55, 59, 27, 27], info.noteObjects.Select(note => note.pitchNumber));
        Assert.Equal("Dm", Assert.Single(info.chordObjects).text);
    }

    [Fact]
    public void Repeats_drills_once_and_riffs_until_they_are_long_enough()
    {
        Assert.Equal(2, NotesParser.InfoFromSong(Small(), Options with { Setup = new RunSetup { Mode = PlayMode.Drill } }).repeatedSequences);

        var info = NotesParser.InfoFromSong(Small(), Options with { Setup = new RunSetup { IsRiff = true, IsByEar = true } });

        // Passes of 4 seconds: the one that starts at 116 is beyond 115.
        Assert.Equal(29, info.repeatedSequences);
        // Here noteObjectsOneIter holds the notes of all 29 passes, 29 * 4 = 116, while
        // oneIterLength is still the 4 seconds of a single pass.
        Assert.Equal(116, info.noteObjectsOneIter.Length);
        Assert.Equal(4, info.oneIterLength);
    }

    [Fact]
    public void Leaves_out_silent_measures()
    {
        var silent = Bar(0, 4, 4, At(0, Note(0, 0)));
        var hidden = Bar(At(0, Note(0, 0)));
        hidden.Number = -1;

        var info = NotesParser.InfoFromSong(Of(silent, hidden, Bar(At(0, Note(0, 0)), At(480, Note(0, 1)))), Options with { Tempo = 60 });

        // Only the third bar gives notes, and it starts at 0, so the bars left out take no room.
        // At tempo 60 a beat is 2.5 units.
        Assert.Equal([0, 2.5f], info.noteObjects.Select(note => note.startPosition));
        Assert.Equal((3, 60, 4f), (info.oneIterMeasureCount, info.startTempo, info.totalDurationSeconds));
        Assert.Empty(NotesParser.InfoFromSong(Of(), Options).noteObjects);
    }
}
