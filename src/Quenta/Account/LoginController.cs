using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>
/// The account forms: login, new account, forgotten password, change of name or address. They can open over any page. The owner
/// must close them after a login and when the player goes back.
/// </summary>
public sealed class LoginController : View
{
    /// <summary>The fewest letters of a player's name.</summary>
    public const int ShortestName = 3;

    private const float TimeToSlide = .25f;
    private const float TimeToRead = 4;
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

    /// <summary>The form from which the player has switched to the current one.</summary>
    private PasswordPage? _before;
    private Tween? _moving;
    private FrameTask? _sending;

    public LoginController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _requests = new AccountRequests { LetterSent = ShowLetter };
        _current = _login = new PasswordPage(isNew: false)
        {
            Sent = () => Run(LogIn()), Forgotten = () => Run(ResetPassword()), Switched = () => IfServerAnswers(() => SwitchTo(_signUp!)),
        };
        _signUp = new PasswordPage(isNew: true) { Sent = () => IfServerAnswers(() => Run(CreateAccount())), Switched = () => SwitchTo(_login) };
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

    /// <summary>The player was logged in here, and has to log in again.</summary>
    public static bool HasLostLogin => BackendClient.IsAvailable && !GameInfo.isLoggedIn && GameInfo.loginInfo is { accountId.Length: > 0 };

    /// <summary>The player has logged in, or has changed the account.</summary>
    public Action? onLoggedIn { get; set; }

    public Action? onBackButtonPressed { get; set; }

    /// <summary>
    /// The player wants a new account, but the server can't be reached. Set it where players can go on without one: the form then finds
    /// out beforehand, so that nobody fills it in for nothing.
    /// </summary>
    public Action? onCreateAccountNotAvailable { get; set; }

    /// <summary>The login is for a new account.</summary>
    public bool createdAccount => _requests.createdAccount;

    private bool IsMoving => _moving is { IsDone: false };

    private IEnumerable<View> Pages => [_login, _signUp, _name, _email, _verify];

    /// <summary>Opens the form to log in or to create an account. For a login, it fills in the last address.</summary>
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

    /// <summary>Call it when the form starts to move away: keys then reach the page below.</summary>
    public void Leave() => TrapsFocus = _top.HasShortcut = false;

    public void Hide()
    {
        Visible = TrapsFocus = false;
        foreach (var page in Pages) (page as AccountPage)?.Clear();
    }

    protected override void OnCreate()
    {
        if (onCreateAccountNotAvailable is not null && BackendClient.IsAvailable) StartTask(_requests.PingCheck());
    }

    // A player who returns to the program may have opened the email.
    protected override void OnFocus(bool focused)
    {
        if (focused) _requests.statusWaitForSeconds = 0;
    }

    private void OnBackButtonPressed()
    {
        if (IsMoving) return;
        GiveUp();
        if (_before is { } form && _current is PasswordPage) SwitchTo(form);
        else onBackButtonPressed?.Invoke();
    }

    private void Open(AccountPage page)
    {
        foreach (var other in Pages) other.Active = other == page;
        page.Clear();
        page.Offset = default;
        _current = page;
        _before = null;
        _top.Active = _top.HasShortcut = true;
        PlaceMoon(page.Moon, animated: false);
        Visible = TrapsFocus = true;
    }

    private void IfServerAnswers(Action createAccount)
    {
        if (onCreateAccountNotAvailable is null || _requests.backendAvailable) createAccount();
        else if (!IsMoving) onCreateAccountNotAvailable();
    }

    private void SwitchTo(PasswordPage page)
    {
        if (IsMoving) return;
        GiveUp();
        page.Clear();
        // Keep the address, so that the player doesn't have to type it again.
        page.Email = ((PasswordPage)_current).Email;
        _before = _before is null ? (PasswordPage)_current : null;
        ShowContainer(page, page.Moon);
    }

    /// <summary>Stops waiting for the server, because the player leaves the form. A late answer would appear on another one.</summary>
    private void GiveUp()
    {
        // Someone who has just been let in stays so.
        if (_requests.result is null) _sending?.Stop();
        if (_current is AccountPage left) left.IsWaiting = false;
    }

    private void ShowLetter()
    {
        _verify.Email = _current switch { PasswordPage page => page.Email, ChangePage page => page.Text, _ => "" };
        _top.Active = _current != _email;
        ShowContainer(_verify, MoonOfLetter);
    }

    /// <summary>The next page slides in from the right; the current one disappears at once.</summary>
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

    /// <summary>Submits the page, unless a request is already running.</summary>
    private void Run(IEnumerator request)
    {
        if (IsMoving || _current is not AccountPage { IsWaiting: false } page) return;
        page.IsWaiting = true;
        _sending = StartTask(Then());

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
        yield return _verify.Cheer(_requests.result);
        // A new player's first XP doesn't count as a record.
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
        // Without a result, the player has stopped waiting for it.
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

    /// <summary>Shows the error at its field, or else in a message.</summary>
    private void HandleError(RequestErrorType error)
    {
        // The player has already left the form.
        if (!Visible) return;
        if (error == RequestErrorType.NewPassword)
        {
            _before = null;
            ShowContainer(_login, _login.Moon);
            return;
        }
        if (error == RequestErrorType.NetworkError && _current == _signUp && onCreateAccountNotAvailable is not null)
        {
            onCreateAccountNotAvailable();
            return;
        }
        var text = error switch
        {
            RequestErrorType.NetworkError => Localized.String("NETWORK_ERROR", "Unable to connect to the server.\nCheck your network connection."),
            RequestErrorType.EmailPassword => Localized.String("BAD_EMAIL_PASSWORD", "Bad email/password combination."),
            RequestErrorType.AccountExists => Localized.String("ACCOUNT_ALREADY_CREATED", "An account has already been created with this email."),
            RequestErrorType.NoAccount => Localized.String("NO_SUCH_ACCOUNT", "There is no account with this email."),
            RequestErrorType.UnreachableEmail => Localized.String("EMAIL_UNREACHABLE", "Emails can't be sent to this address.\nTry another one."),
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
