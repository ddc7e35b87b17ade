using Quenta.Account;
using Quenta.Backend;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>The account forms.</summary>
public static class Account
{
    public static View LogIn() => Open(form => form.Show(showKeyboard: true, isLogin: true));

    public static View SignUp() => Open(form => form.Show(showKeyboard: true, isLogin: false));

    public static View ChangeName() => Open(form => form.ShowUpdateUsername());

    /// <summary>The player has forgotten the password, and is waiting for an email.</summary>
    public static View Letter() => Open(form =>
    {
        BackendClient.API_URL = "https://quenta.example";
        Device.Web = new Willing();
        form.Show(showKeyboard: true, isLogin: true);
        form.Stage!.Input.Text("ann@example.org");
        form.Press("Forgot password?");
    });

    private static LoginForm Open(Action<LoginController> open) => new(open);

    /// <summary>A server that accepts every login, but never verifies an address.</summary>
    private sealed class Willing : IWeb
    {
        public Task<WebResponse> Send(WebRequest request) => Task.FromResult(new WebResponse(200, """{"accessToken":"a"}"""u8.ToArray()));
    }

    /// <summary>Runs an action on the form once it is on the stage.</summary>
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
