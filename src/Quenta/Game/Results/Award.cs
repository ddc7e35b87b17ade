using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The praise for a star or a special mode: a text, and a voice if the award is new to the player.</summary>
internal sealed record Award(string Praise, string Voice)
{
    /// <summary>Players with a lower previous score haven't heard the first praise yet.</summary>
    private const int FirstPraiseUpTo = 15000;

    /// <summary>The scores needed for each star.</summary>
    public static readonly int[] Limits = [0, GameScoreObject.MasteredScoreLimit, GameScoreObject.PerfectedScoreLimit];

    /// <summary>For pieces played by heart or at speed, which have no stars.</summary>
    public static Award OfMode => Star(2, isNew: true);

    /// <summary>One award per star. The voice always praises players with all stars.</summary>
    public static IEnumerable<Award> OfScore(int score, int before) =>
        from star in Enumerable.Range(0, Limits.Length)
        where score >= Limits[star]
        select Star(star, star switch { 0 => before < FirstPraiseUpTo, 1 => before < Limits[1], _ => true });

    /// <summary>The points that are missing for the next star; 0 if there is none.</summary>
    public static int ToGo(int score) => Limits.Where(limit => limit > score).Select(limit => limit - score).FirstOrDefault();

    private static Award Star(int star, bool isNew) => new(star switch
    {
        0 => Localized.String("GAME_OVER_STARS_1", "Good Job!"),
        1 => Localized.String("GAME_OVER_STARS_2", "Awesome!"),
        _ => Localized.String("GAME_OVER_STARS_3", "You did it!"),
    }, isNew ? $"common/voices/game_over_stars_{star + 1}.mp3" : "");
}
