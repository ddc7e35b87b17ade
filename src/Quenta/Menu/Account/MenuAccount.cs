using System.Collections;
using System.Numerics;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The player's account as the menu has it: kept up to date, changed in a form that pushes the menu aside, and left. There
/// is none while no server is set, see <see cref="BackendClient.IsAvailable"/>.
/// </summary>
public sealed class MenuAccount : View, IShowsPlayerData
{
    private const float TimeToPush = .35f;

    private readonly Synchronisation _synchronisation;
    private readonly GraveQuestion _logOut;
    private readonly GraveQuestion _delete;
    private readonly MessagePopup _message = new();
    private LoginController? _form;
    private Tween? _moving;

    public MenuAccount(SceneController menu)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _synchronisation = new Synchronisation(menu);
        _logOut = new GraveQuestion(Localized.String("LOG_OUT_QUESTION", "Log out?"), "", Localized.String("LOG_OUT", "Log out"), LogOut);
        _delete = new GraveQuestion(
            Localized.String("DELETE_ACCOUNT_QUESTION", "Delete your account?"),
            Localized.String("DELETE_ACCOUNT_HELP", "Everything you've played will be deleted with it, here and on the server."),
            Localized.String("DELETE_ACCOUNT_BUTTON", "Delete account"), () => StartTask(DeleteAccount()));
        Children = [_logOut, _delete, _message];
    }

    /// <summary>Lies below the form, and is pushed aside by it.</summary>
    public View? Pushed { get; set; }

    /// <summary>The player could log in, or has an address to prove.</summary>
    public static bool NeedsLook => BackendClient.IsAvailable && !(GameInfo.isLoggedIn && GameInfo.loginInfo is { verified: true });

    /// <summary>Finds out who is logged in, and brings his account up to date.</summary>
    public void SetLoggedInStatus() => _synchronisation.Start();

    public void OnLoginButtonPressed() => Open(static form => form.Show(showKeyboard: true, isLogin: true));

    public void OnChangeUsernamePressed() => Open(static form => form.ShowUpdateUsername());

    public void OnChangeEmailPressed() => Open(static form => form.ShowUpdateEmail());

    /// <summary>Asks first, and sends meanwhile what is not in the account yet.</summary>
    public void AskToLogOut()
    {
        SetLoggedInStatus();
        Refresh();
        _logOut.Ask();
    }

    public void AskToDeleteAccount() => _delete.Ask();

    private bool IsMoving => _moving is { IsDone: false };

    private static void LogOut()
    {
        VadPlayerPrefs.DeleteAll();
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
    }

    /// <summary>Says what the player would lose by logging out.</summary>
    public void Refresh() => _logOut.Text = VadPlayerPrefs.HasUnsentProgress()
        ? Localized.String("LOG_OUT_UNSENT", "Some of what you've played isn't in your account yet and would be lost.")
        : Localized.String("LOG_OUT_SENT", "Everything you've played is in your account, and will be back when you log in.");

    private void OnLoggedIn()
    {
        SetLoggedInStatus();
        HideLoginController(_form!);
    }

    private void OnLoginBackButtonPressed()
    {
        if (!IsMoving) HideLoginController(_form!);
    }

    private void Open(Action<LoginController> show)
    {
        if (IsMoving) return;
        // Few ever see it, so it is made only for them.
        _form ??= Insert(0, new LoginController { onLoggedIn = OnLoggedIn, onBackButtonPressed = OnLoginBackButtonPressed });
        ShowLoginController(_form, show);
    }

    private void ShowLoginController(LoginController form, Action<LoginController> show)
    {
        show(form);
        form.Offset = new Vector2(Size.Width, 0);
        if (Pushed is not null) Tween.Move(Pushed, new Vector2(-Size.Width / 3, 0), TimeToPush);
        _moving = Tween.Move(form, default, TimeToPush).Then(() =>
        {
            if (Pushed is not null) Pushed.Visible = false;
        });
    }

    private void HideLoginController(LoginController form)
    {
        _moving = Tween.Move(form, new Vector2(Size.Width, 0), TimeToPush).Then(form.Hide);
        if (Pushed is null) return;
        Pushed.Visible = true;
        Tween.Move(Pushed, default, TimeToPush);
    }

    private IEnumerator DeleteAccount()
    {
        var request = new DeleteAccountRequest();
        yield return request.deleteAccount();
        if (!request.requestError)
        {
            LogOut();
            yield break;
        }
        yield return _message.ShowMessage(
            Localized.String("ERROR_TITLE", "That didn't work."), Localized.String("DELETE_ACCOUNT_FAILED", "Your account couldn't be deleted. Try again later."),
            messageType: MessagePopup.MessageType.Negative);
    }
}
