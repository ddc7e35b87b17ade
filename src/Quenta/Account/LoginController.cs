using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>
/// The way into the account, over any page: logging in, a new account, a forgotten password, another name or address. Who
/// shows it closes it too: when the player is logged in, and when he wants to go back.
/// </summary>
public sealed class LoginController : View
{
    private const float TimeToSlide = .25f;
    private const float TimeToRead = 4;
    private const int ShortestName = 3;
    private static readonly SKPoint3 MoonOfLetter = new(640, 262, 84);

    private readonly AccountRequests _requests;
    private readonly NightOutside _night = new();
    private readonly TopRow _top;
    private readonly PasswordPage _login;
    private readonly PasswordPage _signUp;
    private readonly ChangePage _name;
    private readonly ChangePage _email;
    private readonly VerifyPage _verify;
    private readonly MessagePopup _message = new();
    private View _current;
    private Tween? _moving;

    public LoginController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _requests = new AccountRequests { LetterSent = ShowLetter };
        _current = _login = new PasswordPage(isNew: false)
        {
            Sent = () => Run(LogIn()), Forgotten = () => Run(ResetPassword()), Switched = () => SwitchTo(_signUp!),
        };
        _signUp = new PasswordPage(isNew: true) { Sent = () => Run(CreateAccount()), Switched = () => SwitchTo(_login) };
        _name = new ChangePage(
            Localized.String("USERNAME", "Username"), Localized.String("USERNAME", "Username"), Localized.String("ENTER_USERNAME", "Enter username"),
            static text => text.Length >= ShortestName)
        {
            Sent = () => Run(UpdateUsername()),
        };
        _email = new ChangePage(
            Localized.String("VERIFY_EMAIL", "VERIFY EMAIL"), Localized.String("LOGIN_EMAIL", "Email"), Localized.String("LOGIN_ENTER_EMAIL", "Enter email"),
            EmailValidator.IsValidEmail)
        {
            Sent = () => Run(UpdateEmail()),
        };
        _verify = new VerifyPage(_requests);
        Children = [_night, _login, _signUp, _name, _email, _verify, _top = new TopRow { Back = OnBackButtonPressed }, _message];
        foreach (var page in Pages) page.Active = false;
        Hide();
    }

    /// <summary>He was logged in here, and has to do so again.</summary>
    public static bool HasLostLogin => BackendClient.IsAvailable && !GameInfo.isLoggedIn && GameInfo.loginInfo is { accountId.Length: > 0 };

    /// <summary>Somebody is logged in now, or what he changed is changed.</summary>
    public Action? onLoggedIn { get; set; }

    public Action? onBackButtonPressed { get; set; }

    /// <summary>Whoever is logged in has a new account.</summary>
    public bool createdAccount => _requests.createdAccount;

    private bool IsMoving => _moving is { IsDone: false };

    private IEnumerable<View> Pages => [_login, _signUp, _name, _email, _verify];

    /// <summary>Opens the form to log in, or the one for a new account. Who was logged in before finds his address there.</summary>
    public void Show(bool showKeyboard, bool isLogin)
    {
        var page = isLogin ? _login : _signUp;
        Open(page);
        if (isLogin) page.Email = GameInfo.loginInfo?.email ?? "";
        if (showKeyboard) page.Focus();
    }

    public void ShowUpdateUsername()
    {
        Open(_name);
        _name.Text = GameInfo.loginInfo?.userName ?? "";
        _name.Focus();
    }

    public void ShowUpdateEmail()
    {
        Open(_email);
        _email.Text = GameInfo.loginInfo?.email ?? "";
        _email.Focus();
    }

    /// <summary>What is asked of the server goes on: a letter may still be opened.</summary>
    public void Hide()
    {
        Visible = TrapsFocus = false;
        foreach (var page in Pages) (page as AccountPage)?.Clear();
    }

    // Whoever comes back to the program may have opened his letter.
    protected override void OnFocus(bool focused)
    {
        if (focused) _requests.statusWaitForSeconds = 0;
    }

    private void OnBackButtonPressed()
    {
        if (IsMoving) return;
        _requests.isExiting = true;
        onBackButtonPressed?.Invoke();
    }

    private void Open(AccountPage page)
    {
        foreach (var other in Pages) other.Active = other == page;
        page.Clear();
        page.Offset = default;
        _current = page;
        _top.Active = true;
        PlaceMoon(page.Moon, animated: false);
        Visible = TrapsFocus = true;
    }

    private void SwitchTo(PasswordPage page)
    {
        if (IsMoving) return;
        page.Clear();
        // Nobody has to type his address twice.
        page.Email = ((PasswordPage)_current).Email;
        ShowContainer(page, page.Moon);
    }

    private void ShowLetter()
    {
        _verify.Email = _current switch { PasswordPage page => page.Email, ChangePage page => page.Text, _ => "" };
        _top.Active = _current != _email;
        ShowContainer(_verify, MoonOfLetter);
    }

    /// <summary>The next page comes in from the right; this one is gone at once.</summary>
    private void ShowContainer(View next, SKPoint3 moon)
    {
        if (_current is AccountPage sent) sent.IsWaiting = false;
        _current.Active = false;
        _current = next;
        next.Active = true;
        next.Offset = new Vector2(Size.Width, 0);
        PlaceMoon(moon, animated: true);
        _moving = Tween.Move(next, Vector2.Zero, TimeToSlide).Then(() => (next as AccountPage)?.Focus());
    }

    private void PlaceMoon(SKPoint3 moon, bool animated) => _night.PlaceMoon(moon.X, moon.Y, moon.Z, animated);

    /// <summary>Sends what is on the page, unless it is under way already.</summary>
    private void Run(IEnumerator request)
    {
        if (IsMoving || _current is not AccountPage { IsWaiting: false } page) return;
        page.IsWaiting = true;
        StartTask(Then());

        IEnumerator Then()
        {
            yield return request;
            page.IsWaiting = false;
        }
    }

    private IEnumerator LogIn()
    {
        yield return _requests.sendLoginRequest(_login.Email, _login.Password);
        Finish();
    }

    private IEnumerator CreateAccount()
    {
        yield return _requests.sendCreateAccountRequestAndWaitForWerify(_signUp.Email, _signUp.Password);
        if (_requests is { isExiting: true, result.errorType: RequestErrorType.None }) yield break;
        yield return _verify.Cheer(_requests.result);
        // The first XP of a new player are no record.
        if (_requests.result?.errorType == RequestErrorType.None) GameInfo.SetXP(GameInfo.totalXP, GameInfo.currentXP, record: 100_000);
        Finish();
    }

    private IEnumerator ResetPassword()
    {
        yield return _requests.sendResetPasswordRequestAndWaitForVerify(_login.Email);
        yield return _verify.Cheer(_requests.result);
        Finish();
    }

    private IEnumerator UpdateUsername()
    {
        yield return _requests.sendUpdateUsernameRequest(_name.Text);
        FinishChange();
    }

    private IEnumerator UpdateEmail()
    {
        yield return _requests.sendUpdateEmailRequest(_email.Text);
        if (_requests.result!.errorType == RequestErrorType.None)
        {
            ShowLetter();
            yield return Wait.Seconds(TimeToRead);
        }
        FinishChange();
    }

    private void Finish()
    {
        // Without a result the player didn't want to wait for it.
        if (_requests.result is not { } result) return;
        if (result.loginResponse is not { } login)
        {
            HandleError(result.errorType);
            return;
        }
        if (VadPlayerPrefs.LogIn(login.ToLoginInfo())) VadSceneManager.Instance.LoadScene(VadScene.Startup);
        else onLoggedIn?.Invoke();
    }

    private void FinishChange()
    {
        if (_requests.result!.errorType != RequestErrorType.None)
        {
            HandleError(_requests.result.errorType);
            return;
        }
        onLoggedIn?.Invoke();
    }

    /// <summary>Says what is wrong where it can be mended, or else in a message.</summary>
    private void HandleError(RequestErrorType error)
    {
        // He has gone on without it.
        if (!Visible) return;
        var text = error switch
        {
            RequestErrorType.NetworkError => Localized.String("NETWORK_ERROR", "Unable to connect to the server.\nCheck your network connection."),
            RequestErrorType.EmailPassword => Localized.String("BAD_EMAIL_PASSWORD", "Bad email/password combination."),
            RequestErrorType.AccountExists => Localized.String("ACCOUNT_ALREADY_CREATED", "An account has already been created with this email."),
            RequestErrorType.NoAccount => Localized.String("NO_SUCH_ACCOUNT", "There is no account with this email."),
            RequestErrorType.TooManyAttempts => Localized.String("TOO_MANY_ATTEMPTS", "Too many attempts.\nTry again in 15 minutes."),
            RequestErrorType.TooManyPasswords => Localized.Format(
                "TOO_MANY_PASSWORDS", "Too many wrong passwords.\nTry again in 15 minutes, or press “{0}” to log in by email.",
                Localized.String("LOGIN_FORGOT_PASSWORD", "Forgot password?")),
            RequestErrorType.UserNameExists => Localized.String("USERNAME_TAKEN", "This username is already taken. Try another one."),
            _ => Localized.String("SERVER_ERROR", "Something went wrong.\nTry again later.\nIs your app updated to the latest version?"),
        };
        switch (error, _current)
        {
            case (RequestErrorType.EmailPassword, PasswordPage page):
                page.ShowWrong(email: null, password: text);
                break;
            case (RequestErrorType.AccountExists or RequestErrorType.NoAccount, PasswordPage page):
                page.ShowWrong(email: text, password: null);
                break;
            case (RequestErrorType.AccountExists or RequestErrorType.UserNameExists, ChangePage page):
                page.ShowWrong(text);
                break;
            default:
                var lines = text.Split('\n', 2);
                _message.StartTask(_message.ShowMessage(lines[0], lines[^1], messageType: MessagePopup.MessageType.Negative));
                break;
        }
    }
}
