using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>Tells the player that there is no microphone: connect one, or play on the screen.</summary>
public sealed class NoMicrophonePopup : SmallPopup
{
    private readonly PushButton _onScreen = new(Localized.String("ONBOARDING_PLAY_ON_SCREEN", "Play on the screen"));
    private readonly QuietButton _again = new(Localized.String("STARTUP_RETRY", "Try again")) { Ground = Ground.Panel };

    public NoMicrophonePopup() : base(new SoundingSign(Icon.Microphone, Look.String))
    {
        HasCross = true;
        Title = Localized.String("TUNER_NO_MICROPHONE", "No microphone.");
        Text = Localized.String("TUNER_NO_MICROPHONE_HELP", "Plug one in, or allow access in your system settings.");
        Controls = [_onScreen, _again];
    }

    public void Ask(Action playOnScreen, Action tryAgain)
    {
        _onScreen.Clicked = () => Answer(playOnScreen);
        _again.Clicked = () => Answer(tryAgain);
        ShowAnimated();
    }

    private void Answer(Action action)
    {
        if (isAnimating) return;
        onHidden = () =>
        {
            onHidden = null;
            action();
        };
        HideAnimated();
    }
}
