/*
 * Marks the invitation as seen when Ask shows it, so closing it with the cross also settles it,
 * and calls letsGo when the button is pressed; the caller checks IsWanted first.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Invites the player once to start the next challenge of the course.</summary>
internal sealed class NeverSeenLetsGoPopup : SmallPopup
{
    public NeverSeenLetsGoPopup(Action letsGo) : base(new SoundingSign(Icon.Play, Look.String))
    {
        showEventName = "never_seen_lets_go_show";
        HasCross = true;
        Title = Localized.String("LETS_GO_POPUP_TITLE", "What should I play?");
        Text = Localized.String("LETS_GO_POPUP_TEXT", "Press Go on the course, and Quenta will start your next challenge.");
        Controls =
        [
            new PushButton(Localized.String("ACTION_GO", "Go"))
            {
                Clicked = () =>
                {
                    // While the popup opens or closes, presses are dropped; otherwise a quick
                    // second one would start the challenge again.
                    if (isAnimating) return;
                    VadFirebase.LogEvent("never_seen_lets_go_press");
                    HideAnimated();
                    letsGo();
                },
            },
        ];
    }

    public static bool IsWanted => !VadPlayerPrefs.HasSeenLetsGoPopup();

    public void Ask()
    {
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        ShowAnimated();
    }
}
