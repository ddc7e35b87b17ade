using Quenta.Account;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>The pages of the account.</summary>
public static class Account
{
    public static View LogIn() => Open(form => form.Show(showKeyboard: true, isLogin: true));

    public static View SignUp() => Open(form => form.Show(showKeyboard: true, isLogin: false));

    public static View ChangeName() => Open(form => form.ShowUpdateUsername());

    private static LoginForm Open(Action<LoginController> open) => new(open);

    /// <summary>Opens the form when it is on the stage.</summary>
    private sealed class LoginForm : View
    {
        private readonly LoginController _form;
        private readonly Action<LoginController> _open;

        public LoginForm(Action<LoginController> open)
        {
            _open = open;
            Anchor = Anchor.Fill;
            _form = Add(new LoginController());
        }

        protected override void OnStart() => _open(_form);
    }
}
