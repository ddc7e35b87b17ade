using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The level a player has reached by the songs played.</summary>
internal static class PlayerLevel
{
    private const int Highest = 10;

    /// <summary>
    /// One song of a difficulty played to the end gives the level of that difficulty; further ones fill the way to the
    /// next level, up to nine tenths of it.
    /// </summary>
    public static (int Level, float Fraction) Of(IReadOnlyDictionary<string, AnnotationScore> scores, IEnumerable<Annotation> songs)
    {
        var level = 1;
        var completed = new int[Highest + 1];
        // How much speaks for each level. The hundredths decide between full numbers, so these stay single floats.
        var weights = new float[Highest];
        foreach (var song in songs)
        {
            var difficulty = song.Difficulty;
            if (difficulty is < 1 or > Highest || !scores.TryGetValue(song.Id, out var score) || score.play < 80) continue;
            if (score.play >= 100)
            {
                completed[difficulty]++;
                if (difficulty > level)
                {
                    weights[difficulty - 1] += 1.01f;
                    level = weights[difficulty - 1] >= 2 ? difficulty : difficulty - 1;
                }
            }
            var reached = score.play < 95 ? difficulty - 1 : difficulty;
            for (var i = 0; i < reached; i++)
            {
                weights[i] += reached - 1 - i + 0.01f;
                if (weights[i] >= 1 && i + 1 >= level) level = i + 1;
            }
        }
        var further = level >= 2 ? completed[level] - 2 : completed[level];
        return (level, Math.Clamp(further / 10f, 0, 0.9f));
    }
}
