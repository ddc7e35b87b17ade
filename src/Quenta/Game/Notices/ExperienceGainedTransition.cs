/*
 * Builds a card with a gold star, the XP on it and a word of praise that grows with the amount.
 * The star goes to ShowWon twice, inside the notice and as the picture that bounces once the card
 * has arrived.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has reached an XP milestone of the day.</summary>
public sealed class ExperienceGainedTransition : PassingNotice
{
    public IEnumerator ShowWithExperience(int experience)
    {
        var star = Picture(Icon.Star, Look.Gold, Number(experience, down: 4));
        return ShowWon(new Notice(Look.Gold, star, Praise(experience), Localized.Format("EXPERIENCE_GAINED_TODAY", "{0} xp today!", experience)), star);
    }

    /// <summary>
    /// The first match wins, so the limits must fall: 999 gives "Wow!", 1000 "Awesome!".
    /// </summary>
    private static string Praise(int experience) => experience switch
    {
        >= 2000 => Localized.String("EXPERIENCE_GAINED_4", "Epic!"),
        >= 1000 => Localized.String("EXPERIENCE_GAINED_3", "Awesome!"),
        >= 500 => Localized.String("EXPERIENCE_GAINED_2", "Wow!"),
        _ => Localized.String("EXPERIENCE_GAINED_1", "Nice!"),
    };
}
