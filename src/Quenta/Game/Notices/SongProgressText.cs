using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The texts of the notice with a piece's progress.</summary>
internal static class SongProgressText
{
    /// <summary>The name of the level or the piece. The first part of a two-part title is small and below the second one.</summary>
    public static string Heading(SongProgressInfo info)
    {
        if (info.level > 0) return $"<color=#{VadColorUtility.GetLevelColorHex(info.level)}>{info.level}. {LevelSections.NameOf(info.level)}";
        var (title, about) = SongTitle.Of(info.name);
        return RichText.Escape(title) + (about.Length == 0 ? "" : $"\n<color=#{VadColorUtility.Hex(Look.TextMuted)}><size=75%>{RichText.Escape(about)}</color></size>");
    }

    /// <summary>The track of the song, and the way it is played. A completed practice doesn't need the latter.</summary>
    public static string Words(SongProgressInfo info)
    {
        var way = info.level > 0 || info is { playMode: PlayMode.Practice, toProgress: >= 100 } ? "" : Way(info);
        return string.Join(" · ", new[] { Track(info), way }.Where(word => word.Length > 0));
    }

    /// <summary>The progress; empty if it is complete, or if there is nothing to count.</summary>
    public static string Counter(SongProgressInfo info, int count) =>
        count >= info.maxProgress ? ""
        : info.isPercentage ? VadStringFormatter.Percent(count)
        : info.playType == PlayType.Learn || info.maxProgress == 1 ? ""
        : $"{count} / {info.maxProgress}";

    private static string Track(SongProgressInfo info) =>
        info.songMode == SongMode.None || info.playType != PlayType.Normal ? ""
        : info.songMode == SongMode.Rhythm ? Localized.String("RHYTHM", "Rhythm")
        : Localized.String("MELODY", "Melody");

    private static string Way(SongProgressInfo info) => info.playMode switch
    {
        PlayMode.Practice => Localized.String("ACTION_PRACTICE", "Practice"),
        PlayMode.Play => Localized.String("ACTION_PLAY", "Play"),
        PlayMode.Drill when info.playType == PlayType.Normal => Localized.String("ACTION_DRILLS", "Drills"),
        _ => "",
    };
}
