/*
 * Plays random evenings on two simulated machines that share one server account, and checks that
 * both end with the same totals. Each evening draws its actions from its seed, while BadWeb
 * disturbs the requests and synchronisations advance step by step between other actions. The
 * highest value seen for each figure is tracked along the way and compared with both machines once
 * the network is good again. QUENTA_TEST_EVENINGS sets the number of evenings, and 40 are played
 * if it is not a number.
 */
using System.Collections;
using Microsoft.Extensions.DependencyInjection;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Server.Data;

namespace Quenta.Tests.Backend;

public sealed class SynchronisationTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>So many evenings are played: few by default, for they take a while.</summary>
    private static int Evenings => int.TryParse(Environment.GetEnvironmentVariable("QUENTA_TEST_EVENINGS"), out var count) ? count : 40;

    /// <summary>
    /// Machines with one account play in turns and at the same time, with a bad network, and are switched off in between. In
    /// the end all of them have the highest count that any of them ever had.
    /// </summary>
    [Fact]
    public async Task Whatever_happens_all_machines_end_with_all_that_was_played()
    {
        await using var server = new LiveServer();
        await server.SignUp("ann");
        // Each machine has a login of its own.
        string[] tokens = [await Token(), await Token()];
        // The log may already hold entries, so only its growth during this test counts.
        var errors = ErrorLog.Count;
        for (var seed = 0; seed < Evenings; seed++)
        {
            // The account and its logins stay for the whole test, so progress has to be emptied
            // here or one evening would leak into the next.
            await server.Services.GetRequiredService<Database>().Do(work => work.Run($"DELETE FROM progress"));
            var random = new Random(seed);
            var web = new BadWeb(random);
            Machine[] machines = [.. Enumerable.Range(0, 2).Select(_ => new Machine(server.Url, web))];
            foreach (var (machine, token) in machines.Zip(tokens)) LogIn(machine, token);
            var best = new Totals(0, 0, 0, 0, 0);
            // The trouble for the evening is 0, 0.15 or 0.3.
            web.Trouble = random.Next(3) * .15;
            for (var step = 0; step < 12; step++)
            {
                var machine = machines[random.Next(machines.Length)];
                switch (random.Next(6))
                {
                    case 0 or 1:
                        machine.Act(() => Play(random));
                        break;
                    // While a synchronisation is still running, this case does not match, and the
                    // default branch moves the running one on instead.
                    case 2 when !machine.IsBusy:
                        machine.Begin(Synchronise);
                        break;
                    case 3 when random.Next(4) == 0:
                        // A restart loses the login in memory. The null token makes LogIn read
                        // back what the machine has stored.
                        machine.Restart();
                        LogIn(machine, null);
                        break;
                    default:
                        machine.Step();
                        break;
                }
                // This is read after every step, not just after playing, because a synchronisation
                // can raise the figures too.
                best = best.Or(machine.Act(Totals.Now));
            }
            web.Trouble = 0;
            // The first one hears at last what the second one has told.
            foreach (var machine in (Machine[])[.. machines, machines[0]])
            {
                machine.Run(Synchronise);
                Assert.False(machine.Act(() => BackendClient.requestError));
            }
            foreach (var machine in machines)
            {
                // The seed is part of the comparison so that a failure names the evening to
                // replay.
                Assert.Equal((seed, best), (seed, machine.Act(Totals.Now)));
                Assert.Equal((seed, best.XP + best.ScreenXP), (seed, machine.Act(ShownXP)));
            }
        }
        Assert.Equal(errors, ErrorLog.Count);

        async Task<string> Token() => (string)(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]!;

        static void Play(Random random)
        {
            // About a third of the exercise points go to the on-screen guitar. The default
            // instrument is set again before the score is stored.
            GameInfo.instrument = new PlayerInstrument(IsOnScreen: random.Next(3) == 0);
            VadPlayerPrefs.AddToTotalExercisePoints(random.Next(1, 50), random.Next(100));
            GameInfo.instrument = new PlayerInstrument();
            VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", play = random.Next(100), practice = random.Next(100) }, AnnotationScoreType.SongPlay);
        }
    }

    /// <summary>
    /// Pass a token for the first login on a machine, and null to use the login it has saved.
    /// </summary>
    private static void LogIn(Machine machine, string? token) => machine.Act(() =>
    {
        if (token is not null) VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = "1", accessToken = token });
        VadPlayerPrefs.LoadUserLoginInfo();
        GameInfo.isLoggedIn = true;
    });

    private static IEnumerator Synchronise() => BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded(GameInfo.loginInfo!.accessToken);

    private static int ShownXP() => VadPlayerPrefs.GetDailyProgressList()[0].values.FirstOrDefault()?.toScore ?? 0;

    private sealed record Totals(int XP, float Time, int ScreenXP, int Play, int Practice)
    {
        public static Totals Now()
        {
            // There must be at least one real guitar day, while a missing on-screen day counts as
            // 0 XP.
            var today = VadPlayerPrefs.GetRealGuitarUserData().dailyStats[^1];
            var onScreen = VadPlayerPrefs.GetVirtualGuitarUserData().dailyStats.LastOrDefault()?.xp ?? 0;
            return new Totals(today.xp, today.tm, onScreen, VadPlayerPrefs.GetPlayScore("song.1.annotation.0"), VadPlayerPrefs.GetPracticeScore("song.1.annotation.0"));
        }

        /// <summary>
        /// Takes the higher value of each figure separately: 30 XP with play 10, joined with 20 XP
        /// and play 50, gives 30 XP and play 50.
        /// </summary>
        public Totals Or(Totals o) => new(Math.Max(XP, o.XP), Math.Max(Time, o.Time), Math.Max(ScreenXP, o.ScreenXP), Math.Max(Play, o.Play), Math.Max(Practice, o.Practice));
    }
}
