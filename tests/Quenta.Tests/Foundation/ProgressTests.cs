/*
 * Tests how a player's records are stored, read back, repaired and counted. Many tests change
 * progress through VadPlayerPrefs, call Restart so that it has to be read from the settings again,
 * and compare the result. Others write a record straight into Device.Settings, as compressed JSON
 * under UserDataGzip, before the first read. The real guitar and the virtual one have separate
 * records: GameInfo.instrument decides which one is current, and a bool argument lets some methods
 * read the other. The date is 7 March 2024 until a test moves it.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

/// <summary>Progress must survive everything.</summary>
public sealed class ProgressTests : IDisposable
{
    private const string Song = "song.7.annotation.0";

    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void A_record_keeps_its_format()
    {
        // The quotes and the é in the id check the escaping: the quotes get a backslash and the é
        // stays as it is.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.\"é\"", play = 85, score = 12000 }, AnnotationScoreType.SongPlay);
        VadPlayerPrefs.AddDetectionTime(120);
        _installation.Restart();

        const string Score = """{"id":"song.\"é\"","score":12000,"practice":0,"play":85,"bpm":0,"tBpm":0,"elvl":0,"mem":0,"memp":0,"mst":0,"mstp":0,"spd":0,"ssd":0,"spdp":0,"ssdp":0,"ear":0,"ins":0,"insp":0,"imp":0,"instr":0,"allGood":false,"maxSpeed":false}""";
        const string Day = """{"Year":2024,"Month":3,"Day":7,"DayOfWeek":4}""";
        // The strings are compared as a whole, so the order of the fields is part of the format.
        // The score is there twice, as a result and as a change not yet sent, and a song played
        // without XP still makes an entry for the day.
        Assert.Equal(
            "{\"trainingTime\":0,\"detectionTimes\":[],\"detectTimes\":[120],\"dailyStats\":[{\"dt\":" + Day + ",\"xp\":0,\"tm\":0,\"updated\":true}],"
            + "\"recentlyPlayed\":[],\"annotationScores\":[" + Score + "],\"updatedAnnotationScores\":[" + Score + "],"
            + "\"dailyProgress\":[{\"dt\":" + Day + ",\"latestTimeStamp\":\"\",\"values\":["
            + Step("XP_XP", 0, 0, 0, 160) + "," + Step("song.\\\"é\\\"", 85, 1, 12000, 30) + "]}]}",
            GZipHelper.DecompressString(Device.Settings.GetString("UserDataGzip")));

        static string Step(string id, int percentage, int series, int score, int type) =>
            $"{{\"contentId\":\"{id}\",\"isVg\":false,\"fromPercentage\":0,\"toPercentage\":{percentage},\"fromSeries\":{series},\"toSeries\":{series},"
            + $"\"maxSeries\":{series},\"fromScore\":0,\"toScore\":{score},\"updated\":{(type == 30 ? "true" : "false")},\"instr\":0,\"type\":{type},\"typeString\":\"\"}}";
    }

    [Fact]
    public void The_two_instruments_never_mix()
    {
        Play(30);
        // The player chooses the virtual guitar, and something is saved before anything is read.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        // Nothing of the virtual guitar is loaded yet. Saving now must not write the real guitar's
        // record in its place.
        VadPlayerPrefs.SaveUserData();
        Play(60);
        _installation.Restart();
        // At the start, the records are read before the mode is known.
        VadPlayerPrefs.LoadUserDataIfNull();
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        VadPlayerPrefs.SaveUserData();
        _installation.Restart();

        Assert.Equal(30, VadPlayerPrefs.GetPlayScore(Song));
        Assert.Equal(60, VadPlayerPrefs.GetAnnotationScoreNew(Song, useOtherModeUserData: true).play);
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        Assert.Equal(60, VadPlayerPrefs.GetPlayScore(Song));
    }

    [Fact]
    public void A_damaged_byte_does_no_harm()
    {
        Play(85);
        _installation.Restart();
        var text = Device.Settings.GetString("UserDataGzip");
        // Replaces one character by a different Base64 letter, so that the text keeps its length
        // but is surely changed, even if the character was an A.
        Device.Settings.SetString("UserDataGzip", text[..40] + (text[40] == 'A' ? 'B' : 'A') + text[41..]);

        Assert.Equal(85, VadPlayerPrefs.GetPlayScore(Song));
    }

    [Fact]
    public void The_newest_intact_record_counts_wherever_it_is()
    {
        static string Record(int xp) => GZipHelper.CompressString($$"""{"dailyStats":[{"xp":{{xp}}}]}""");
        Device.Settings.SetString("UserDataGzip", Record(10));
        Device.Settings.SetString("UserDataGzip.copy", Record(20));
        // Neither record says when it was saved. The copy has more XP, 20 against 10, and must win
        // over the main one.
        Assert.Equal(20, VadPlayerPrefs.GetTotalExercisePoints(false));
    }

    /// <summary>
    /// Bad values count as zero and the bad entry is skipped, while their neighbours stay: 5 + 0 +
    /// 7 = 12 in the first case, and 5 in the second.
    /// </summary>
    [Theory]
    [InlineData("""{"dailyStats":[{"xp":5,"tm":"long"},{"xp":1e30},{"xp":7}],"trainingTime":[1],"new":true}""", 12)]
    [InlineData("""{"dailyStats":[{"xp":5},3],"annotationScores":{}}""", 5)]
    public void A_value_of_the_wrong_type_affects_nothing_else(string record, int xp)
    {
        Device.Settings.SetString("UserDataGzip", GZipHelper.CompressString(record));
        Assert.Equal(xp, VadPlayerPrefs.GetTotalExercisePoints(false));
    }

    [Theory]
    [InlineData("no Base64")]
    [InlineData("H4sIAAAAAAAA/6tWSlSyUjq8UqkWAKUA8CAKAAAA")]
    [InlineData("H4sIAAAAAAAA/6tWSlSyUjq8")]
    public void Unreadable_data_is_set_aside(string damaged)
    {
        // The second case is only a marker. It is replaced by a record that unpacks well but has a
        // null as a day, and damaged is assigned too, so that the last assertion compares with
        // what was really stored.
        Device.Settings.SetString("UserDataGzip", damaged == "H4sIAAAAAAAA/6tWSlSyUjq8UqkWAKUA8CAKAAAA"
            ? damaged = GZipHelper.CompressString("""{"dailyStats":[null]}""")
            : damaged);
        Play(20);
        _installation.Restart();

        Assert.Equal(20, VadPlayerPrefs.GetPlayScore(Song));
        Assert.Equal(damaged, Device.Settings.GetString("UserDataGzip.unreadable-2024-3-7"));
    }

    [Fact]
    public void Nothing_comes_back_after_everything_is_deleted()
    {
        Play(85);
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accessToken = "secret" });
        Play(90);
        VadPlayerPrefs.DeleteAll();
        // Flush comes after the deletion so that a change still waiting to be written would show
        // up again in the settings.
        ProgressStore.Flush();

        Assert.False(Device.Settings.Has("UserDataGzip"));
        Assert.Equal("", Quenta.Backend.BackendClient.accessToken);
        Assert.Null(Device.Credentials["AccessToken"]);
        Assert.Equal(0, VadPlayerPrefs.GetPlayScore(Song));
    }

    [Fact]
    public void The_access_token_is_never_in_the_settings()
    {
        Device.Settings.SetString("UserLoginInfo", """{"accountId":"5","accessToken":"old","userName":null}""");
        VadPlayerPrefs.LoadUserLoginInfo();
        Assert.Equal("old", GameInfo.loginInfo!.accessToken);
        Assert.Equal("", GameInfo.loginInfo.userName);
        // Loading takes the token out of the settings. The second load has to find it elsewhere,
        // or it would come back without one.
        Assert.DoesNotContain("old", Device.Settings.GetString("UserLoginInfo"));
        VadPlayerPrefs.LoadUserLoginInfo();
        Assert.Equal("old", GameInfo.loginInfo.accessToken);
    }

    [Fact]
    public void Loading_cleans_up_old_records()
    {
        Store("""
            {"detectionTimes":[100,120],"detectTimes":[90],
             "annotationScores":[{"id":"a","allGood":true,"play":90,"maxSpeed":true,"spd":40}],
             "dailyStats":[{"dt":{"Year":2030,"Month":1,"Day":1},"xp":1},
                           {"dt":{"Year":2024,"Month":3,"Day":6},"xp":10,"tm":30,"updated":false},
                           {"dt":{"Year":2024,"Month":3,"Day":7},"xp":7},
                           {"dt":{"Year":2024,"Month":3,"Day":6},"xp":5,"tm":20,"updated":false}],
             "dailyProgress":[{"dt":{"Year":2024,"Month":3,"Day":5},"values":[{"contentId":"a","type":30,"fromPercentage":5,"toPercentage":9,"updated":true}]},
                              {"dt":{"Year":2024,"Month":3,"Day":6}},
                              {"dt":{"Year":2024,"Month":3,"Day":5},"values":[{"contentId":"a","type":30,"fromPercentage":9,"toPercentage":20},{"contentId":"a","type":30,"isVg":true}]}]}
            """);

        var data = VadPlayerPrefs.GetRealGuitarUserData();
        // The old detectionTimes replace detectTimes and grow by 25: 100 and 120 become 125 and
        // 145, and the 90 is dropped.
        Assert.Equal([125, 145], data.detectTimes);
        Assert.Empty(data.detectionTimes);
        var score = data.annotationScores.Single();
        // The old allGood becomes a mst of 90, the same as play, and is cleared. With maxSpeed,
        // spd goes up from 40 to 100.
        Assert.Equal((90, false, 100, true), (score.mst, score.allGood, score.spd, score.maxSpeed));
        // The two entries for 6 March become one, with 10 + 5 XP and 30 + 20 seconds, and it is
        // marked as updated although neither of them was. Today comes last, even after the day in
        // 2030.
        Assert.Equal(["2024-3-6:15:50:True", "2030-1-1:1:0:True", "2024-3-7:7:0:True"],
            data.dailyStats.Select(day => $"{day.dt.DateString()}:{day.xp}:{day.tm}:{day.updated}"));
        Assert.Equal(["2024-3-7", "2024-3-6", "2024-3-5"], data.dailyProgress.Select(day => day.dt.DateString()));
        // The steps 5-9 and 9-20 from the two entries for 5 March join to 5-20. The step of the
        // virtual guitar stays apart though it has the same contentId.
        Assert.Equal(["False 5-20 True", "True 0-0 False"],
            data.dailyProgress[2].values.Select(step => $"{step.isVg} {step.fromPercentage}-{step.toPercentage} {step.updated}"));
    }

    [Fact]
    public void Setting_the_clock_back_loses_no_XP()
    {
        VadPlayerPrefs.AddToTotalExercisePoints(20, 90);
        _installation.SetNow("2024-03-08 12:00");
        VadPlayerPrefs.AddToTotalExercisePoints(30, 90);
        _installation.SetNow("2024-03-07 12:00");
        VadPlayerPrefs.AddToTotalExercisePoints(5, 90);
        // With the clock back on 7 March, the 5 XP go to the entry that is already there: 20 + 5 =
        // 25. The 30 of 8 March are kept and are that day's again once the clock gets there.
        Assert.Equal(25, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        _installation.Restart();
        _installation.SetNow("2024-03-08 12:00");
        Assert.Equal((30, 25, 55), (VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(1), VadPlayerPrefs.GetTotalExercisePoints(false)));
    }

    [Fact]
    public void Steps_of_both_guitars_stay_separate_when_the_clock_is_changed()
    {
        Play(30);
        _installation.SetNow("2024-03-08 12:00");
        Play(40);
        _installation.SetNow("2024-03-07 12:00");
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        Play(50);
        _installation.Restart();

        // Skip(1) leaves out the XP step at the start of each day. The real guitar goes on from 30
        // on 8 March, while the virtual one starts at 0.
        Assert.Equal(["2024-3-7 True 0-50", "2024-3-7 False 0-30", "2024-3-8 False 30-40"],
            from day in VadPlayerPrefs.GetDailyProgressList()
            from step in day.values.Skip(1)
            select $"{day.dt.DateString()} {step.isVg} {step.fromPercentage}-{step.toPercentage}");
    }

    [Fact]
    public void XP_of_both_modes_is_added_up_and_the_best_score_counts()
    {
        VadPlayerPrefs.AddToTotalExercisePoints(20, 90);
        Play(70);
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        VadPlayerPrefs.AddToTotalExercisePoints(35, 150);
        Play(80);
        GameInfo.instrument = new PlayerInstrument();

        // The day adds up both modes, 20 + 35 = 55, while the totals stay apart. The merged score
        // is the better one, 80, and the real guitar keeps its 70.
        Assert.Equal((55, 50), VadPlayerPrefs.GetDailyGoalProgress());
        Assert.True(VadPlayerPrefs.HasCompletedDailyGoalToday());
        Assert.Equal((20, 35), (VadPlayerPrefs.GetTotalExercisePoints(false), VadPlayerPrefs.GetTotalExercisePoints(true)));
        Assert.Equal(55, GameInfo.totalXP);
        Assert.Equal(80, VadPlayerPrefs.GetMergedUserData().annotationScores.Single().play);
        Assert.Equal(70, VadPlayerPrefs.GetPlayScore(Song));
    }

    [Fact]
    public void Progress_of_the_first_version_is_imported_once()
    {
        Device.Settings.SetString("DaylyGoalProgress-2024-3-5", "40");
        Device.Settings.SetString("DaylyGoalProgress-2024-3-6", "forty");
        Device.Settings.SetString("annotation_scores", """{"keys":["a","b"],"values":[3,7]}""");
        Device.Settings.SetString("play_scores", """{"keys":["a"],"values":""");
        VadPlayerPrefs.LoadUserDataIfNull();
        VadPlayerPrefs.MigrateIfNeeded();
        VadPlayerPrefs.MigrateIfNeeded();
        _installation.Restart();

        // Importing twice still gives 40, not 80. The word forty and the cut-off play_scores are
        // passed over without stopping the rest.
        Assert.Equal(40, VadPlayerPrefs.GetTotalExercisePoints(false));
        Assert.Equal(600, VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime);
        Assert.Equal(7, VadPlayerPrefs.GetPracticeScore("b"));
    }

    [Fact]
    public void Only_changes_not_sent_yet_are_sent_even_after_a_restart()
    {
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "b", play = 5 }, AnnotationScoreType.SongPlay);
        Play(70);
        VadPlayerPrefs.MarkAllSongsUpdated();
        Play(80);
        Assert.Equal([("b", 5), (Song, 80)], VadPlayerPrefs.getUpdatedAnnotationScores().Real.Select(score => (score.id, score.play)));
        VadPlayerPrefs.clearAnnotationScoreUpdates([.. VadPlayerPrefs.getUpdatedAnnotationScores().Real]);
        VadPlayerPrefs.clearDailyStatsUpdates(VadPlayerPrefs.getUpdatedDailyStats().Real, []);
        _installation.Restart();
        Assert.Empty(VadPlayerPrefs.getUpdatedAnnotationScores().Real);
        Assert.Empty(VadPlayerPrefs.getUpdatedDailyStats().Real);
        Assert.Equal(80, VadPlayerPrefs.GetPlayScore(Song));
    }

    /// <summary>Even if the program ended after saving the result, but before deleting the record of the run.</summary>
    [Theory]
    [InlineData(60, false)]
    [InlineData(60, true)]
    [InlineData(0, false)]
    public void A_recorded_run_is_credited_once(float seconds, bool isStored)
    {
        VadPlayerPrefs.RecordRun(new RunSoFar { day = new DailyStats { xp = 10, tm = seconds }, score = new AnnotationScore { id = Song, play = 40 } });
        // Acts out the end of the program between saving and deleting: the result is already
        // there, so the recorded run must not add to it.
        if (isStored)
        {
            Play(40);
            VadPlayerPrefs.AddToTotalExercisePoints(10, seconds);
        }
        foreach (var isVirtual in (bool[])[false, true])
        {
            _installation.Restart();
            GameInfo.instrument = new PlayerInstrument(IsOnScreen: isVirtual);
            VadPlayerPrefs.KeepInterruptedRun();
        }

        // The last start was with the virtual guitar, so true reads the real guitar, which made
        // the run, and false must find nothing. A run of 0 seconds gives no XP, but its score of
        // 40 still counts.
        Assert.Equal((seconds > 0 ? 10 : 0, 0), (VadPlayerPrefs.GetTotalExercisePoints(true), VadPlayerPrefs.GetTotalExercisePoints(false)));
        Assert.Equal((40, 0), (VadPlayerPrefs.GetAnnotationScoreNew(Song, useOtherModeUserData: true).play, VadPlayerPrefs.GetPlayScore(Song)));
    }

    [Fact]
    public void A_recorded_run_counts_even_if_results_from_another_machine_have_arrived_since()
    {
        VadPlayerPrefs.RecordRun(new RunSoFar { day = new DailyStats { xp = 10, tm = 60 } });
        // The day now has more than the run's 10 XP, which must not be taken as a sign that the
        // run is already credited: 50 + 10 = 60.
        VadPlayerPrefs.SetDailyStats([new DailyStats { xp = 50, tm = 300 }], []);
        VadPlayerPrefs.KeepInterruptedRun();
        Assert.Equal(60, VadPlayerPrefs.GetTotalExercisePoints(false));
    }

    /// <summary>The next start may be days later.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_recorded_run_appears_in_the_activity_of_its_day(int daysAgo)
    {
        VadPlayerPrefs.RecordRun(new RunSoFar { day = new DailyStats { dt = VadDate.DaysAgo(daysAgo), xp = 60, tm = 270 } });
        VadPlayerPrefs.KeepInterruptedRun();

        // Today is at 0 in both cases, and the older day with the run follows at 1, as the days
        // between have no entry.
        var day = VadPlayerPrefs.GetDailyProgressList()[Math.Min(daysAgo, 1)];
        Assert.Equal(VadDate.DaysAgo(daysAgo), day.dt);
        Assert.Equal([(60, 1)], day.values.Select(step => (step.toScore, step.toSeries)));
    }

    private static void Play(int percentage) =>
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = Song, play = percentage }, AnnotationScoreType.SongPlay);

    private static void Store(string record) => Device.Settings.SetString("UserDataGzip", GZipHelper.CompressString(record));
}
