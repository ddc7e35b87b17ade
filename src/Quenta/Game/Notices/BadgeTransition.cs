/*
 * Builds one card for the badges that have risen and returns the coroutine that shows it. The list
 * must hold at least one badge, because the card takes its color from the first.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Badges that have reached a new level, side by side on one card.</summary>
public sealed class BadgeTransition : PassingNotice
{
    private const float Room = 244;
    private const float Widest = 132;

    public IEnumerator Show(IReadOnlyList<AchievementObject> risen)
    {
        // Shares the room between the badges after taking off the gaps. One badge would get 244
        // but is held at 132; two get 122 each, less half a gap.
        var width = Math.Min(Widest, (Room - Look.SpaceTight * (risen.Count - 1)) / risen.Count);
        var badges = risen.Select(Badge.Of).ToArray();
        var shelf = new View
        {
            Children =
            [
                new Row { Anchor = Anchor.Middle, Width = width * risen.Count + Look.SpaceTight * (risen.Count - 1), Gap = Look.SpaceTight, Children = [.. badges.Select(badge => new BadgeView(width) { Kind = badge.Kind, Number = badge.Number })] },
            ],
        };
        // A single badge has its own caption and text; several share a heading and list their
        // captions.
        var (heading, words) = badges is [var only]
            ? (only.Caption, only.Earned)
            : (Localized.String("TRANSITION_BADGES_TITLE", "New badges!"), string.Join(", ", badges.Select(badge => badge.Caption)));
        return ShowWon(new Notice(BadgeArt.ColorOf(badges[0].Kind, badges[0].Number), shelf, heading, words), shelf);
    }
}
