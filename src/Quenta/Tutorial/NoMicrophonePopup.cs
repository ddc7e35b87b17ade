/*
 * Offers three ways on when the microphone can't be used, and runs the chosen one only after the
 * popup is hidden. Ask ties each button to its action and shows the popup; a click then goes
 * through Answer, which leaves the action in onHidden and starts to hide.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>Tells the player that there is no microphone: connect one, play on the screen, or only look around.</summary>
public sealed class NoMicrophonePopup : SmallPopup
{
    private readonly PushButton _onScreen = new(Localized.String("ONBOARDING_PLAY_ON_SCREEN", "Play on the screen"));
    private readonly QuietButton _again = new(Localized.String("STARTUP_RETRY", "Try again")) { Ground = Ground.Panel };
    private readonly QuietButton _later = new(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel };

    public NoMicrophonePopup() : base(new SoundingSign(Icon.Microphone, Look.String))
    {
        Title = Localized.String("TUNER_NO_MICROPHONE", "No microphone.");
        Text = Localized.String("TUNER_NO_MICROPHONE_HELP", "Plug one in, or allow access in your system settings.");
        Controls = [_onScreen, _again, _later];
    }

    public void Ask(Action playOnScreen, Action tryAgain, Action lookAround)
    {
        _onScreen.Clicked = () => Answer(playOnScreen);
        _again.Clicked = () => Answer(tryAgain);
        _later.Clicked = () => Answer(lookAround);
        ShowAnimated();
    }

    private void Answer(Action action)
    {
        // A click during an animation is dropped, so it can't replace an action that is already
        // waiting.
        if (isAnimating) return;
        onHidden = () =>
        {
            // Cleared first, because the action may call Ask again and must not run at a later
            // hiding.
            onHidden = null;
            action();
        };
        HideAnimated();
    }
}
