namespace Quenta.Compiler;

/// <summary>
/// Finds the fingering for several notes at once, when the cost of a choice depends on all notes still held. Unlike <see
/// cref="CheapestWay"/>, it can't compare every path, so it follows only the best ones.
/// </summary>
public static class Beam
{
    private const int Width = 96;

    private sealed record Way<TChoice, THand>(THand Hand, TChoice Choice, double Cost, Way<TChoice, THand>? Before);

    /// <param name="choices">The ways to play each step.</param>
    /// <param name="start">The position of the hand before the first step.</param>
    /// <param name="effort">The cost of a choice for the hand in its current position.</param>
    /// <param name="move">The position of the hand after a choice.</param>
    public static TChoice[] Through<TChoice, THand>(IReadOnlyList<TChoice[]> choices, THand start, Func<THand, TChoice, int, double> effort, Func<THand, TChoice, int, THand> move)
    {
        List<Way<TChoice, THand>> ways = [new(start, default!, 0, null)];
        var sums = new List<(double Cost, int Way, int Choice)>();
        for (var i = 0; i < choices.Count; i++)
        {
            sums.Clear();
            for (var way = 0; way < ways.Count; way++)
                for (var choice = 0; choice < choices[i].Length; choice++)
                    sums.Add((ways[way].Cost + effort(ways[way].Hand, choices[i][choice], i), way, choice));
            sums.Sort();

            var next = new List<Way<TChoice, THand>>(Width);
            var hands = new HashSet<THand>();
            foreach (var (cost, way, choice) in sums)
            {
                var hand = move(ways[way].Hand, choices[i][choice], i);
                if (hands.Add(hand)) next.Add(new(hand, choices[i][choice], cost, ways[way]));
                if (next.Count == Width) break;
            }
            ways = next;
        }

        var taken = new TChoice[choices.Count];
        for (var (i, way) = (choices.Count - 1, ways[0]); i >= 0; i--, way = way.Before!) taken[i] = way.Choice;
        return taken;
    }
}
