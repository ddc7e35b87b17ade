/*
 * Shows a short text with one button, which calls the given action and then hides the popup, while
 * the cross offers a way out.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Invites the player to create an account.</summary>
internal sealed class NagCreateAccount : SmallPopup
{
    /// <param name="logIn">Opens the login page.</param>
    public NagCreateAccount(Action logIn) : base(new SoundingSign(Icon.UserPlus, Look.String))
    {
        HasCross = true;
        Title = Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account");
        Text = "It brings your progress to every machine, and your friends to you.";
        Controls =
        [
            new PushButton(Localized.String("LANDING_PAGE_START", "Start"))
            {
                Clicked = () =>
                {
                    // Clicks don't count while the popup is moving, so a double click can't call
                    // the action again during the hiding.
                    if (isAnimating) return;
                    logIn();
                    HideAnimated();
                },
            },
        ];
    }
}
