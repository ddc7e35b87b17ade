namespace Quenta.Lessons;

/// <summary>A series of chords, each played once.</summary>
public sealed class ChordWalk(StepSheet sheet) : StepWalk(sheet)
{
    /// <summary>The last chord still rings, and shares strings with the next one. On the screen, only presses are heard.</summary>
    protected override double Rest => Sheet.IsOnScreen ? 0 : .5;
}

/// <summary>A scale, note by note. The last drill ends on its first note again.</summary>
public sealed class ScaleWalk(StepSheet sheet, bool isFinalDrill) : StepWalk(sheet)
{
    public override float Charge => Math.Min(1, (float)Count / (Steps.Count + (isFinalDrill ? 1 : 0)));
}

/// <summary>Notes to find in time, until the charge is full. A player who is late loses part of it, and is shown the note.</summary>
public abstract class SearchWalk(StepSheet sheet, Random random) : StepWalk(sheet, sheet.IsOnScreen ? 0 : RingTime)
{
    private const double RingTime = .15;
    private const float Gain = .067f;
    private const float Kept = .66f;
    private const int Draws = 20;

    /// <summary>Seconds that it takes at most to recognize a note that was struck in time.</summary>
    private const double TimeToRecognize = .4;

    /// <summary>For a note that the player already knows.</summary>
    protected const double TimeToFind = 2;

    private readonly bool _isPair = sheet.Steps.DistinctBy(step => step.FirstPitch % 12).Count() <= 2;
    private double _secondsLeft = double.PositiveInfinity;
    private bool _isHeardOut;
    private float _charge;

    public override float Charge => Math.Min(1, _charge);

    /// <summary>Time is up, and the note is shown.</summary>
    public bool IsLate { get; private set; }

    /// <summary>The number of notes in a row that the player has found too late.</summary>
    public int LateInARow { get; private set; }

    public override bool Step(double seconds)
    {
        if (IsDone || IsLate || (_secondsLeft -= seconds) > 0) return false;
        if (IsUndecided && !_isHeardOut)
        {
            _isHeardOut = true;
            _secondsLeft = TimeToRecognize;
            return false;
        }
        IsLate = true;
        _charge *= Kept;
        return true;
    }

    /// <summary>Starts a countdown in seconds for the current note.</summary>
    public void GiveTime(double seconds) => (_secondsLeft, _isHeardOut) = (seconds, false);

    /// <summary>The note was found. There is no time limit for the next one until it gets one.</summary>
    protected void Settle(bool earns)
    {
        if (earns && !IsLate) _charge += Gain;
        LateInARow = earns && IsLate ? LateInARow + 1 : 0;
        IsLate = false;
        GiveTime(double.PositiveInfinity);
    }

    protected int DrawAny() => random.Next(Steps.Count);

    /// <summary>Draws a step with a different note. Two notes would only alternate, so either of them can follow.</summary>
    protected int DrawOther(int index)
    {
        if (_isPair) return DrawAny();
        for (var draw = 0; draw < Draws; draw++)
            if (random.Next(Steps.Count) is var other && (Steps[other].FirstPitch - Steps[index].FirstPitch) % 12 != 0)
                return other;
        return DrawAny();
    }
}

/// <summary>Notes by name: first in order, then at random. The name of the next one is shown ahead.</summary>
public sealed class NotesMemoryWalk : SearchWalk
{
    public NotesMemoryWalk(StepSheet sheet, Random random) : base(EachPitchOnce(sheet), random) => Next = Math.Min(1, Steps.Count - 1);

    /// <summary>The player is still learning the names: all notes are shown, and the charge doesn't grow.</summary>
    public bool IsFirstRound => Count < Steps.Count;

    /// <summary>The index of the step after the current one.</summary>
    public int Next { get; private set; }

    /// <summary>If the same note follows, one pluck must not count twice.</summary>
    protected override double Rest => !IsFirstRound && Steps[Next] == Current ? .3 : 0;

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

/// <summary>The program plays some notes, and the player finds them by ear. Then come others.</summary>
public sealed class EarWalk : SearchWalk
{
    private readonly int[] _asked;

    /// <summary>With only two notes, the same one may come twice. Otherwise, the player could tell the next one without listening.</summary>
    private readonly bool _isPair;
    private int _place;

    /// <param name="sheet">The notes to choose from.</param>
    /// <param name="notes">The number of notes played in a row.</param>
    public EarWalk(StepSheet sheet, int notes, Random random) : base(sheet, random)
    {
        // Leave out at least one note, so that the next round can start with a different one.
        var pitches = sheet.Steps.Select(step => step.FirstPitch).Distinct().Count();
        _asked = new int[Math.Max(1, Math.Min(notes, pitches - 1))];
        _isPair = pitches == 2;
        Ask(except: -1, first: 0);
    }

    /// <summary>The pitches that the player has to find.</summary>
    public IReadOnlyList<int> Asked => [.. _asked.Select(index => Steps[index].FirstPitch)];

    /// <summary>The number of the current note among those that were played, from 1 on.</summary>
    public int Place => _place + 1;

    /// <summary>The player has found all notes, and the next ones haven't been played yet.</summary>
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
        // Use each pitch only once: if the drawn one is taken, use the next step that isn't.
        for (int i = 0, at = first; i < _asked.Length; i++, at = DrawOther(at))
        {
            for (var tries = 0; !pitches.Add(Steps[at].FirstPitch) && tries < Steps.Count; tries++) at = (at + 1) % Steps.Count;
            _asked[i] = at;
        }
        Index = _asked[0];
    }
}
