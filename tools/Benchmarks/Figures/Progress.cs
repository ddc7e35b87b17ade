/*
 * Measures the saving of one result when the stored progress is large: until the call returns, and
 * until a flush has finished. Settings in a temporary folder take the place of the player's own.
 * Fill creates the large data, which the benchmarks of the account and the profile use too.
 */
using System.Diagnostics;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Benchmarks.Figures;

public static class Progress
{
    private const int Days = 730;
    private const int StepsPerDay = 12;
    private const int Scores = 2000;

    /// <summary>A busy player after two years: how long saving delays the program, and when the data is on the disk.</summary>
    public static void Save()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using (var settings = FileSettings.Open(folder)!)
        {
            Device.Settings = settings;
            Fill(new Random(1));
            Measure.Run("a result, until the program goes on", Play, times: 200);

            // Writes what the 200 results above have left, so that the first measured flush
            // doesn't pay for it.
            ProgressStore.Flush();
            var milliseconds = new double[Measure.Times(50)];
            foreach (ref var time in milliseconds.AsSpan())
            {
                var start = Stopwatch.GetTimestamp();
                Play();
                ProgressStore.Flush();
                time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Measure.Tell("a result, until it is on the disk", milliseconds, $"{new FileInfo(Path.Combine(folder, "settings.json")).Length:N0} bytes");
        }
        // Comes after the block, when the settings no longer use the folder.
        Directory.Delete(folder, recursive: true);
    }

    private static void Play() => VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", imp = 1 }, AnnotationScoreType.MelodyRiff);

    /// <summary>
    /// The same seed gives the same numbers, so that runs can be compared; the dates count back
    /// from today. Scores and daily steps draw from the same 2,000 songs.
    /// </summary>
    internal static void Fill(Random random)
    {
        VadPlayerPrefs.SetAnnotationScores([.. Enumerable.Range(0, Scores).Select(song => new AnnotationScore
        {
            id = $"song.{song}.annotation.0",
            play = random.Next(100),
            practice = random.Next(100),
            score = random.Next(20000),
            mem = random.Next(100),
        })], []);
        // Oldest first: day 0 is 729 days ago and day 729 is today.
        VadPlayerPrefs.SetDailyStats([.. Enumerable.Range(0, Days).Select(day => new DailyStats { dt = VadDate.DaysAgo(Days - 1 - day), xp = random.Next(300) })], []);
        // Starts with yesterday and goes back 730 days, with 12 steps each, 8,760 in all. They are
        // appended to the list the preferences hold.
        VadPlayerPrefs.GetDailyProgressList().AddRange(Enumerable.Range(1, Days).Select(day => new DailyProgressList
        {
            dt = VadDate.DaysAgo(day),
            values = [.. Enumerable.Range(0, StepsPerDay).Select(_ => new AnnotationScoreProgress
            {
                contentId = $"song.{random.Next(Scores)}.annotation.0",
                toPercentage = random.Next(100),
                toScore = random.Next(20000),
                type = AnnotationScoreDetailedType.SongPlay_Normal,
            })],
        }));
    }
}
