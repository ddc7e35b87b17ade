/*
 * Checks how practice results are merged into stored scores and which steps of progress they leave
 * in the daily list. Results are written as short texts such as "play 85 score 12000", which Score
 * turns into an AnnotationScore, and Text turns a recorded step back into a line to compare. Both
 * go through the static VadPlayerPrefs, so each test relies on its own Installation, which is
 * disposed afterwards. The last test covers the measured input delay, kept in the same place.
 */
using Quenta.Foundation;

namespace Quenta.Tests.Foundation;

public sealed class ScoreTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// A row holds the activity, the stored values, the new values and the expected steps, joined
    /// by "|" and written as Text does. Percentages may be derived: bpm 60 and then 90 of tBpm 120
    /// give 50-75. Improvised time adds up, so 30 after 30 gives a score of 30-60 and 25-50
    /// percent. A perfect play counts as mastery at 19600 points but not at 19400. An empty last
    /// text means that no step may appear.
    /// </summary>
    public static TheoryData<AnnotationScoreType, string, string, string> Patches => new()
    {
        // The first result, and mastery shown only by the score.
        { AnnotationScoreType.SongPlay, "", "play 85 score 12000", "SongPlay_Normal 0-85 1-1/1 0-12000" },
        { AnnotationScoreType.SongPlay, "play 100 score 12000", "play 100 score 19600", "SongPlay_Mastery 0-0 1-1/1 12000-19600" },
        { AnnotationScoreType.SongPlay, "play 100 score 12000", "play 100 score 19400", "SongPlay_Normal 100-100 1-1/1 12000-19400" },
        { AnnotationScoreType.SongPlay, "", "play 50 mem 50", "SongPlay_Memory 0-50 1-1/1 0-0|SongPlay_Normal 0-50 1-1/1 0-0" },
        { AnnotationScoreType.SongDrill, "practice 40", "practice 70 bpm 80 tBpm 100", "SongDrill_Normal 40-70 80-80/100 40-70" },
        // It is a step in insanity only if that value itself has risen.
        { AnnotationScoreType.SongPractice, "insp 60", "memp 70", "SongPractice_Memory 0-70 1-1/1 0-70" },
        { AnnotationScoreType.SongPractice, "practice 100 ssdp 40", "practice 70 ssdp 70", "SongPractice_SuperSpeed 40-70 1-1/1 40-70" },
        { AnnotationScoreType.SongPractice, "mem 80", "memp 70 practice 70", "SongPractice_Normal 0-70 1-1/1 0-70" },
        { AnnotationScoreType.Exercise, "", "spdp 100 mstp 100 bpm 90 tBpm 90", "Exercise_Speed 0-100 90-90/90 0-100" },
        { AnnotationScoreType.ScalesTraining, "bpm 60 tBpm 120", "bpm 90 tBpm 120", "ScalesTraining_Normal 50-75 60-90/120 0-0" },
        { AnnotationScoreType.ChordsTraining, "", "mst 100 bpm 90 tBpm 0", "ChordsTraining_Mastery 0-100 0-90/0 0-0" },
        { AnnotationScoreType.EarTraining, "bpm 5 tBpm 10", "bpm 8 tBpm 10 score 20", "EarTraining_Normal 5-8 5-8/10 5-20" },
        { AnnotationScoreType.MelodyRiff, "imp 30", "imp 30", "MelodyRiff_Improvise 25-50 1-1/1 30-60" },
        { AnnotationScoreType.Lesson, "practice 100", "practice 100 tBpm 5", "" },
        { AnnotationScoreType.None, "", "play 85", "" },
    };

    [Theory, MemberData(nameof(Patches))]
    public void A_better_result_is_a_step(AnnotationScoreType activity, string before, string now, string steps)
    {
        // The earlier result is stored under None, which records no step, as the last row of
        // Patches checks. What is found below therefore comes from the second result.
        VadPlayerPrefs.PatchAnnotationScore(Score("x", before), AnnotationScoreType.None);
        VadPlayerPrefs.PatchAnnotationScore(Score("x", now), activity);
        // Skips the first entry of the day, the place that belongs to XP.
        Assert.Equal(steps, string.Join("|", VadPlayerPrefs.GetDailyProgressList()[0].values.Skip(1).Select(Text)));
    }

    [Fact]
    public void The_day_begins_with_its_XP_and_then_the_newest_step()
    {
        Patch("song.5.annotation.0.drill.2", "practice 40", AnnotationScoreType.SongDrill);
        Patch("song.6.annotation.0", "play 40", AnnotationScoreType.SongPlay);
        // This drill belongs to the same annotation as the first one. The two become one step with
        // the higher value, 60, under the id without its drill part, and it moves ahead of the
        // song played in between.
        Patch("song.5.annotation.0.drill.3", "practice 60", AnnotationScoreType.SongDrill);
        VadPlayerPrefs.SetXPProgress(80, 3);
        Assert.Equal(
            ["XP_XP 0-100 0-3/1 0-80", "SongDrill_Normal 0-60 0-0/0 0-60", "SongPlay_Normal 0-40 1-1/1 0-0"],
            VadPlayerPrefs.GetDailyProgressList()[0].values.Select(Text));
        Assert.Equal("song.5.annotation.0", VadPlayerPrefs.GetDailyProgressList()[0].values[1].contentId);

        // A new day starts with an empty list, while the day before is kept, hence two days at the
        // end.
        _installation.SetNow("2024-03-08 12:00");
        Assert.Empty(VadPlayerPrefs.GetDailyProgressList()[0].values);
        VadPlayerPrefs.SetXPProgress(80, 3);
        // The same call gave 0-3 on the first day; with a day before it, the series starts from 2.
        Assert.Equal(["XP_XP 0-100 2-3/1 0-80"], VadPlayerPrefs.GetDailyProgressList()[0].values.Select(Text));
        Assert.Equal(2, VadPlayerPrefs.GetDailyProgressList().Count);
    }

    [Fact]
    public void XP_never_replaces_another_step()
    {
        // Puts a foreign step in the first place, where XP goes. SetXPProgress has to insert its
        // entry before it instead of overwriting whatever stands there.
        VadPlayerPrefs.GetDailyProgressList()[0].values.Add(new AnnotationScoreProgress { contentId = "from the account", type = AnnotationScoreDetailedType.SongPlay_Normal });
        VadPlayerPrefs.SetXPProgress(10, 0);
        Assert.Equal(["XP_XP", "from the account"], VadPlayerPrefs.GetDailyProgressList()[0].values.Select(step => step.contentId));
    }

    [Fact]
    public void A_result_never_lowers_anything()
    {
        // Values for play and mem keep their maximum: 85, 60, 95 gives 95, and 20, 30 gives 30.
        // Values for imp are added: 10 + 5 = 15.
        Patch("x", "play 85 mem 20 imp 10 tBpm 100", AnnotationScoreType.SongPlay);
        var shown = VadPlayerPrefs.CourseProgress;
        Patch("x", "play 60 mem 30 imp 5 tBpm 90", AnnotationScoreType.SongPlay);
        Patch("x", "play 95", AnnotationScoreType.SongPlay);
        var score = VadPlayerPrefs.GetAnnotationScoreNew("x", false);
        Assert.Equal((95, 30, 15), (score.play, score.mem, score.imp));
        // Patching a score makes CourseProgress return another object, so a holder of the earlier
        // one can notice the change by reference.
        Assert.NotSame(shown, VadPlayerPrefs.CourseProgress);
    }

    /// <summary>
    /// With an even number of measurements the upper of the middle two is taken: 80 100 120 140
    /// gives 120, not 110. The values 40 and 49 are too small to count, and with nothing left to
    /// count the result is -1.
    /// </summary>
    [Theory]
    [InlineData("120 80 100 140", 120)]
    [InlineData("100", 100)]
    [InlineData("", -1)]
    [InlineData("40 49", -1)]
    public void The_delay_is_the_median(string measured, int median)
    {
        foreach (var delay in measured.Split(' ', StringSplitOptions.RemoveEmptyEntries)) VadPlayerPrefs.AddDetectionTime(int.Parse(delay));
        Assert.Equal(median, VadPlayerPrefs.GetInputDelay("test"));
    }

    private static void Patch(string id, string values, AnnotationScoreType activity) =>
        VadPlayerPrefs.PatchAnnotationScore(Score(id, values), activity);

    private static AnnotationScore Score(string id, string values)
    {
        var score = new AnnotationScore { id = id };
        // Takes the words in pairs of field name and number. The name must match a public field of
        // AnnotationScore exactly, or GetField returns null and the test stops with an exception.
        // Fields not mentioned keep their defaults.
        foreach (var pair in values.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2))
            typeof(AnnotationScore).GetField(pair[0])!.SetValue(score, int.Parse(pair[1]));
        return score;
    }

    /// <summary>
    /// Writes type, percentages, series with its maximum, and score. "SongDrill_Normal 40-70
    /// 80-80/100 40-70" is a drill that rose from 40 to 70 percent at 80 of 100 bpm.
    /// </summary>
    private static string Text(AnnotationScoreProgress step) =>
        $"{step.type} {step.fromPercentage}-{step.toPercentage} {step.fromSeries}-{step.toSeries}/{step.maxSeries} {step.fromScore}-{step.toScore}";
}
