using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class PrehearTests : IDisposable
{
    private const float Speed = 2.5f;

    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly SilentAudioOutput _output = new() { Played = [] };
    private readonly GameLog _game = new();
    private readonly NotesController _notes;

    public PrehearTests()
    {
        Device.Audio = _output;
        _notes = _headless.Stage.Scenes.Add(new NotesController { Delegate = _game });
        _notes.Run.hasSeenTimingTest = true;
        _notes.UpdateGameSpeed(Speed);
    }

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
        Device.Audio = new SilentAudioOutput();
    }

    [Theory]
    [InlineData(100, 2.0, 2.5, 4)]
    [InlineData(50, 2.0, 3.0, 6)]
    public void SoundsTheNotesInTime(int tempo, double first, double second, double third)
    {
        _notes.Run.actualGameSpeedPercentage = tempo;
        Play();
        _headless.Run(12);

        // The melody's guitar, in the order of play; the last two notes are a chord.
        Assert.Equal([55, 57, 60, 64], Heard("guitar-melody").Select(sound => Pitch(sound.Clip)));
        Assert.Equal([first, second, third, third], Heard("guitar-melody").Select(sound => sound.Time), new Within(.002));
        Assert.Equal(1, _game.PrehearsFinished);
        Assert.True(_notes.Prehear.cancelPlayNotes);
    }

    [Fact]
    public void StandsStillInAPause()
    {
        Play();
        _headless.Run(1);
        _notes.Prehear.pausePrehear = true;
        _headless.Run(3);
        _notes.Prehear.pausePrehear = false;
        _headless.Run(1.2);
        Assert.Equal(5, Assert.Single(Heard("guitar-melody")).Time, .02);
    }

    [Fact]
    public void CountsInAfterAJump()
    {
        Play();
        _headless.Run(.5);
        // Half of the piece: its second bar, which begins with the chord.
        _notes.SetNewSongPosition(.5f, 0, 1, countsAloud: true);
        Assert.Equal(2, _notes.GetPrehearSongTime(), .01);
        _headless.Run(3);

        var clicks = Heard("metronome").Concat(Heard("ClosedHiHat")).Select(sound => sound.Time).ToList();
        Assert.Equal([1.5, 2, 2.5], clicks, new Within(.05));
        Assert.Equal([60, 64], Heard("guitar-melody").Select(sound => Pitch(sound.Clip)));
        Assert.Equal(2.5, Heard("guitar-melody").First().Time, .06);
    }

    [Fact]
    public void IsSilentWhenMutedButShowsTheNotes()
    {
        _notes.Prehear.mutePrehearNotes = true;
        Play();
        _notes.MovedToOffset(0);
        _headless.Run(8);
        Assert.Empty(_output.Played!);
        Assert.True(_notes.State.Notes.All[0].HasFlashed);
        Assert.Equal(1, _game.PrehearsFinished);
    }

    [Theory]
    [InlineData(0, 0, .1907)]
    [InlineData(0, 1, .3051)]
    [InlineData(100, 0, .3813)]
    public void IsAsLoudAsTheSheetSays(int velocity, int accent, float expected)
    {
        using var player = new NotePlayer(ownGain: 1.3f);
        Assert.Equal(expected, player.VolumeOf(new NoteObject { velocity = velocity, accent = accent }, isOwn: true), .0001f);
    }

    [Fact]
    public void ClicksWithTheBeatButNotAtOnce()
    {
        GameInfo.metronomeEnabled = true;
        _notes.LayoutGuitar(Small(), new RunLayout());
        Load(Samples.Metronome, Samples.MetronomeFirst);
        // From just before the first beat through the first bar.
        for (var x = -.5f; x < 5.5f; x += .1f) _notes.MovedToOffset(x - _notes.PlayLineXOffset() - PlayLine.Width / 2 - Speed * GameInfo.GetDetectionDelay());
        Assert.Equal(["first", "metronome", "metronome", "metronome", "first"], _output.Played!.Select(sound => sound.Clip.Name.Contains("first") ? "first" : "metronome"));
        Assert.Equal(1, _game.Loops);

        _output.Played!.Clear();
        _notes.MovedToOffset(-5);
        Assert.Empty(_output.Played);
    }

    private void Play()
    {
        GameInfo.playMode = PlayMode.Drill;
        _notes.LayoutGuitar(Small(), new RunLayout { Repeats = 1 });
        Load([Samples.Metronome, Samples.ClosedHiHat, .. _notes.noteObjects.Select(note => Samples.NoteOf(note, isMelody: true)!)]);
    }

    private static void Load(params Sample[] samples) => Assert.All(samples, sample => SpinWait.SpinUntil(() => sample.Clip is not null, 10_000));

    private IEnumerable<(double Time, AudioClip Clip, float Volume)> Heard(string name) => _output.Played!.Where(sound => sound.Clip.Name.Contains(name + "/") || sound.Clip.Name.Contains(name + ".ogg"));

    private static int Pitch(AudioClip clip) => int.Parse(Path.GetFileNameWithoutExtension(clip.Name));

    private sealed class Within(double tolerance) : IEqualityComparer<double>
    {
        public bool Equals(double x, double y) => Math.Abs(x - y) <= tolerance;

        public int GetHashCode(double value) => 0;
    }
}
