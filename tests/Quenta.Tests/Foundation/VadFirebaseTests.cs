/*
 * Checks what VadFirebase sends as events and what it does with remote values: required versions,
 * delays of known devices and links to films. For events the test class is itself the analytics
 * client and collects them in _events, or throws when _refuses is set. Remote values come from a
 * dictionary through Remote, from a file in a temporary folder, or from a pretended website.
 * VadFirebase, Device and GameInfo are static, so the tests set what they need before they fetch
 * or log.
 */
using System.Globalization;
using System.Text;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class VadFirebaseTests : IDisposable, IAnalyticsClient
{
    /// <summary>
    /// Asks for at least version 2.0. The tests run as version 1.0, so accepting this answer makes
    /// an update necessary.
    /// </summary>
    private const string Newer = """{"quenta_android_hard_update_min_version":"2.0","quenta_android_app_update_link":"https://x.org"}""";

    private readonly Installation _installation = new();
    private readonly List<string> _events = [];
    /// <summary>
    /// Makes the client throw, as if an event could not be sent.
    /// </summary>
    private bool _refuses;

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Events_include_instrument_and_mode()
    {
        // Logged before there is a client, so it must not turn up in _events later.
        VadFirebase.LogEvent("too early");
        VadFirebase.Analytics = this;
        VadFirebase.Initialize();
        GameInfo.SetXP(total: 300, today: 10, record: 10);
        // Play time not yet turned into XP is included in the event: it adds 2, which makes 10
        // into 12 and 300 into 302.
        GameInfo.totalPlayTimeForStats = 10;
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        VadFirebase.LogEvent("song", "speed", 1.5);
        // The account id is added to events once the player is logged in, hence the different
        // ending of the second event.
        GameInfo.isLoggedIn = true;
        GameInfo.loginInfo = new VadPlayerPrefs.UserLoginInfo { accountId = "7" };
        VadFirebase.LogEvent("end");

        const string Common = "guitar_mode=virtual_guitar is_lets_go=False instrument=Guitar xp=12 total_xp=302 has_account=";
        Assert.Equal(["song speed=1.5 " + Common + "False", "end " + Common + "True account_id=7"], _events);
    }

    [Fact]
    public void A_failed_event_waits_for_the_next_request()
    {
        VadFirebase.Analytics = this;
        VadFirebase.Initialize();
        _refuses = true;
        // One parameter of each kind, with quotation marks and an umlaut to test the escaping.
        // Numbers must stay numbers in the JSON.
        VadFirebase.LogEvent("say \"hi\"", new VadParameter("a", 3), new VadParameter("b", 0.5), new VadParameter("ü", "x"));

        // The clock of the Installation is local time and the event is stamped in UTC. Converting
        // here lets the test pass in any time zone.
        var now = new DateTime(2024, 3, 7, 12, 0, 0, DateTimeKind.Local).ToUniversalTime();
        // Compares the beginning, as further common parameters follow.
        Assert.StartsWith(
            $$"""{"eventName":"say \"hi\"","eventTimestamp":"{{now.ToString("s", CultureInfo.InvariantCulture)}}Z","parameters":[{"a":3},{"b":0.5},{"ü":"x"},{"guitar_mode":"real_guitar"},""",
            VadPlayerPrefs.GetUserEvents().Single());
    }

    [Fact]
    public void Local_files_are_enough_without_a_server()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            VadFirebase.UseFiles(folder);
            VadFirebase.Initialize();
            VadFirebase.LogEvent("one");
            VadFirebase.LogEvent("two");
            ((EventFile)VadFirebase.Analytics!).Flush();
            // The fourth piece between quotation marks is the value of the first field, which is
            // the event's name.
            Assert.Equal(["one", "two"], File.ReadLines(Path.Combine(folder, "events.jsonl")).Select(line => line.Split('"')[3]));

            File.WriteAllText(Path.Combine(folder, "remote.json"), """{"quenta_android_soft_update_min_version":"9.0","quenta_android_app_update_link":"https://x.org"}""");
            // Reads remote.json from the folder without being forced. Version 9.0 is above the
            // running one, so the soft update is offered.
            VadFirebase.FetchAsync(force: false);
            Assert.True(VadFirebase.NeedAppUpdate());
        }
        finally
        {
            ((EventFile)VadFirebase.Analytics!).Flush();
            // Comes after Flush, so that no event is still waiting to be written into a folder
            // that is gone.
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>A copy that is years old learns that it is outdated, and remembers it offline.</summary>
    [Theory]
    [InlineData("https://quenta.example/", Newer, true)]
    [InlineData("http://quenta.example/", Newer, false)]
    [InlineData("https://quenta.example/", "<html>Not found</html>", false)]
    public void The_website_says_which_versions_are_too_old(string site, string answer, bool isTooOld)
    {
        // The stage is needed because the answer is taken in step by step, not within Initialize.
        // The second and third rows must leave everything as it was: an address without https is
        // not accepted, nor is an answer that is not JSON.
        using var headless = new Headless();
        var folder = Directory.CreateTempSubdirectory().FullName;
        var web = Device.Web;
        try
        {
            (PathsInfo.WebSite, Device.Web) = (site, new Site(answer));
            VadFirebase.UseFiles(folder);
            VadFirebase.Initialize();
            // Steps the stage until the answer has been taken in. A row that expects an update may
            // take up to a minute and usually ends sooner; one that expects none has to wait its
            // time out, so that is kept to 100 ms.
            Assert.Equal(isTooOld, SpinWait.SpinUntil(
                () =>
                {
                    headless.Step();
                    return VadFirebase.NeedForceUpdate();
                }, isTooOld ? 60_000 : 100));

            ((EventFile)VadFirebase.Analytics!).Flush();
            _installation.Restart();
            // There is no connection after the restart, so the requirement must come from what the
            // first run has kept.
            Device.Web = new NoWeb();
            VadFirebase.UseFiles(folder);
            VadFirebase.Initialize();
            Assert.Equal(isTooOld, VadFirebase.NeedForceUpdate());
        }
        finally
        {
            // Device.Web is static; without this, later tests would be left without a connection.
            Device.Web = web;
            ((EventFile)VadFirebase.Analytics!).Flush();
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// The running version is 1.0. Versions are compared number by number, so 1.10 is newer than
    /// 1.0 and so is 1.0.0.1. Without a web address to send the player to, no update is demanded,
    /// which covers an empty link and one to a local file.
    /// </summary>
    [Theory]
    [InlineData("0.9", "https://x.org", false)]
    [InlineData("1.0", "https://x.org", false)]
    [InlineData("1.0.0.1", "https://x.org", true)]
    [InlineData("1.10", "https://x.org", true)]
    [InlineData("1.10", "", false)]
    [InlineData("1.10", "file:///bin/sh", false)]
    public void An_old_program_has_to_be_replaced(string oldest, string link, bool needed)
    {
        Remote(("quenta_android_hard_update_min_version", oldest), ("quenta_android_app_update_link", link));
        Assert.Equal(needed, VadFirebase.NeedForceUpdate());
        // The minimum for the hard update must not set off the soft one as well.
        Assert.False(VadFirebase.NeedAppUpdate());
    }

    /// <summary>
    /// A match in io_delay is used as it is: 150 gives 0.15 seconds. Names are compared with their
    /// case, so "box" does not match and detection_delay is asked instead, where 25 ms are added:
    /// 0.175. A matching entry that is not a number gives -1, without turning to the other list.
    /// </summary>
    [Theory]
    [InlineData("""{"DetectionDelays":[{"dmdl":"Box","qt50":"150"}]}""", "", 0.15)]
    [InlineData("""{"DetectionDelays":[{"dmdl":"box","qt50":"150"}]}""", """{"DetectionDelays":[{"dmdl":"Box","qt50":"150"}]}""", 0.175)]
    [InlineData("", "", -1)]
    [InlineData("""{"DetectionDelays":[{"dmdl":"Box","qt50":"fast"}]}""", """{"DetectionDelays":[{"dmdl":"Box","qt50":"150"}]}""", -1)]
    public void The_delay_of_a_known_model(string ioDelay, string detectionDelay, double seconds)
    {
        Device.System = new Box();
        Remote(("io_delay", ioDelay), ("detection_delay", detectionDelay));
        // Holds seconds in spite of its name; -1 means that no delay is known.
        Assert.Equal(seconds, GameInfo.localDetectionDelayMS, 5);
    }

    /// <summary>
    /// French has an entry, but its address is not a web address, so the default is used, as it is
    /// for Swedish, which has no entry. An unknown annotation has no link at all.
    /// </summary>
    [Theory]
    [InlineData(PreferredLocalization.German, "https://x.org/de")]
    [InlineData(PreferredLocalization.French, "https://x.org")]
    [InlineData(PreferredLocalization.Swedish, "https://x.org")]
    public void A_film_is_in_the_players_language_if_possible(PreferredLocalization language, string address)
    {
        LocalizationManager.Instance.SetPreferredLocalization(language);
        Remote(("annotation_links", """
            {"Links":[{"AnnotationId":"a","DefaultHref":"https://x.org","LocalizedHref":[{"Locale":"de","Href":"https://x.org/de"},{"Locale":"fr","Href":"file:///bin/sh"}]}]}
            """));
        Assert.Equal((address, null), (VadFirebase.GetAnnotationVideoLink("a"), VadFirebase.GetAnnotationVideoLink("b")));
    }

    /// <summary>
    /// No text, broken JSON and a list with an empty entry. In each case the delay fetched along
    /// with it must still arrive, and listeners must be told exactly once.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("{'Links':")]
    [InlineData("""{"Links":[null]}""")]
    public void A_faulty_list_of_films_harms_no_other_value(string? films)
    {
        Device.System = new Box();
        var heard = 0;
        VadFirebase.UpdateVersionLoaded += Hear;
        Remote(("annotation_links", films!), ("io_delay", """{"DetectionDelays":[{"dmdl":"Box","qt50":"150"}]}"""));
        // The event is static. Removing the handler before the assertion keeps it from staying
        // attached when the test fails.
        VadFirebase.UpdateVersionLoaded -= Hear;
        Assert.Equal((1, 0.15f), (heard, GameInfo.localDetectionDelayMS));

        void Hear() => heard++;
    }

    [Theory]
    [InlineData(10040, false)]
    [InlineData(10041, false)]
    [InlineData(10042, true)]
    [InlineData(10043, true)]
    [InlineData(10000, false)]
    public void Half_of_the_players_see_fewer_pages(int number, bool fewer)
    {
        // In development the answer is yes before any number has been set.
        VadLogger.IsDevelopment = true;
        Assert.True(VadPlayerPrefs.ABTestLessGameTransitions());
        VadLogger.IsDevelopment = false;
        VadPlayerPrefs.SetUserAbGroupRandomNumber(number);
        Assert.Equal(fewer, VadPlayerPrefs.ABTestLessGameTransitions());
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        // With the on-screen instrument a fixed 555 takes the place of the number stored above.
        Assert.Equal(555, VadPlayerPrefs.GetUserAbGroupRandomNumber(true));
    }

    void IAnalyticsClient.LogEvent(string name, IReadOnlyList<VadParameter> parameters)
    {
        if (_refuses) throw new InvalidOperationException();
        // Written with the invariant culture, so that 1.5 does not become "1,5" on some machines.
        _events.Add(FormattableString.Invariant($"{name} {string.Join(" ", parameters.Select(p => FormattableString.Invariant($"{p.Name}={p.Value}")))}"));
    }

    void IAnalyticsClient.SetUserProperty(string name, string value)
    {
    }

    /// <summary>
    /// Replaces all remote values and fetches them at once. The fetch is done when this returns, so
    /// callers can check the result on the next line. Names must differ, or ToDictionary throws.
    /// </summary>
    private static void Remote(params (string Name, string Value)[] values)
    {
        VadFirebase.RemoteValues = () => values.ToDictionary(value => value.Name, value => value.Value);
        VadFirebase.FetchAsync(force: true);
    }

    /// <summary>
    /// A pretended website that knows nothing but remote.json; other requests get no answer.
    /// </summary>
    private sealed class Site(string answer) : IWeb
    {
        public Task<WebResponse> Send(WebRequest request) =>
            Task.FromResult(request.Address.EndsWith("/remote.json", StringComparison.Ordinal) ? new WebResponse(200, Encoding.UTF8.GetBytes(answer)) : WebResponse.None);
    }

    private sealed class Box : PlainSystem
    {
        public override string Model => "Box";
    }
}
