using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>What a star, or the sign of a special mode, has to say: words for the screen, and a voice when it is new to the player.</summary>
internal sealed record Award(string Praise, string Voice)
{
    /// <summary>A player who was below this has not heard the first praise yet.</summary>
    private const int FirstPraiseUpTo = 15000;

    /// <summary>Scores from which on there is another star.</summary>
    public static readonly int[] Limits = [0, GameScoreObject.MasteredScoreLimit, GameScoreObject.PerfectedScoreLimit];

    /// <summary>For a piece played by heart or at speed, which has no stars.</summary>
    public static Award OfMode => Star(2, isNew: true);

    /// <summary>One for each star. Whoever gets all of them is always praised aloud.</summary>
    public static IEnumerable<Award> OfScore(int score, int before) =>
        from star in Enumerable.Range(0, Limits.Length)
        where score >= Limits[star]
        select Star(star, star switch { 0 => before < FirstPraiseUpTo, 1 => before < Limits[1], _ => true });

    /// <summary>Points that are missing for the next star; 0 when there is none.</summary>
    public static int ToGo(int score) => Limits.Where(limit => limit > score).Select(limit => limit - score).FirstOrDefault();

    private static Award Star(int star, bool isNew) => new(star switch
    {
        0 => Localized.String("GAME_OVER_STARS_1", "Good Job!"),
        1 => Localized.String("GAME_OVER_STARS_2", "Awesome!"),
        _ => Localized.String("GAME_OVER_STARS_3", "You did it!"),
    }, isNew ? $"common/voices/game_over_stars_{star + 1}.mp3" : "");
}
