using System.Collections;
using System.Numerics;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The player's account in the menu: synchronization, the account forms, and logging out. Without a server there is none, see
/// <see cref="BackendClient.IsAvailable"/>.
/// </summary>
public sealed class MenuAccount : View, IShowsPlayerData
{
    private const float TimeToPush = .35f;

    private readonly Synchronization _synchronization;
    private readonly GraveQuestion _logOut;
    private readonly GraveQuestion _delete;
    private readonly MessagePopup _message = new();
    private LoginController? _form;
    private Tween? _moving;

    public MenuAccount(SceneController menu)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _synchronization = new Synchronization(menu);
        _logOut = new GraveQuestion(Localized.String("LOG_OUT_QUESTION", "Log out?"), "", Localized.String("LOG_OUT", "Log out"), LogOut);
        _delete = new GraveQuestion(
            Localized.String("DELETE_ACCOUNT_QUESTION", "Delete your account?"),
            Localized.String("DELETE_ACCOUNT_HELP", "Everything you've played will be deleted with it, here and on the server."),
            Localized.String("DELETE_ACCOUNT_BUTTON", "Delete account"), () => StartTask(DeleteAccount()));
        Children = [_logOut, _delete, _message];
    }

    /// <summary>The view below the account form. The form pushes it aside.</summary>
    public View? Pushed { get; set; }

    /// <summary>The player isn't logged in, or the email address isn't verified.</summary>
    public static bool NeedsLook => BackendClient.IsAvailable && !(GameInfo.isLoggedIn && GameInfo.loginInfo is { verified: true });

    /// <summary>Checks the login, and synchronizes the account.</summary>
    public void SetLoggedInStatus() => _synchronization.Start();

    public void OnLoginButtonPressed() => Open(static form => form.Show(showKeyboard: true, isLogin: true));

    public void OnChangeUsernamePressed() => Open(static form => form.ShowUpdateUsername());

    public void OnChangeEmailPressed() => Open(static form => form.ShowUpdateEmail());

    /// <summary>Asks before logging out. Meanwhile, progress that is missing in the account is sent.</summary>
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

    /// <summary>Updates the text that says what the player would lose by logging out.</summary>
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
        // Created on first use, because few players ever need it.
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
        form.Leave();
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
