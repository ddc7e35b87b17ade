/*
 * Loads all sources when constructed, then turns orders into pieces, either all at once or a
 * single one by number. Make chooses the maker by the kind of the plan and passes the result
 * through Expression.Play. Work on many sources goes through All, which runs in parallel and
 * throws the collected format errors together. The makers and tunes are therefore shared between
 * threads.
 */
using System.Collections.Concurrent;

namespace Quenta.Compiler;

/// <summary>Creates a piece for every line of the table, from the sources in the content folder.</summary>
public sealed class Workshop
{
    private readonly IReadOnlyList<Order> _orders;
    private readonly Dictionary<string, Tune> _tunes;
    private readonly GuitarSongs _guitarSongs;
    private readonly GuitarExercises _guitarExercises;
    private readonly Riffs _riffs;
    private readonly Lessons _lessons;
    private readonly Grooves _grooves;

    public Workshop(string content)
    {
        // The chord book and the grooves must be read before the makers that receive them.
        _orders = Order.Read(Path.Combine(content, "pieces.tsv"));
        // Two tunes with the same name make ToDictionary throw, because plans refer to tunes by
        // name.
        _tunes = All(Directory.EnumerateFiles(Path.Combine(content, "tunes"), "*.abc"), AbcReader.Read).ToDictionary(tune => tune.Name);
        var chords = new ChordBook(Path.Combine(content, "chords.txt"));
        _grooves = new(Path.Combine(content, "grooves.txt"));
        _lessons = new(Path.Combine(content, "lessons.txt"), chords);
        _guitarSongs = new(chords, _grooves, new(Path.Combine(content, "styles.txt")));
        _guitarExercises = new(chords);
        _riffs = new(chords, _grooves);
    }

    public IReadOnlyCollection<Piece> MakeAll() => All(_orders, Make);

    /// <summary>
    /// Unlike MakeAll, this throws the first FormatException directly, not inside an
    /// AggregateException.
    /// </summary>
    public Piece Piece(int number) => Make(_orders.FirstOrDefault(order => order.Number == number) ?? throw new FormatException($"There is no piece {number}."));

    // Collects all errors, to report them together.
    private static TResult[] All<T, TResult>(IEnumerable<T> sources, Func<T, TResult> make)
    {
        var faults = new ConcurrentQueue<FormatException>();
        // AsOrdered keeps the results in the order of the sources, although they are made in
        // parallel.
        var made = sources.AsParallel().AsOrdered().Select(source =>
        {
            try
            {
                return make(source);
            }
            catch (FormatException fault)
            {
                // Only format errors are collected; any other exception ends the query.
                faults.Enqueue(fault);
                // Only fills the gap: once a fault is queued, the array is never returned.
                return default!;
            }
        }).ToArray();
        // The queue's order depends on the timing of the threads, so sorting by message keeps the
        // report the same from run to run. The order is that of text: "Piece 10" comes before
        // "Piece 2".
        return faults.IsEmpty ? made : throw new AggregateException(faults.OrderBy(fault => fault.Message, StringComparer.Ordinal));
    }

    private Piece Make(Order order)
    {
        try
        {
            return Expression.Play(order.Plan.Kind switch
            {
                "tune" => Song(order, _tunes.GetValueOrDefault(order.Plan["tune"]) ?? throw new FormatException($"There is no tune {order.Plan["tune"]}.")),
                "riff" => _riffs.Make(order),
                "lesson" => _lessons.Make(order),
                "drums" => Drums(order),
                _ => order.IsPiano ? PianoExercises.Make(order) : _guitarExercises.Make(order),
            });
        }
        catch (Exception fault) when (fault is FormatException or KeyNotFoundException)
        {
            // Adds the piece number, and turns a missing key into a FormatException, the only kind
            // that All collects.
            throw new FormatException($"Piece {order.Number}: {fault.Message}", fault);
        }
    }

    private Piece Song(Order order, Tune tune)
    {
        // Shortening comes before repeating, so that the rounds repeat just the chosen phrases.
        // Each change makes a copy of the record; the tune in the dictionary must stay as it is,
        // because other orders may use it at the same time.
        if (order.Plan.Has("phrases")) tune = tune.First(order.Plan.Number("phrases", 1));
        tune = tune.Round(order.Plan.Number("times", 1)) with { Tempo = order.Plan.Number("tempo", tune.Tempo) };
        // Checks the tune after shortening, so a choice of phrases must also end on the tonic
        // chord. Solo pieces are exempt.
        if (!tune.IsSolo && !tune.EndsAtHome)
            throw new FormatException($"{tune.Name} ends on {Tone.Name(tune.Steps[^1].Pitch)} with the chord {tune.Chords[^1].Chord.Symbol}, not at home in {tune.Key}.");
        var piece = order.IsPiano ? PianoSongs.Make(order, tune) : _guitarSongs.Make(order, tune);
        // A lesson splits the tune into as many steps as it has pages, and doesn't appear in the song list.
        return order.Plan.Has("lesson") ? piece with { IsSong = false, Title = order.Title, Melody = Practice.Steps(piece.Melody.Score, order.Drills) } : piece;
    }

    private Piece Drums(Order order) => new(order.Number, order.Level, order.Instrument, order.Title, new(_grooves.Play(order.Plan["drums"], Meter.Common, 1, 90), []));
}
