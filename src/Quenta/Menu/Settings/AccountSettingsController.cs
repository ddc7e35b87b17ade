/*
 * Builds the account rows for one of three states: logged in, a login that was lost, or no login.
 * Refresh gathers the values of the current state, compares them with those of its last run and
 * replaces the rows only if something differs, so it can be called often. The rows keep no state
 * of their own; their clicks go to the MenuAccount given to the constructor.
 */
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The player's account: name, address, logging out and deleting it.</summary>
public sealed class AccountSettingsController : View, IShowsPlayerData
{
    private readonly Column _rows = new() { Anchor = Anchor.Top, Y = Look.SizeBar + Look.SpaceGroup, Width = Look.SizePopup, Gap = Look.SpaceNear, Align = Align.Stretch };
    private readonly MenuAccount? _account;
    /// <summary>
    /// The boxed tuple from the last Refresh that built rows. It is null at first, so the first
    /// call always builds them.
    /// </summary>
    private object? _shown;

    /// <param name="account">Null shows the rows without their functions.</param>
    public AccountSettingsController(MenuAccount? account)
    {
        _account = account;
        Anchor = Anchor.Fill;
        Overflow = 0;
        Add(_rows);
    }

    public void Refresh()
    {
        var login = GameInfo.loginInfo;
        // Value tuples compare element by element, and the fields are copied out of the login
        // here, so a change within the same login object counts too. If verified turns from false
        // to true, for example, the fifth element differs and the rows are built again.
        var shown = (GameInfo.isLoggedIn, LoginController.HasLostLogin, login?.email, login?.userName, login?.verified, BackendClient.isAccountFull);
        // New rows would take the focus away from the current one.
        if (shown.Equals(_shown)) return;
        _shown = shown;
        // The order matters: a player who is logged in gets the full rows before a lost login is
        // considered. RowsOfLostLogin reads the address from the login, so HasLostLogin must only
        // be true while there is one.
        _rows.Children = GameInfo.isLoggedIn && login is not null ? Rows(login)
            : LoginController.HasLostLogin ? RowsOfLostLogin(login!)
            : [LoginRow($"{Localized.String("LANDING_PAGE_LOGIN", "Login")} / {Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account")}")];
    }

    /// <summary>
    /// The account is looked up at the click, and without one the click does nothing.
    /// </summary>
    private SettingRow LoginRow(string name) => new(Icon.UserPlus, name, Icon.CaretRight) { Clicked = () => _account?.OnLoginButtonPressed() };

    private View[] RowsOfLostLogin(VadPlayerPrefs.UserLoginInfo login)
    {
        var row = LoginRow(Localized.String("LOGIN_AGAIN", "Log in again"));
        // The label reads markup, so an address has to be escaped before it is shown.
        row.Value = RichText.Escape(login.email);
        return
        [
            row,
            Help(Device.Credentials.AreKept
                ? Localized.String("LOGIN_AGAIN_HELP", "You have been logged out. Everything you've played is still here, and will be added to your account when you log in.")
                : Localized.String("LOGIN_NOT_KEPT", "This computer has no open keyring, so Quenta can't keep your login. Install or unlock one, such as GNOME Keyring, or log in after each start. Everything you've played is still here.")),
        ];
    }

    private static Label Help(string text) => new(text, Look.TypeBody)
    {
        Margin = new Edges(Look.SpaceGroup, Look.SpaceNear), Color = Look.TextSoft,
    };

    private View[] Rows(VadPlayerPrefs.UserLoginInfo login) =>
    [
        // A verified address can't be changed.
        new SettingRow(Icon.EnvelopeSimple, RichText.Escape(login.email), login.verified ? null : Icon.CaretRight)
        {
            // This value is markup on purpose, for its colour, and is therefore not escaped,
            // unlike the address in the row's name. Once the address is verified, the text, the
            // caret and the click all go together.
            Value = login.verified ? "" : $"<color=#{VadColorUtility.Hex(Look.Gold)}>{Localized.String("UNVERIFIED", "Unverified")}</color>",
            Clicked = login.verified ? null : () => _account?.OnChangeEmailPressed(),
        },
        .. BackendClient.isAccountFull && !login.verified
            ? [Help(Localized.String("ACCOUNT_FULL_HELP", "Your account is full until you confirm this address. Click it to get a new email, or to enter another address. Everything you've played is still here."))]
            : Array.Empty<View>(),
        new SettingRow(Icon.Users, RichText.Escape(login.userName), Icon.CaretRight) { Clicked = () => _account?.OnChangeUsernamePressed() },
        new SettingRow(Icon.SignOut, Localized.String("LOG_OUT", "Log out")) { Clicked = () => _account?.AskToLogOut() },
        new QuietButton(Localized.String("DELETE_ACCOUNT_BUTTON", "Delete account"))
        {
            Margin = new Edges(0, Look.SpaceGroup, 0, 0), TextColor = Look.Danger, Clicked = () => _account?.AskToDeleteAccount(),
        },
    ];
}
