/*
 * Checks that progress survives synchronization between machines with one account: over a bad
 * network, after a kill while sending, after a database restore, at a change of player and with
 * fifteen years of data. Most tests run simulated machines against a live server, where Act works
 * on a machine's own state, Begin and Step advance a synchronization bit by bit, and Run completes
 * one. A machine has to be logged in before it synchronizes, because the access token is taken
 * from GameInfo. Totals holds the figures that are compared; XP and time add up across machines,
 * while scores and levels keep the best.
 */
using System.Collections;
using Microsoft.Extensions.DependencyInjection;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Server.Data;
using Quenta.Tests.Content;

namespace Quenta.Tests.Backend;

public sealed class SynchronizationTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>The number of simulated evenings; few by default, because they take a while.</summary>
    private static int Evenings => int.TryParse(Environment.GetEnvironmentVariable("QUENTA_TEST_EVENINGS"), out var count) ? count : 40;

    /// <summary>
    /// Machines with one account play over a bad network, and are switched off in between. In the end, all of them must have all
    /// results exactly once, even if two of them use the server at the same moment.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task All_machines_end_up_with_all_results_whatever_happens(bool inTurns)
    {
        await using var server = new LiveServer();
        await server.SignUp("ann");
        // Each machine has its own login.
        string[] tokens = [await Token(), await Token()];
        // Entries from before this test must not count, so the log is compared with its length at
        // this point.
        var errors = ErrorLog.Count;
        for (var seed = 0; seed < Evenings; seed++)
        {
            // The level is kept with the account and not with the progress, so both must be reset,
            // or an evening would start with the level of the previous one.
            await server.Services.GetRequiredService<Database>().Do(async work =>
            {
                await work.Run($"DELETE FROM progress");
                return await work.Run($"UPDATE accounts SET level = ''");
            });
            var random = new Random(seed);
            var web = new BadWeb(random);
            Machine[] machines = [.. Enumerable.Range(0, 2).Select(_ => new Machine(server.Url, web))];
            // Players can have results before they have an account.
            var played = machines[0].Act(() => Play(random));
            // Requests can get lost only in the variant where both machines may synchronize at the
            // same moment.
            foreach (var (machine, token) in machines.Zip(tokens)) LogIn(machine, token);
            (web.Trouble, web.LosesRequests) = (random.Next(3) * .15, !inTurns);
            for (var step = 0; step < 40; step++)
            {
                var machine = machines[random.Next(machines.Length)];
                switch (random.Next(6))
                {
                    case 0:
                        // The expected result grows by what this action added, regardless of what
                        // the machine has already received from the other one.
                        played = played.And(machine.Act(() => random.Next(3) == 0 ? Improve(random) : Play(random)));
                        break;
                    // In turns, a synchronization starts only if neither machine is busy;
                    // otherwise it is enough that this one is idle. If the guard fails, the
                    // default branch steps the machine instead.
                    case 1 or 2 when !(inTurns ? machines.Any(each => each.IsBusy) : machine.IsBusy):
                        machine.Begin(Synchronize);
                        break;
                    case 3 when random.Next(4) == 0:
                        // The restart can interrupt a running synchronization, so results may be
                        // on the server without the machine having heard of it.
                        machine.Restart();
                        LogIn(machine, null);
                        break;
                    default:
                        machine.Step();
                        break;
                }
            }
            // Synchronizations still under way are finished while the network is still bad, so
            // that the final rounds start with idle machines.
            foreach (var machine in machines)
                while (machine.IsBusy) machine.Step();
            web.Trouble = 0;
            // Each machine finally gets the other one's latest results.
            foreach (var machine in (Machine[])[.. machines, .. machines])
            {
                // In the first round the second machine gets the first one's results, and in the
                // second round the first gets the second one's. The repeats would also reveal
                // results that are added twice.
                machine.Run(Synchronize);
                Assert.False(machine.Act(() => BackendClient.requestError));
            }
            var all = machines[0].Act(Totals.Now);
            // The machines are compared with each other first, so a failure tells whether they
            // disagree or share a wrong total.
            Assert.Equal((seed, all), (seed, machines[1].Act(Totals.Now)));
            Assert.Equal((seed, played), (seed, all));
            foreach (var machine in machines) Assert.Equal((seed, all.XP + all.ScreenXP), (seed, machine.Act(ShownXP)));
        }
        Assert.Equal(errors, ErrorLog.Count);

        async Task<string> Token() => (string)(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]!;

        // A level can rise without any other result.
        static Totals Improve(Random random)
        {
            // The level drawn is from 1 to 9. The stored level is returned, not the drawn one, so
            // the expectation follows what the program kept.
            VadPlayerPrefs.SetUserAssessmentLevel(random.Next(1, 10));
            return new Totals(0, 0, 0, 0, 0, VadPlayerPrefs.StoredAssessmentLevel);
        }

        static Totals Play(Random random)
        {
            // The machine may already hold earlier or received results, so only the difference may
            // be counted: 100 XP before and 130 after make 30.
            var before = Totals.Now();
            GameInfo.instrument = new PlayerInstrument(IsOnScreen: random.Next(3) == 0);
            VadPlayerPrefs.AddToTotalExercisePoints(random.Next(1, 50), random.Next(100));
            GameInfo.instrument = new PlayerInstrument();
            VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = "song.1.annotation.0", play = random.Next(100), practice = random.Next(100) }, AnnotationScoreType.SongPlay);
            var now = Totals.Now();
            // Scores and level stay as they are now, without a subtraction, because And takes
            // their maximum.
            return now with { XP = now.XP - before.XP, Time = now.Time - before.Time, ScreenXP = now.ScreenXP - before.ScreenXP };
        }
    }

    [Fact]
    public async Task A_program_killed_while_sending_knows_what_it_has_sent()
    {
        // The second machine starts from the disk as it was when the daily XP was first sent, like
        // a program killed at that moment. The server did get the XP, so the restarted program
        // must recognise it: the total has to stay 30, not become 60.
        await using var server = new LiveServer();
        var (_, token) = await server.SignUp("ann");
        var disk = new Disk();
        var web = new DeadlyWeb(disk);
        var machine = new Machine(server.Url, web, disk);
        // SignUp returns the token with a word before it, as Ask expects it; the program needs the
        // second part alone.
        LogIn(machine, token.Split(' ')[1]);
        machine.Act(() => VadPlayerPrefs.AddToTotalExercisePoints(30, 60));
        // Progress has to be on the disk before the synchronization, or the copy might lack the 30
        // XP themselves.
        ProgressStore.Flush();
        machine.Run(Synchronize);

        // Left is set only if a setDailyStats request was sent. Without one, there is no disk to
        // start from and the test fails.
        machine = new Machine(server.Url, web, web.Left!);
        LogIn(machine, token.Split(' ')[1]);
        machine.Run(Synchronize);
        Assert.Equal(new Totals(30, 60, 0, 0, 0), machine.Act(Totals.Now));
    }

    /// <summary>A day on this machine, and its XP in the account.</summary>
    [Theory]
    [InlineData("""{"xp":150}""", 120, 150)]
    [InlineData("""{"xp":150}""", 180, 180)]
    [InlineData("""{"xp":150,"newXP":30}""", 120, 150)]
    [InlineData("""{"xp":150,"newXP":30}""", 170, 200)]
    [InlineData("""{"xp":150,"newXP":150}""", 120, 270)]
    [InlineData("""{"xp":155,"newXP":5,"sentXP":30}""", 0, 155)]
    [InlineData("""{"xp":155,"newXP":5,"sentXP":30}""", 140, 175)]
    [InlineData("""{"xp":155,"newXP":5,"sentXP":30}""", 150, 155)]
    [InlineData("""{"xp":155,"newXP":5,"sentXP":30}""", 170, 175)]
    public void Results_from_other_machines_are_added(string stored, int account, int expected)
    {
        // With two dollar signs, single braces are plain JSON and only the double ones insert the
        // value.
        var day = StoredJson.Read<UserData>($$"""{"dailyStats":[{{stored}}]}""")!.dailyStats[0];
        // Take xp 155 with newXP 5 and sentXP 30, so 120 are from before. An account with 150
        // already includes the 30, and 150 + 5 gives 155. One with 140 cannot include them, so 140
        // + 30 + 5 gives 175. An account with 0 must not lower the day, which stays at 155.
        // Without newXP and sentXP, the higher number counts.
        var joined = day.Join(new DailyStats { xp = account });
        Assert.Equal(expected, joined.xp);
        // Reading the same data again must not add anything.
        Assert.Equal(expected, joined.Join(new DailyStats { xp = account }).xp);
    }

    /// <summary>The programs return the results since the backup, even after a machine with fewer results was first.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public async Task After_a_backup_is_restored_the_programs_return_the_missing_results(bool hasSomething, bool isFirstAnswerLost)
    {
        // The order matters: log in, copy the tables, play on, then put the copies back. The
        // logins are older than the copy, so both machines stay logged in while the server forgets
        // later results.
        await using var server = new LiveServer();
        await server.SignUp("ann");
        var database = server.Services.GetRequiredService<Database>();
        Machine[] machines = [new(server.Url, new HttpWeb()), new(server.Url, new HttpWeb())];
        string[] tokens = [await Token(), await Token()];
        foreach (var (machine, token) in machines.Zip(tokens)) LogIn(machine, token);
        if (hasSomething) PlayBoth();
        string[] tables = ["accounts", "tokens", "progress"];
        foreach (var table in tables) await Run($"CREATE TABLE old_{table} AS SELECT * FROM {table}");
        await Task.Delay(20);
        if (!hasSomething) PlayBoth();
        Play(machines[0], 40);
        // Accounts are emptied last and filled first, so tokens and progress never stand there
        // without their account.
        foreach (var table in tables.Reverse()) await Run($"DELETE FROM {table}");
        foreach (var table in tables) await Run($"INSERT INTO {table} SELECT * FROM old_{table}");

        // These requests use the machines' tokens but bypass the machines, which therefore never
        // see the server's first answer after the restore.
        if (isFirstAnswerLost)
            foreach (var token in tokens) await server.Ask("/accounts.getAccount", "TOKEN " + token);
        // Together with the new result, the account has as much as the other machine expects.
        Play(machines[1], 50);
        // Two rounds are needed because a machine may return its missing results only after the
        // other one has already synchronized.
        foreach (var machine in (Machine[])[.. machines, .. machines]) machine.Run(Synchronize);
        // The XP add up to 10 + 20 + 40 + 50 = 120 wherever the backup was made. Piece 0 has the
        // better of 10 and 40, and piece 1 the better of 20 and 50.
        Assert.All(machines, machine => Assert.Equal((120, 40, 50), machine.Act(() => (Totals.Now().XP, VadPlayerPrefs.GetPlayScore("0"), VadPlayerPrefs.GetPlayScore("1")))));

        async Task<string> Token() => (string)(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]!;

        // The table names are already in the text, so it is passed on as a format without
        // arguments. A brace in a statement would be taken for a placeholder.
        Task<int> Run(string statement) => database.Do(work => work.Run(System.Runtime.CompilerServices.FormattableStringFactory.Create(statement)));

        void PlayBoth()
        {
            Play(machines[0], 10);
            Play(machines[1], 20);
        }

        // On each machine, the player practices another piece.
        void Play(Machine machine, int xp)
        {
            machine.Act(() => VadPlayerPrefs.AddToTotalExercisePoints(xp, 10));
            // The piece is named after the machine's index, and the XP double as its score, so the
            // final scores show whose results came back.
            machine.Act(() => VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = $"{Array.IndexOf(machines, machine)}", play = xp }, AnnotationScoreType.None));
            machine.Run(Synchronize);
        }
    }

    [Fact]
    public async Task A_players_skill_follows_them_to_every_machine_but_not_to_the_next_player()
    {
        await using var server = new LiveServer();
        var (annId, ann) = await server.SignUp("ann");
        var (boId, bo) = await server.SignUp("bo");
        // The second machine gets a login of its own for the same account.
        var annAgain = (string)(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]!;
        Machine first = new(server.Url, new HttpWeb()), second = new(server.Url, new HttpWeb());
        // The first machine has no real guitar.
        Prove(first, 3, new PlayerInstrument(IsOnScreen: true));
        // The level was reached before the login, so logging in has to carry it into the account;
        // the second machine can get the 3 only from there.
        Enter(first, annId, ann.Split(' ')[1]);
        Enter(second, annId, annAgain);
        Assert.Equal(3, second.Act(VadPlayerPrefs.GetUserAssessmentLevel));

        Prove(second, 5, new PlayerInstrument());
        // The second machine must go first, as the first one can only fetch a level that has
        // already been sent.
        second.Run(Synchronize);
        first.Run(Synchronize);
        Assert.Equal(5, first.Act(() => VadPlayerPrefs.StoredAssessmentLevel));

        // Another player logs in on the machine where Ann reached level 5, and must start at 0.
        Enter(second, boId, bo.Split(' ')[1]);
        Assert.Equal(0, second.Act(VadPlayerPrefs.GetUserAssessmentLevel));
        var (_, friends) = await server.Ask("/relationships.getRelationships", bo);
        // The server is asked as well, since Ann's level could have been sent to the new account
        // even if the machine shows 0.
        Assert.Equal(0, (int)friends!["userLevels"]![0]!["startLevel"]!);

        static void Prove(Machine machine, int level, PlayerInstrument instrument) => machine.Act(() =>
        {
            GameInfo.instrument = instrument;
            VadPlayerPrefs.SetUserAssessmentLevel(level);
            VadPlayerPrefs.AddToTotalExercisePoints(10, 10);
        });

        static void Enter(Machine machine, string id, string token)
        {
            machine.Act(() => VadPlayerPrefs.LogIn(new VadPlayerPrefs.UserLoginInfo { accountId = id, accessToken = token }));
            machine.Run(Synchronize);
        }
    }

    [Fact]
    public void A_level_reached_while_the_last_one_is_being_sent_is_sent_next()
    {
        var machine = new Machine(RecordedWeb.Address, new RecordedWeb().Answer("userLevels.setUserLevel", 200));
        machine.Act(() => VadPlayerPrefs.SetUserAssessmentLevel(2));
        machine.Begin(() => new UserLevelRequest().postUserLevel());
        // A single step leaves the request with level 2 under way, so that level 4 is reached
        // before its answer is handled.
        machine.Step();
        machine.Act(() => VadPlayerPrefs.SetUserAssessmentLevel(4));
        while (machine.IsBusy) machine.Step();
        // The answer confirms level 2 only. If it marked the current level as sent, level 4 would
        // never reach the account.
        Assert.False(machine.Act(VadPlayerPrefs.HasFlushedUserLevelToBackend));
        machine.Run(() => new UserLevelRequest().postUserLevel());
        Assert.True(machine.Act(VadPlayerPrefs.HasFlushedUserLevelToBackend));
    }

    /// <summary>Twelve pieces every evening, and the best results on everything that ships.</summary>
    [Fact]
    public async Task Fifteen_years_of_playing_fit_into_an_account()
    {
        const int Evenings = 15 * 365;
        // The evenings actually played form the pattern for the rest. Their dates are built with
        // one digit for the day, so there can be at most 9.
        const int Played = 7;
        await using var server = new LiveServer();
        var (_, token) = await server.SignUp("ann");
        string[] pieces = [.. Items.Shipped.Annotations.Keys];
        Machine[] machines = [new(server.Url, new HttpWeb()), new(server.Url, new HttpWeb())];
        foreach (var machine in machines) LogIn(machine, token.Split(' ')[1]);
        machines[0].Act(() =>
        {
            for (var evening = 1; evening <= Played; evening++)
            {
                _installation.SetNow($"2024-03-0{evening} 18:00");
                // Evening 1 plays the pieces 12 to 23 and evening 7 the pieces 84 to 95, so no
                // piece is repeated within the week.
                foreach (var piece in pieces.Skip(evening * 12).Take(12)) VadPlayerPrefs.PatchAnnotationScore(Best(piece), AnnotationScoreType.SongPractice);
                VadPlayerPrefs.AddToTotalExercisePoints(1234, 3000.25f);
            }
            VadPlayerPrefs.SetAnnotationScores([.. pieces.Select(Best)], []);
            VadPlayerPrefs.MarkAllSongsUpdated();
            // The earlier evenings were like these.
            var (steps, days) = (VadPlayerPrefs.GetDailyProgressList(), VadPlayerPrefs.GetRealGuitarUserData().dailyStats);
            // The loop adds to these same lists, so the week is copied first; otherwise the lists
            // would change while they are being read.
            var (week, weekDays) = (steps.ToArray(), days.ToArray());
            for (var ago = Played; ago < Evenings; ago += Played)
            {
                // The steps run from the newest day to the oldest, so earlier weeks go to the end,
                // and the days run the other way, so theirs go to the front. Steps are cloned so
                // that no two days share one.
                steps.AddRange(week.Select(day => new DailyProgressList { dt = day.dt.SubDays(ago), values = day.values.ConvertAll(step => step.Clone()) }));
                days.InsertRange(0, weekDays.Select(day =>
                {
                    var earlier = day.Copy();
                    earlier.dt = day.dt.SubDays(ago);
                    return earlier;
                }));
            }
        });
        // The first machine sends everything before the second one, which has played nothing,
        // fetches it.
        foreach (var machine in machines)
        {
            machine.Run(Synchronize);
            Assert.False(machine.Act(() => BackendClient.requestError));
        }
        var all = machines[0].Act(Count);
        // An evening has 12 pieces and one entry for its XP. Whole weeks are added, so there are
        // 783 of them, or 5481 evenings, slightly more than the 5475 required.
        Assert.InRange(all.Steps, Evenings * 13, int.MaxValue);
        Assert.Equal(all, machines[1].Act(Count));

        static AnnotationScore Best(string piece)
        {
            var score = new AnnotationScore { id = piece };
            // Of returns a reference, so the assignment writes into the score itself.
            foreach (var measure in ScoreMeasure.All) measure.Of(score) = 100;
            return score;
        }

        static (int Steps, int XP, int Scores) Count() =>
            (VadPlayerPrefs.GetDailyProgressList().Sum(day => day.values.Count), VadPlayerPrefs.GetTotalExercisePoints(false), VadPlayerPrefs.GetRealGuitarUserData().annotationScores.Count);
    }

    /// <summary>
    /// With a null token, the login that the machine has saved is loaded again, as after a restart.
    /// </summary>
    private static void LogIn(Machine machine, string? token) => machine.Act(() =>
    {
        if (token is not null) VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo { accountId = "1", accessToken = token });
        VadPlayerPrefs.LoadUserLoginInfo();
        GameInfo.isLoggedIn = true;
    });

    private static IEnumerator Synchronize() => BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded(GameInfo.loginInfo!.accessToken);

    private static int ShownXP() => VadPlayerPrefs.GetDailyProgressList()[0].values.FirstOrDefault()?.toScore ?? 0;

    private sealed record Totals(int XP, float Time, int ScreenXP, int Play, int Practice, int Level = 0)
    {
        public static Totals Now()
        {
            // The last real guitar day must exist, but there may be no day for the on-screen
            // guitar, which then counts as 0.
            var today = VadPlayerPrefs.GetRealGuitarUserData().dailyStats[^1];
            var onScreen = VadPlayerPrefs.GetVirtualGuitarUserData().dailyStats.LastOrDefault()?.xp ?? 0;
            return new Totals(today.xp, today.tm, onScreen, VadPlayerPrefs.GetPlayScore("song.1.annotation.0"), VadPlayerPrefs.GetPracticeScore("song.1.annotation.0"), VadPlayerPrefs.StoredAssessmentLevel);
        }

        /// <summary>Adds other results. Totals are added up, and the best scores count.</summary>
        public Totals And(Totals o) => new(XP + o.XP, Time + o.Time, ScreenXP + o.ScreenXP, Math.Max(Play, o.Play), Math.Max(Practice, o.Practice), Math.Max(Level, o.Level));
    }

    /// <summary>Writes progress slowly.</summary>
    private sealed class Disk : MemorySettings, ISettings
    {
        /// <summary>
        /// Only calls through ISettings are slowed down. The inner call goes to the inherited
        /// method, not back to this one. The delay gives a request sent too early time to overtake
        /// the write, so the copied disk would lack it.
        /// </summary>
        void ISettings.SetString(string key, string value)
        {
            if (key.StartsWith("UserData", StringComparison.Ordinal)) Thread.Sleep(10);
            SetString(key, value);
        }

        public Disk Copy()
        {
            var copy = new Disk();
            foreach (var (key, value) in Values) copy.Set(key, value);
            return copy;
        }
    }

    /// <summary>Keeps a copy of the program's disk at the moment when it sends the XP of its days.</summary>
    private sealed class DeadlyWeb(Disk disk) : IWeb
    {
        private readonly HttpWeb _web = new();

        public Disk? Left { get; private set; }

        public Task<WebResponse> Send(WebRequest request)
        {
            // Only the first such request counts; a later copy would already contain what the
            // program learned from the answer.
            if (request.Address.Contains("setDailyStats")) Left ??= disk.Copy();
            return _web.Send(request);
        }
    }
}
