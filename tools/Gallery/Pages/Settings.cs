/*
 * Opens the settings in the states that the gallery shows. Each entry first puts what it needs
 * into static fields of GameInfo and BackendClient, then calls Open, whose Play coroutine adds the
 * controller and presses one button at most. Those static values outlast the page, so an entry
 * that depends on one has to set it itself.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

public static class Settings
{
    public static View Guitar() => Open();

    public static View Piano()
    {
        GameInfo.instrument = new PlayerInstrument(Instrument.Piano);
        return Open();
    }

    public static View Instruments() => Open("Instrument");

    public static View Languages() => Open("Language");

    public static View Account()
    {
        BackendClient.API_URL = "https://quenta.example";
        GameInfo.isLoggedIn = true;
        GameInfo.loginInfo = new VadPlayerPrefs.UserLoginInfo { userName = "ann", email = "ann@example.org" };
        return Open("Account");
    }

    public static View LostLogin()
    {
        BackendClient.API_URL = "https://quenta.example";
        GameInfo.isLoggedIn = false;
        // An account id and an email remain while isLoggedIn is false, which is what sets this
        // state apart from Account.
        GameInfo.loginInfo = new VadPlayerPrefs.UserLoginInfo { accountId = "1", email = "ann@example.org" };
        return Open("Account");
    }

    public static View Licences() => Open("Attributions, Licences & Legal Disclaimer");

    /// <param name="press">The button to click.</param>
    private static View Open(string? press = null) => new Popups.Opening
    {
        Anchor = Anchor.Fill,
        Opened = view => view.StartTask(Play(view, press)),
    };

    private static System.Collections.IEnumerator Play(View view, string? press)
    {
        PathsInfo.WebSite = "https://quenta.example/";
        var settings = view.Add(new SettingsController());
        settings.ShowAnimated();
        // Gives the animated settings a second to come in before a button is looked for by its
        // words.
        yield return Wait.Seconds(1);
        if (press is not null) settings.Press(press);
    }
}
