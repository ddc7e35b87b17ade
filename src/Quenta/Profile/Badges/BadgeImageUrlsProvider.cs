using System.Text.Json;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>The names of the badges' pictures on the website, and the addresses of their pages. The program itself paints its own pictures.</summary>
public static class BadgeImageUrlsProvider
{
    private static Dictionary<string, string>? _badgeLinkDict;

    /// <summary>The page id for each picture name.</summary>
    private static Dictionary<string, string> badgeLinkDict =>
        _badgeLinkDict ??= JsonSerializer.Deserialize<Dictionary<string, string>>(Device.Assets.ReadBytes("common/badge-links.json"))!;

    /// <summary>The website has pictures in Russian and in English.</summary>
    public static string ExtensionForCurrentLanguage() =>
        LocalizationManager.Instance.preferredLocalization == PreferredLocalization.Russian ? "ru" : "en";

    public static string FileNameOf(Badge badge)
    {
        var number = badge.Number;
        return badge.Kind == BadgeKind.Empty ? "empty.jpg" : $"{ExtensionForCurrentLanguage()}_{Name()}.jpg";

        string Name() => badge.Kind switch
        {
            BadgeKind.Streak when number > 365 => $"streaky_{Math.Min(3, number / 365)}",
            BadgeKind.Streak => $"streak_{Math.Max(1, number):000}",
            BadgeKind.Week => $"wg_streak_{Math.Max(1, number):000}",
            BadgeKind.Time => $"time_{Math.Clamp(number, 0, 100):000}",
            BadgeKind.Level => $"level_{Math.Clamp(number, 1, 9)}",
            // The daily goal has no page of its own: its first day has one.
            BadgeKind.XP when number < 250 => "streak_001",
            BadgeKind.XP => $"{number}_xp",
            BadgeKind.RiffRhythm => $"riff_rhythm_{number}",
            BadgeKind.RiffMelody => $"riff_melody_{number}",
            BadgeKind.Month => $"month_{number:00}",
            _ => $"{badge.Kind.ToString().ToLowerInvariant()}_{number}",
        };
    }

    /// <summary>Empty if the badge has no page, or if there is no website.</summary>
    public static string GetShareLinkForBadge(Badge badge) =>
        PathsInfo.WebSite.Length > 0 && badgeLinkDict.TryGetValue(FileNameOf(badge), out var identifier) ? $"{PathsInfo.ShareLinkBadgesPath()}/{identifier}" : "";
}
