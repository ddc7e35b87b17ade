using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Highway;

namespace Quenta.Tests.Game;

/// <summary>The rules of a run, on a highway that no screen surrounds.</summary>
public sealed class RunTests : IDisposable
{
    private readonly Sounding _sounding = new();
    private readonly NotesController _notes;
    private readonly List<RunEnd> _ends = [];
    private readonly List<RunAdvice> _advice = [];

    public RunTests() => _notes = _sounding.Stage.Stage.Scenes.Add(new NotesController());

    public void Dispose() => _sounding.Dispose();

    /// <summary>What Go offers while the piece is heard, while it is played, and when it is passed; and how the run ends after it.</summary>
    [Theory]
    [InlineData(PlayMode.Play, false, RunOffer.None, RunOffer.None, null)]
    [InlineData(PlayMode.Practice, true, RunOffer.Go, RunOffer.ListenAgain, RunOffer.Next)]
    [InlineData(PlayMode.Drill, true, RunOffer.Go, RunOffer.ListenAgain, RunOffer.Next)]
    [InlineData(PlayMode.Drill, false, RunOffer.Go, RunOffer.None, null)]
    public void Go_leads_on_through_every_way_to_play(PlayMode mode, bool isRiff, RunOffer first, RunOffer playing, RunOffer? passed)
    {
        var run = Begin(new RunSetup { Mode = mode, IsRiff = isRiff });
        Assert.Equal(first, run.Offer);
        run.Go();
        Assert.Equal((RunPhase.Playing, playing), (run.Phase, run.Offer));
        if (passed is null) return;

        for (var pass = 0; pass < 4 && run.Phase == RunPhase.Playing; pass++) Play(run, pass, static _ => true);
        Assert.Equal((RunPhase.Passed, passed), (run.Phase, run.Offer));
        run.Go();
        Assert.Equal([RunEnd.Finished], _ends);
    }

    private Run Begin(RunSetup setup)
    {
        var run = new Run(_notes, setup with { Piece = new Annotation { Id = "song.1.annotation.0", Inline = TestSheet.Small() } }) { Ended = _ends.Add, Advised = _advice.Add };
        run.Begin();
        return run;
    }

    private void Play(Run run, int pass, Predicate<NoteObject> hits)
    {
        foreach (var note in _notes.noteObjects.Where(note => note.noteIndex.seq == pass))
            if (hits(note)) run.NotesControllerNoteGotPlayed(note, NotePlayedTiming.Great, isRealHit: true);
            else run.NotesControllerNoteGotMissed(note);
    }
}
