using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The score of the current pass. It starts over with the next one.</summary>
internal sealed class PassScore(RunState run)
{
    private int _pass = -1;

    public GameScoreObject Counts { get; } = new();

    /// <summary>The number of hits in all passes.</summary>
    public int Hits { get; private set; }

    /// <summary>At least one note of this pass was visible before it was played.</summary>
    public bool HasShownNotes { get; private set; }

    public int Total => Counts.GetTotalScore(100);

    /// <summary>The share of the score that the current mode requires. 1 is enough.</summary>
    public float Share => Math.Min(1,
        run.Setup.IsMastery ? Total / (float)GameScoreObject.PerfectedScoreLimit
        : run.Setup.TargetTempo > 100 ? Total / (float)GameScoreObject.MasteredScoreLimit
        : 1);

    public void Count(NoteObject note, GameScoreType type)
    {
        if (note.noteIndex.seq != _pass) Reset();
        _pass = note.noteIndex.seq;
        Counts.IncrementCount(type);
        if (type <= GameScoreType.Late) Hits++;
        HasShownNotes |= !run.Setup.IsByHeart;
    }

    public void Reset()
    {
        Counts.Reset();
        HasShownNotes = false;
    }

    public static GameScoreType TypeOf(NotePlayedTiming timing) => timing switch
    {
        NotePlayedTiming.Early => GameScoreType.Early,
        NotePlayedTiming.Late => GameScoreType.Late,
        _ => GameScoreType.Great,
    };
}
