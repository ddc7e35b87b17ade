using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

/// <summary>A guitar piece played from memory, and next to it one on the on-screen piano: each follows its own rules.</summary>
public sealed class TwoHighwaysTests : IDisposable
{
    private readonly Sounding _sounding = new();
    private readonly NotesController _guitar, _piano;

    public TwoHighwaysTests()
    {
        _guitar = LayOut(new RunSetup { Mode = PlayMode.Practice, IsRiff = true, IsByHeart = true });
        _piano = LayOut(new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano, IsOnScreen: true) });
        // It is the guitarist's turn, so the piece isn't demonstrated.
        _guitar.Prehear.cancelPlayTrack = _guitar.Prehear.cancelOtherTrack = true;
    }

    public void Dispose() => _sounding.Dispose();

    [Fact]
    public void Each_is_heard_in_its_own_way()
    {
        Follow(.1);
        var heard = DetectionOutput.Silence();
        heard.noteStrikes[55 - DetectionOutput.LowestPitch] = true;
        _guitar.HandleDetectionOutput(heard);
        _piano.HandleDetectionOutput(heard);
        Assert.Equal([NoteView.NoteState.Playing, NoteView.NoteState.Normal], States());

        _piano.HandleVirtualGuitar(55 - 40);
        Assert.Equal([NoteView.NoteState.Playing, NoteView.NoteState.Playing], States());

        NoteView.NoteState[] States() => [_guitar.State.Notes.All[0].state, _piano.State.Notes.All[0].state];
    }

    [Fact]
    public void Each_has_its_own_passes_light_and_time()
    {
        Follow(1);
        Assert.True(_guitar.noteObjects.Length > 1000);
        Assert.Equal(4, _piano.noteObjects.Length);
        // From memory there is no light, and only a microphone causes a delay.
        Assert.Equal((0, 1), (_guitar.State.NoteAlpha, _piano.State.NoteAlpha));
        Assert.Equal(.175f * 2.5f, _guitar.State.Line.Delay, .001f);
        Assert.Equal(0, _piano.State.Line.Delay);
    }

    private NotesController LayOut(RunSetup setup)
    {
        var notes = _sounding.Stage.Stage.Scenes.Add(new NotesController());
        notes.UpdateGameSpeed(2.5f);
        notes.LayoutGuitar(Small(), setup);
        return notes;
    }

    /// <summary>Moves both, starting just before the first note.</summary>
    private void Follow(double seconds)
    {
        for (var t = 0.0; t < seconds; t += 1 / 60.0)
        {
            foreach (var notes in (NotesController[])[_guitar, _piano])
                notes.MovedToOffset((float)(t - .1) * 2.5f - notes.PlayLineXOffset() - PlayLine.Width / 2);
            _sounding.Stage.Step();
        }
    }
}
