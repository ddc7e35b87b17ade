namespace Quenta.Lessons;

/// <summary>Chords one after the other, once each.</summary>
public sealed class ChordWalk(StepSheet sheet) : StepWalk(sheet)
{
    /// <summary>The last chord still rings, and shares strings with the next one.</summary>
    protected override double Rest => .5;
}

/// <summary>A scale note by note. A last drill comes back to its first note.</summary>
public sealed class ScaleWalk(StepSheet sheet, bool isFinalDrill) : StepWalk(sheet)
{
    public override float Charge => Math.Min(1, (float)Count / (Steps.Count + (isFinalDrill ? 1 : 0)));
}

/// <summary>Notes that have to be found in time, until enough were. Who is late loses a part, and is shown the note.</summary>
public abstract class SearchWalk(StepSheet sheet, Random random) : StepWalk(sheet, sheet.IsOnScreen ? 0 : RingTime)
{
    private const double RingTime = .15;
    private const float Gain = .067f;
    private const float Kept = .66f;
    private const int Draws = 20;

    /// <summary>For a note that the player knows already.</summary>
    protected const double TimeToFind = 2;

    private double _secondsLeft = double.PositiveInfinity;
    private float _charge;

    public override float Charge => Math.Min(1, _charge);

    /// <summary>The player is shown what he did not find.</summary>
    public bool IsLate { get; private set; }

    public override bool Step(double seconds)
    {
        if (IsDone || IsLate || (_secondsLeft -= seconds) > 0) return false;
        IsLate = true;
        _charge *= Kept;
        return true;
    }

    /// <summary>From now on the due note has to be found within so many seconds.</summary>
    public void GiveTime(double seconds) => _secondsLeft = seconds;

    /// <summary>The note was found. The next one has all the time until it is given some.</summary>
    protected void Settle(bool earns)
    {
        if (earns && !IsLate) _charge += Gain;
        IsLate = false;
        _secondsLeft = double.PositiveInfinity;
    }

    protected int DrawAny() => random.Next(Steps.Count);

    /// <summary>Another step than the given one, and of another note, if there is one.</summary>
    protected int DrawOther(int index)
    {
        for (var draw = 0; draw < Draws; draw++)
            if (random.Next(Steps.Count) is var other && (Steps[other].FirstPitch - Steps[index].FirstPitch) % 12 != 0)
                return other;
        return DrawAny();
    }
}

/// <summary>Notes by their names: first in order, then at random, with the next one told ahead.</summary>
public sealed class NotesMemoryWalk : SearchWalk
{
    public NotesMemoryWalk(StepSheet sheet, Random random) : base(EachPitchOnce(sheet), random) => Next = Math.Min(1, Steps.Count - 1);

    /// <summary>The names are still learned: all are shown, and nothing is won.</summary>
    public bool IsFirstRound => Count < Steps.Count;

    /// <summary>What comes after the due step.</summary>
    public int Next { get; private set; }

    protected override void GoOn()
    {
        Settle(earns: Count > Steps.Count);
        Index = Count == Steps.Count ? DrawOther(Steps.Count - 1) : Next;
        Next = IsFirstRound ? Math.Min(Count + 1, Steps.Count - 1) : DrawOther(Index);
        GiveTime(TimeToFind);
    }

    private static StepSheet EachPitchOnce(StepSheet sheet) =>
        sheet.Steps.DistinctBy(step => step.FirstPitch).ToList() is { Count: > 1 } steps ? sheet with { Steps = steps } : sheet;
}

/// <summary>Notes that are played to the player, who has to find them by ear. When all are found others come.</summary>
public sealed class EarWalk : SearchWalk
{
    private readonly int[] _asked;

    /// <summary>If the same one never came twice, nobody would need his ears to tell which of the two it is.</summary>
    private readonly bool _isPair;
    private int _place;

    /// <param name="sheet">The notes in question.</param>
    /// <param name="notes">How many are played at once.</param>
    /// <param name="random">Draws them.</param>
    public EarWalk(StepSheet sheet, int notes, Random random) : base(sheet, random)
    {
        // There must be another note left to begin the next round with.
        var pitches = sheet.Steps.Select(step => step.FirstPitch).Distinct().Count();
        _asked = new int[Math.Max(1, Math.Min(notes, pitches - 1))];
        _isPair = pitches == 2;
        Ask(except: -1, first: 0);
    }

    /// <summary>The pitches that are played to the player.</summary>
    public IEnumerable<int> Asked => _asked.Select(index => Steps[index].FirstPitch);

    /// <summary>All were found, and the next ones have not been heard.</summary>
    public bool IsNewRound => _place == 0;

    protected override void GoOn()
    {
        Settle(earns: true);
        _place = (_place + 1) % _asked.Length;
        if (_place == 0 && _isPair) Ask(except: -1, first: DrawAny());
        else if (_place == 0) Ask(except: Steps[Index].FirstPitch, first: DrawOther(Index));
        else
        {
            Index = _asked[_place];
            GiveTime(TimeToFind);
        }
    }

    private void Ask(int except, int first)
    {
        var pitches = new HashSet<int> { except };
        // Every pitch once; the steps behind the drawn one take the place of those that were drawn already.
        for (int i = 0, at = first; i < _asked.Length; i++, at = DrawOther(at))
        {
            for (var tries = 0; !pitches.Add(Steps[at].FirstPitch) && tries < Steps.Count; tries++) at = (at + 1) % Steps.Count;
            _asked[i] = at;
        }
        Index = _asked[0];
    }
}
