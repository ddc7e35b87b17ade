/*
 * Reads the first version's progress from the device settings and turns it into DailyStats and
 * AnnotationScore objects. Days looks up one key per day, while Scores reads two stored tables
 * through Table. Nothing is written back, and a number that can't be read counts as 0.
 */
using System.Globalization;
using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Progress in the format of the very first version: one key with XP per day, and two tables of percentages.</summary>
internal static class VadPlayerPrefsOld
{
    private const int SecondsPerXP = 15;

    /// <summary>
    /// Runs from the oldest day up to today: 2 gives two days ago, yesterday and today. Days
    /// without XP are left out; 20 XP become 300 seconds.
    /// </summary>
    public static IEnumerable<DailyStats> Days(int daysAgo) =>
        from ago in Enumerable.Range(0, daysAgo + 1)
        let day = VadDate.DaysAgo(daysAgo - ago)
        let xp = Number(Device.Settings.GetString("DaylyGoalProgress-" + day.DateString()))
        where xp > 0
        select new DailyStats { dt = day, xp = xp, tm = xp * SecondsPerXP };

    /// <summary>
    /// An id in both tables gives two entries, one with practice and one with play.
    /// </summary>
    public static IEnumerable<AnnotationScore> Scores() =>
        Table("annotation_scores").Select(entry => new AnnotationScore { id = entry.Id, practice = entry.Score })
            .Concat(Table("play_scores").Select(entry => new AnnotationScore { id = entry.Id, play = entry.Score }));

    private static int Number(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>A table is stored as two lists: {"keys":["a","b"],"values":[3,7]}. A damaged one counts as empty.</summary>
    private static (string Id, int Score)[] Table(string key)
    {
        var text = Device.Settings.GetString(key);
        if (text.Length == 0) return [];
        try
        {
            using var json = JsonDocument.Parse(text);
            var ids = json.RootElement.GetProperty("keys").EnumerateArray().Select(id => id.GetString() ?? "");
            // Zip ends at the shorter list. The spread reads all entries here, while the document
            // is still open and errors are caught.
            return [.. ids.Zip(json.RootElement.GetProperty("values").EnumerateArray().Select(score => score.GetInt32()))];
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            ErrorLog.Write($"The old scores under {key} are damaged and left out", error);
            return [];
        }
    }
}
