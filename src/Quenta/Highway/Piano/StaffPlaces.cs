using System.Numerics;

namespace Quenta.Highway;

/// <summary>
/// Decides where heads and finger numbers go, so that none covers another. Places are to the right of a note's time and below its line,
/// in the lengths of <see cref="StaffNoteArt"/>.
/// </summary>
internal sealed class StaffPlaces
{
    /// <summary>The distance between a stem and the center of a head on its other side.</summary>
    private const float Aside = 36;

    /// <summary>The distance between a line and the space next to it.</summary>
    private const float Step = StaffNoteArt.PlainSpace / 2;

    // Half the size of a head, and in design pixels that of a number.
    private static readonly Vector2 Head = new(20, 16);
    private static readonly Vector2 Number = new(5, 6);

    /// <summary>Nothing further away can be in the way.</summary>
    private const float Reach = 120;

    private readonly Dictionary<NoteObject, (float Head, Vector2 Number)> _places = [];

    /// <summary>Notes that would cover their neighbor in a chord. They go on the other side of the stem, and have none of their own.</summary>
    private readonly HashSet<NoteObject> _aside = [];

    private readonly Vector2 _number;

    // The usual places of a number: above the head, or to the left of it in a chord.
    private readonly Vector2 _above;
    private readonly Vector2 _left;

    private readonly List<Vector2> _heads = [];
    private readonly List<Vector2> _numbers = [];
    private int _firstHead;
    private int _firstNumber;

    /// <param name="unit">Design pixels for a unit of the highway.</param>
    /// <param name="scale">Design pixels for a length of 1.</param>
    public StaffPlaces(IEnumerable<NoteObject> notes, float unit, float scale)
    {
        _number = Number / scale;
        _above = new Vector2(-8, -Head.Y - _number.Y - 4);
        _left = new Vector2(-Head.X - _number.X - 9, 0);
        var moments = notes.GroupBy(note => note.startPosition).OrderBy(moment => moment.Key)
            .Select(moment => (X: moment.Key * unit / scale, Hands: moment.GroupBy(IsRight).Select(hand => hand.OrderByDescending(note => note.pitchNumber).ToArray()).ToArray())).ToList();
        foreach (var (x, hands) in moments)
        {
            foreach (var hand in hands) PutAside(hand);
            var shift = hands.Length == 2 && hands[0].Any(note => Array.Exists(hands[1], other => AreNeighbors(note, other))) ? -Aside : 0;
            foreach (var note in hands.SelectMany(hand => hand))
            {
                var head = (_aside.Contains(note) ? IsRight(note) ? Aside : -Aside : 0) + (IsRight(note) ? 0 : shift);
                _places[note] = (head, default);
                _heads.Add(new Vector2(x + head, HeightOf(note)));
            }
        }
        foreach (var (x, hands) in moments)
        {
            var heads = hands.SelectMany(hand => hand).Select(note => PlaceOf(note, x)).ToArray();
            foreach (var hand in hands) PlaceNumbers(x, hand, heads);
        }
    }

    public bool HasStem(NoteObject note) => !_aside.Contains(note);

    public float HeadOf(NoteObject note) => _places[note].Head;

    /// <summary>The center of the finger number, from the center of the head.</summary>
    public Vector2 NumberOf(NoteObject note) => _places[note].Number;

    private static bool IsRight(NoteObject note) => note.handNumber == 1;

    private static float HeightOf(NoteObject note) => -note.position.Y * Step;

    private static bool AreNeighbors(NoteObject note, NoteObject other) => Math.Abs(note.position.Y - other.position.Y) <= 1;

    /// <summary>Of two neighbors, the upper one moves aside if the stem goes up, and the lower one if it goes down.</summary>
    private void PutAside(NoteObject[] chord)
    {
        var fromStem = IsRight(chord[0]) ? chord.Reverse().ToArray() : chord;
        for (var i = 1; i < fromStem.Length; i++)
            if (AreNeighbors(fromStem[i], fromStem[i - 1]) && !_aside.Contains(fromStem[i - 1]))
                _aside.Add(fromStem[i]);
    }

    /// <summary>Takes the first choice unless something is in the way there.</summary>
    private void PlaceNumbers(float x, NoteObject[] chord, Vector2[] together)
    {
        var fingered = Array.FindAll(chord, note => note.finger.Length > 0);
        if (fingered.Length == 0) return;
        while (_heads[_firstHead].X < x - Reach) _firstHead++;
        while (_firstNumber < _numbers.Count && _numbers[_firstNumber].X < x - 2 * Reach) _firstNumber++;
        var heads = Array.ConvertAll(fingered, note => PlaceOf(note, x));
        var beside = Array.ConvertAll(heads, head => new Vector2(together.Where(other => Math.Abs(other.Y - head.Y) < Head.Y + _number.Y).Min(other => other.X), head.Y) + _left);
        var choices = Choices(heads, beside, IsRight(chord[0]), chord.Length > 1);
        var best = choices.FirstOrDefault(places => Array.TrueForAll(places, place => Covered(place) == 0)) ?? choices.MinBy(places => places.Sum(Covered))!;
        for (var i = 0; i < fingered.Length; i++) _places[fingered[i]] = (_places[fingered[i]].Head, best[i] - heads[i]);
        _numbers.AddRange(best);
    }

    /// <param name="beside">To the left of the head, and of its neighbor if that is there.</param>
    private IEnumerable<Vector2[]> Choices(Vector2[] heads, Vector2[] beside, bool isRight, bool isChord)
    {
        yield return isChord ? beside : [heads[0] + _above];
        // In a row above the right hand, or below the left one.
        var line = new Vector2(0, 2 * _number.Y + 1);
        yield return isRight ? [.. heads.Select((_, i) => heads[0] + _above - line * (heads.Length - 1 - i))] : [.. heads.Select((_, i) => heads[^1] - _above + line * i)];
        if (isChord) yield break;
        yield return beside;
        yield return [heads[0] - _above];
    }

    private Vector2 PlaceOf(NoteObject note, float x) => new(x + _places[note].Head, HeightOf(note));

    /// <summary>How many heads and numbers a number here would touch.</summary>
    private int Covered(Vector2 number)
    {
        var count = 0;
        for (var i = _firstHead; i < _heads.Count && _heads[i].X < number.X + Reach; i++)
            if (Touches(_heads[i] - number, Head + _number)) count++;
        for (var i = _firstNumber; i < _numbers.Count; i++)
            if (Touches(_numbers[i] - number, 2 * _number)) count++;
        return count;
    }

    private static bool Touches(Vector2 distance, Vector2 room) => Math.Abs(distance.X) < room.X && Math.Abs(distance.Y) < room.Y;
}
