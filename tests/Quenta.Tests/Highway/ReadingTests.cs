/*
 * Checks the painted screen by looking for texts and colours in it, so a test fails when something
 * is drawn in the wrong place or can't be recognised. The highway tests call LayOut, which builds
 * a highway and moves it to its first notes, and then make a Reader of the stage. The test of the
 * hint starts a whole Run instead, and reads the texts of the labels.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

/// <summary>What a player reads on the painted screen.</summary>
public sealed class ReadingTests : IDisposable
{
    /// <summary>
    /// Distance per second. LayOut gives it to the highway and MoveTo multiplies by it, so both
    /// must use the same value.
    /// </summary>
    private const float Speed = 2.5f;

    private static readonly string[] Numbers = [.. Enumerable.Range(0, 13).Select(number => $"{number}")];

    private readonly Sounding _sounding = new();

    private Headless Stage => _sounding.Stage;

    public void Dispose() => _sounding.Dispose();

    /// <summary>Six frets from the highest string, which is at the top, to the lowest.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_fret_is_on_its_string(bool isOnScreen)
    {
        // The frets all differ, so two swapped strings would change the order of the texts.
        int[] frets = [3, 1, 5, 2, 4, 6];
        LayOut(new RunSetup { Instrument = new PlayerInstrument(IsOnScreen: isOnScreen) }, At(0, [.. frets.Select((fret, line) => Note(line, fret))]));
        var reader = new Reader(Stage);
        var heads = reader.Find(Look.TypeFret, Look.TextMain, Numbers);
        Assert.Equal("3 1 5 2 4 6", string.Join(' ', heads.Select(head => head.Text)));
        if (!isOnScreen) return;
        // Each of them is in the column with its number.
        var columns = reader.Find(Look.TypeHeading, Look.TextSoft, Numbers).ToDictionary(column => column.Text, column => column.X);
        Assert.All(heads, head => Assert.Equal(columns[head.Text], head.X, 3f));
    }

    /// <summary>The chord is above the neck. The stroke's sign is at the lower edge of the note: a wedge for up, and an open box for down.</summary>
    [Theory]
    [InlineData(StrokeDirection.Up)]
    [InlineData(StrokeDirection.Down)]
    public void Chord_finger_and_stroke_are_readable(StrokeDirection stroke)
    {
        // Finger and fret are different digits, so one painted in place of the other is noticed.
        var note = Note(1, 3);
        (note.Technical.Finger, note.Technical.StrokeDirection) = ("4", stroke);
        var chord = At(0, note);
        chord.Harmony = new Harmony { Chord = "Am" };
        LayOut(new RunSetup(), chord);
        var reader = new Reader(Stage);
        var head = Assert.Single(reader.Find(Look.TypeFret, Look.TextMain, Numbers));
        Assert.Single(reader.Find(Look.TypeFret, Look.TextMain, "Am"));
        Assert.Equal("4", Assert.Single(reader.Find(Look.TypeLabel with { Weight = Look.WeightTitle }, Look.TextMain, Numbers)).Text);
        // Both points are 22 below the head's middle, one of them 4 further left. The wedge is
        // redder in its middle; the open box isn't.
        Assert.Equal(stroke == StrokeDirection.Up, reader[head.X, head.Y + 22].Red > reader[head.X - 4, head.Y + 22].Red);
    }

    /// <summary>The places are counted in staff lines from the highest one, and there is room for one between the staves.</summary>
    [Fact]
    public void Every_note_is_on_its_line()
    {
        (int Pitch, int Hand, float Line)[] notes = [(77, 1, 0), (64, 1, 4), (60, 1, 5), (57, 2, 6), (47, 2, 9), (43, 2, 10)];
        LayOut(new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano) }, [.. notes.Select((note, beat) => At(beat * Quarter, Key(note.Pitch, note.Hand)))]);
        var reader = new Reader(Stage);
        const int keys = 560;
        // Goes down one column and keeps a row only if the row above has another colour, so a
        // thick line counts once. Two staves give 10.
        var lines = Enumerable.Range(100, keys - 100).Where(y => Reader.AreAlike(reader[20, y], Look.SheetLine) && !Reader.AreAlike(reader[20, y - 1], Look.SheetLine)).ToList();
        Assert.Equal(10, lines.Count);
        // The distance from the top line, divided by the space between two lines, is the place:
        // middle C gives 5, as the lower staff starts at 6. Notes are found by colour, so their
        // pitches need different ones.
        Assert.All(notes, note => Assert.Equal(note.Line, (reader.MiddleOf(VadColorUtility.GetNoteColor(note.Pitch, useBaseColor: false), keys) - lines[0]) / (lines[1] - lines[0]), .2f));
    }

    [Theory]
    [InlineData("♯", 66)]
    [InlineData("♭", 70)]
    public void The_note_that_waits_shows_its_sign_and_its_key(string sign, int pitch)
    {
        var note = Key(pitch, 1);
        note.Pitch.Alter = sign == "♯" ? 1 : -1;
        // The second note is half a bar later, so only the first one is waiting.
        LayOut(new RunSetup { Mode = PlayMode.Drill, IsInstantPause = true, Instrument = new PlayerInstrument(Instrument.Piano) }, At(0, note), At(2 * Quarter, Key(60, 1)));
        Assert.Equal(sign, Assert.Single(new Reader(Stage).Find(Look.TypeHeading, Look.TextMain, "♯", "♭")).Text);
        Assert.Equal([pitch], Enumerable.Range(0, 128).Where(Stage.Stage.Find<Keyboard>()!.IsDown));
    }

    [Theory]
    [InlineData(-.2, "Early")]
    [InlineData(0, "Great")]
    [InlineData(.2, "Late")]
    public void The_word_says_when_the_player_struck(double second, string word)
    {
        var highway = LayOut(new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: true) }, At(0, Key(60, 1)));
        // Time advances in steps of .02, so just one step is within .01 of the wanted second. The
        // loop ends about .2 seconds after the hit is shown, or at the latest when the time
        // reaches 1.
        for (var time = -.5; time < 1 && FrameTime.Now < highway.State.Notes.All[0].ShowsHitAt + .2; time += .02)
        {
            MoveTo(highway, time);
            // Counted from pitch 40, so 20 strikes the note's 60.
            if (Math.Abs(time - second) < .01) highway.HandleVirtualGuitar(20);
            Stage.Step(.02);
        }
        var reader = new Reader(Stage);
        // Looks for all three words in each tone, so a second word on the screen would fail too.
        Assert.Equal(word, Assert.Single(((SKColor[])[Look.WordEarly, Look.TimingGreat, Look.WordLate]).SelectMany(tone => reader.Find(Look.TypeStrong, tone, "Early", "Great", "Late"))).Text);
    }

    [Fact]
    public void A_player_who_hesitates_is_told_string_and_fret()
    {
        var run = new Run(Stage.Stage.Scenes.Add(new NotesController()), new RunSetup { Mode = PlayMode.Drill, IsInstantPause = true, Piece = new Annotation { Inline = Of(Bar(At(0, Note(1, 3)))) } });
        run.Begin();
        run.Go();
        // Nothing is played during these frames, so the hint comes from waiting alone. String 1 of
        // the note is string 2 in the text, which counts from 1.
        for (var frame = 0; frame < 600; frame++)
        {
            Stage.Step();
            run.Step();
        }
        Assert.Contains("Play string 2, fret 3", Stage.Stage.All().OfType<Label>().Select(label => RichText.Plain(label.Text)));
    }

    private static Note Key(int pitch, int hand) => new() { Duration = Quarter / 2, Pitch = new Pitch { PitchNumber = pitch }, Technical = new Technical { HandNumber = hand } };

    /// <summary>
    /// Brings a moment of the piece to the play line, whose offset and half width are therefore
    /// subtracted. One second later is 2.5 further.
    /// </summary>
    private static void MoveTo(NotesController highway, double second) => highway.MovedToOffset((float)second * Speed - highway.PlayLineXOffset() - PlayLine.Width / 2);

    /// <summary>Lays out a piece, and shows it when its first notes are due.</summary>
    private NotesController LayOut(RunSetup setup, params PlayEvent[] events)
    {
        var highway = Stage.Stage.Scenes.Add(new NotesController());
        highway.UpdateGameSpeed(Speed);
        highway.LayoutGuitar(Of(Bar(events)), setup);
        Stage.Run(1);
        // Stops .02 seconds, or .05 in distance, before the first note.
        MoveTo(highway, -.02);
        Stage.Run(.1);
        return highway;
    }
}
