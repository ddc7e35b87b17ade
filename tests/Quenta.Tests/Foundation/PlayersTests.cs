/*
 * Tests that progress stays with its player when several people use one machine, across logins,
 * restarts and a program killed halfway. LogIn, Play and Progress wrap the calls to
 * VadPlayerPrefs: a test logs in, earns XP and a score, changes the player and compares what is
 * left. The state is held by static classes and the stores in Device, so an Installation surrounds
 * each test, and the order of the calls is the scenario.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class PlayersTests : IDisposable
{
    private const string Song = "song.1.annotation.0";

    private readonly Installation _installation = new();
    private readonly Stage _stage = new();

    public void Dispose()
    {
        _stage.Destroy();
        _installation.Dispose();
    }

    [Fact]
    public void Two_players_on_one_machine_stay_separate()
    {
        Assert.False(LogIn("1", "ann@example.org"));
        Play(30, 90);
        RestartWithoutKeyring();
        Assert.True(LogIn("2", "bo@example.org"));
        Assert.Equal((0, 0), Progress);
        Play(10, 40);

        // The server has lost her account, and she has created a new one.
        RestartWithoutKeyring();
        // The id is new but the address is the same, so her records come back, and they count as
        // unsent because the new account has none of them.
        Assert.True(LogIn("3", "ann@example.org"));
        Assert.Equal((30, 90), Progress);
        Assert.True(VadPlayerPrefs.HasUnsentProgress());

        // He plays before he logs in again.
        VadPlayerPrefs.DeleteAll();
        Play(5, 60);
        Assert.True(LogIn("2", "bo@example.org"));
        // The 5 XP earned while logged out are added to his 10, and the better score, 60, counts.
        // The login after the restart returns false and must not add anything again.
        Assert.Equal((15, 60), Progress);
        RestartWithoutKeyring();
        Assert.False(LogIn("2", "bo@example.org"));
        Assert.Equal((15, 60), Progress);
    }

    [Fact]
    public void A_player_gets_everything_back_after_another_ones_turn()
    {
        LogIn("1", "ann@example.org");
        // Real guitar, virtual guitar and piano get different numbers, 30 to 32 XP and scores of
        // 50 to 52, so a mix-up would show in the comparison.
        foreach (var (i, instrument) in ((PlayerInstrument[])[new(), new(IsOnScreen: true), new(Instrument.Piano)]).Index())
        {
            GameInfo.instrument = instrument;
            Play(30 + i, 50 + i);
        }
        var played = Played();
        LogIn("2", "bo@example.org");
        Play(10, 40);
        LogIn("1", "ann@example.org");
        Assert.Equal(played, Played());

        // Copies only the stats, scores and daily progress of both records, so their other fields
        // take no part in the comparison.
        static string Played() => string.Join('\n', ((UserData[])[VadPlayerPrefs.GetRealGuitarUserData(), VadPlayerPrefs.GetVirtualGuitarUserData()])
            .Select(data => StoredJson.Write(new UserData { dailyStats = data.dailyStats, annotationScores = data.annotationScores, dailyProgress = data.dailyProgress })));
    }

    [Fact]
    public void Progress_missing_in_the_account_is_still_there_when_a_player_returns()
    {
        LogIn("1", "ann@example.org");
        Play(30, 90);
        var (days, _) = VadPlayerPrefs.getUpdatedDailyStats();
        VadPlayerPrefs.SendDailyStats(days);
        VadPlayerPrefs.clearDailyStatsUpdates(days, []);
        Play(5, 90);
        LogIn("2", "bo@example.org");
        Play(10, 40);
        LogIn("1", "ann@example.org");
        // She has also played on another machine.
        DailyStatsRequest.updateDailyStats([new APIDailyStats { dt = VadDate.Now(), xp = 50 }]);
        // Her 30 XP were already sent and the 5 were not. The account reports 50, so the total is
        // 50 + 5 = 55, and adding all 35 would count the sent ones twice.
        Assert.Equal(55, VadPlayerPrefs.GetTotalExercisePoints(false));
    }

    [Fact]
    public void A_returning_pianist_gets_piano_and_goals_back_and_a_new_player_is_asked()
    {
        VadPlayerPrefs.SetHasShownTutorial(true);
        LogIn("1", "ann@example.org");
        VadPlayerPrefs.SetInstrument(new PlayerInstrument(Instrument.Piano, IsOnScreen: true));
        VadPlayerPrefs.SetWeeklyGoal(4);
        VadPlayerPrefs.SetHasBallEnabled(false);
        VadPlayerPrefs.SetHasSharedBadge();
        Play(30, 90);

        Assert.True(LogIn("2", "bo@example.org"));
        Assert.True(GameInfo.showSelectInstrument);
        RestartWithoutKeyring();
        Assert.Equal((Instrument.Guitar, 1, 0), (VadPlayerPrefs.GetCurrentInstrument(), VadPlayerPrefs.GetWeeklyGoal(), VadPlayerPrefs.GetSharedCount()));
        VadPlayerPrefs.DeleteAll();

        // The first start suggests a guitar before anyone logs in.
        VadPlayerPrefs.SetCurrentInstrument(Instrument.Guitar);
        VadPlayerPrefs.SetHasBallEnabled(true);
        Assert.True(LogIn("1", "ann@example.org"));
        // The suggested guitar must not replace her piano or make the program ask again, but the
        // ball setting made before the login wins over her stored false.
        Assert.Equal((false, true), (GameInfo.showSelectInstrument, VadPlayerPrefs.HasBallEnabled()));
        VadPlayerPrefs.LoadInstrument();
        Assert.True(GameInfo.isVirtualPianoMode);
        Assert.Equal((4, 1), (VadPlayerPrefs.GetWeeklyGoal(), VadPlayerPrefs.GetSharedCount()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Logging_out_keeps_the_language_and_the_measured_delay_of_this_machine(bool isOnScreen)
    {
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.German);
        VadPlayerPrefs.AddDetectionTime(279);
        VadPlayerPrefs.SetIsVirtualInstrument(isOnScreen);
        LogIn("1", "ann@example.org");
        Play(30, 90);
        VadPlayerPrefs.DeleteAll();
        _installation.Restart();
        Assert.Equal((0, 0), Progress);
        Assert.Equal((279, PreferredLocalization.German), (VadPlayerPrefs.GetInputDelay(""), LocalizationManager.Instance.preferredLocalization));
    }

    [Fact]
    public void A_program_killed_between_two_players_counts_nothing_twice()
    {
        var (settings, players) = (new MortalSettings(), new MortalSettings());
        (Device.Settings, Device.Players) = (settings, players);
        LogIn("1", "ann@example.org");
        Play(30, 90);
        settings.Dies = true;
        // The login stops at its first deletion in the settings, when her progress may already be
        // in the other store as well. After the restart she must have 30 XP, not 60.
        Assert.Throws<IOException>(() => LogIn("2", "bo@example.org"));
        settings.Dies = false;
        RestartWithoutKeyring();
        LogIn("1", "ann@example.org");
        Assert.Equal((30, 90), Progress);

        LogIn("2", "bo@example.org");
        players.Dies = true;
        // The same from the other side: the deletion in Device.Players fails, when her records may
        // already have been brought back.
        Assert.Throws<IOException>(() => LogIn("1", "ann@example.org"));
        players.Dies = false;
        RestartWithoutKeyring();
        LogIn("1", "ann@example.org");
        Assert.Equal((30, 90), Progress);
    }

    private static (int XP, int Score) Progress => (VadPlayerPrefs.GetTotalExercisePoints(false), VadPlayerPrefs.GetPlayScore(Song));

    private static bool LogIn(string id, string email) => VadPlayerPrefs.LogIn(new VadPlayerPrefs.UserLoginInfo { accountId = id, email = email, accessToken = "t" + id });

    private static void Play(int xp, int score)
    {
        VadPlayerPrefs.AddToTotalExercisePoints(xp, 60);
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = Song, play = score }, AnnotationScoreType.SongPlay);
    }

    private void RestartWithoutKeyring()
    {
        // A restart keeps the settings, and the new, empty credentials make sure that no access
        // token is left from before.
        _installation.Restart();
        Device.Credentials = new MemoryCredentials();
    }

    /// <summary>The program can be killed at the moment when something is deleted.</summary>
    private sealed class MortalSettings : MemorySettings, ISettings
    {
        public bool Dies { get; set; }

        /// <summary>
        /// Naming ISettings again on the class sends calls made through the interface here.
        /// Delete(key) then means the inherited method, so this does not call itself. The exception
        /// comes first, so nothing is deleted.
        /// </summary>
        void ISettings.Delete(string key)
        {
            if (Dies) throw new IOException();
            Delete(key);
        }

        void ISettings.DeleteAll()
        {
            if (Dies) throw new IOException();
            DeleteAll();
        }
    }
}
