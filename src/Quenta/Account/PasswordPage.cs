/*
 * One form serves both login and registration, and the flag given to the constructor decides which
 * texts, links and hints it has. Each edit runs Update, which decides whether the form can be
 * sent. The page only reports what the player wants through Sent, Switched and Forgotten. Errors
 * come in through ShowWrong, which marks the fields, and Clear removes them together with the
 * password.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>Address and password, to log in or to create an account.</summary>
internal sealed class PasswordPage : AccountPage
{
    private const int ShortestPassword = 8;

    private readonly bool _isNew;
    private readonly StringField _email = new(Localized.String("LOGIN_EMAIL", "Email")) { SpansScreen = true };
    private readonly StringField _password = new(Localized.String("LOGIN_PASSWORD", "Password")) { SpansScreen = true, IsPassword = true };
    private readonly TextLink _login = new(Localized.String("LANDING_PAGE_LOGIN", "Login"));

    /// <param name="isNew">True to create an account.</param>
    public PasswordPage(bool isNew) : base(
        isNew ? Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account") : Localized.String("LANDING_PAGE_LOGIN", "Login"),
        isNew ? Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account") : Localized.String("LANDING_PAGE_LOGIN", "Login"))
    {
        // Update reads this, so it must be set before the first call.
        _isNew = isNew;
        Children = [Title, _email, _password, Send];
        _email.Field.Placeholder = Localized.String("LOGIN_ENTER_EMAIL", "Enter email");
        _email.Changed = _ => Update();
        _email.Field.Submitted = _password.Focus;
        _password.Field.Placeholder = Localized.String("LOGIN_ENTER_PASSWORD", "Enter password");
        _password.Changed = _ => Update();
        _password.Field.Submitted = () =>
        {
            // The field can be submitted while the form is incomplete, so validity is checked
            // here, too.
            if (IsValid) Sent?.Invoke();
        };
        _login.Clicked = () => Switched?.Invoke();
        if (isNew)
        {
            Moon = new SKPoint3(1060, 420, 58);
            _password.Hint = Localized.String("LOGIN_PASSWORD_RULE", "At least 8 characters");
        }
        else
        {
            _password.Aside = new TextLink(Localized.String("LOGIN_FORGOT_PASSWORD", "Forgot password?")) { Clicked = AskForLetter };
            Add(new QuietButton(Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account"))
            {
                Margin = new Edges(0, Look.SpacePart - Gap, 0, 0), Clicked = () => Switched?.Invoke(),
            });
        }
        // The password is still empty, so this first call makes the button unusable until both
        // fields are valid.
        Update();
    }

    public string Email { get => _email.Text; set => _email.Text = value; }

    public string Password => _password.Text;

    /// <summary>The player switches between login and new account.</summary>
    public Action? Switched { get; init; }

    /// <summary>The player asks for an email to log in without the password.</summary>
    public Action? Forgotten { get; init; }

    protected override StringField First => _email;

    /// <summary>
    /// The minimum length applies to logging in as well as to new accounts.
    /// </summary>
    private bool IsValid => EmailValidator.IsValidEmail(Email) && Password.Length >= ShortestPassword;

    /// <summary>If the address is filled in, the focus starts in the password.</summary>
    public override void Focus() => (Email.Length > 0 ? _password : _email).Focus();

    /// <summary>
    /// Keeps the address, so that Focus then goes to the password if an address was entered.
    /// </summary>
    public override void Clear()
    {
        base.Clear();
        _password.Text = "";
        ShowWrong(email: null, password: null);
    }

    /// <summary>
    /// Null means that there is nothing wrong with that field, so two nulls remove both marks.
    /// </summary>
    public void ShowWrong(string? email, string? password)
    {
        Mark(_email, email);
        Mark(_password, password);
        Send.Shines = email is null && password is null;
        // If the account already exists, offer to log in.
        if (_isNew) _email.Aside = email is null ? null : _login;
    }

    private void AskForLetter()
    {
        // The letter needs only a valid address, so the password isn't checked or marked.
        if (EmailValidator.IsValidEmail(Email)) Forgotten?.Invoke();
        else ShowWrong(Localized.String("LOGIN_ENTER_EMAIL", "Enter email"), password: null);
    }

    private void Update()
    {
        Send.Usable = IsValid;
        Send.Shines = _email.Wrong is null && _password.Wrong is null;
        if (!_isNew) return;
        // Shows progress towards the minimum length: 4 characters give 0.5, and 8 or more give 1.
        // Without the cast, the integer division would stay at 0 until the eighth character.
        _password.Filled = Math.Min(1, (float)Password.Length / ShortestPassword);
        // The login link is offered only along with a marked address, so it goes when the mark
        // does.
        if (_email.Wrong is null) _email.Aside = null;
    }
}
