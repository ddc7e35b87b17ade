using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>For riffs: rises with each hit and falls with each miss, in all passes. About two perfect passes fill it.</summary>
internal sealed class RiffCharge(RunState run, AdaptiveTempo tempo, double passSeconds, int notesInPass) : Charge
{
    private const double LargestChange = 50;
    private const int MostNotes = 40;

    /// <summary>Slightly more than needed, so that rounding errors don't matter.</summary>
    private const double Full = 100.1;

    // In shorter riffs, hits and misses count less, because they come more often.
    private const double ShortPass = 4;
    private const double ShortPassOfMisses = 4.5;

    /// <summary>Average number of notes in a stroke. They share one miss, so a missed chord of five notes counts once.</summary>
    public float NotesInStroke { get; init; } = 1;

    /// <summary>The best so far, in percent of the sheet's tempo: a full charge at 80 % counts as 80, half a charge as 40.</summary>
    public int Reached { get; private set; }

    private RunSetup Setup => run.Setup;

    private bool IsStrict => Setup.IsMastery || Setup.TargetTempo > 100;

    public override void Hit(NoteObject note)
    {
        var length = Setup.IsExercise ? 1 : passSeconds / Math.Max(passSeconds, ShortPass * tempo.Percentage / 100);
        var gain = Math.Min(length * Full * (Setup.Rules.HasFastCharge ? 2 : 1) / notesInPass, LargestChange);
        Percentage += (float)(Setup.Mode == PlayMode.Drill ? gain / 2 : gain);
        Reached = Math.Max(Reached, tempo.Percentage * Math.Min(Shown, 100) / 100);
    }

    public override void Miss(NoteObject note)
    {
        var weight = (IsStrict ? 250.1 : 200.1) - (Setup.Rules.HasEasyCharge ? 40 : 0);
        var length = passSeconds / Math.Max(passSeconds, ShortPassOfMisses) * 4 * (Setup.Rules.HasFastCharge ? 2 : 1);
        Percentage -= (float)Math.Min(length * Percentage / 100 * weight / Math.Min(notesInPass, MostNotes), LargestChange) / NotesInStroke;
        Percentage = Math.Max(0, Percentage);
    }
}
