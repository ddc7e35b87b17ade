namespace Quenta.Compiler;

/// <summary>Finds the fingering for a line of notes: the path through all choices with the least effort.</summary>
public static class CheapestWay
{
    /// <param name="choices">The ways to play each note.</param>
    /// <param name="effort">The cost of a choice by itself.</param>
    /// <param name="move">The cost of going from one choice to the next.</param>
    public static T[] Through<T>(IReadOnlyList<T[]> choices, Func<T, double> effort, Func<T, T, double> move)
    {
        if (choices.Count == 0) return [];
        var from = choices.Select(choice => new int[choice.Length]).ToArray();
        var cost = choices[0].Select(effort).ToArray();
        for (var i = 1; i < choices.Count; i++)
        {
            var next = new double[choices[i].Length];
            for (var to = 0; to < next.Length; to++)
            {
                var best = double.MaxValue;
                for (var before = 0; before < cost.Length; before++)
                {
                    var way = cost[before] + move(choices[i - 1][before], choices[i][to]);
                    if (way < best) (best, from[i][to]) = (way, before);
                }
                next[to] = best + effort(choices[i][to]);
            }
            cost = next;
        }

        var taken = new T[choices.Count];
        var at = Array.IndexOf(cost, cost.Min());
        for (var i = choices.Count - 1; i >= 0; at = from[i][at], i--) taken[i] = choices[i][at];
        return taken;
    }
}
