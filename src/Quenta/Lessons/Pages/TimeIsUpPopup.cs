using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Lets a player who was too slow on a page of the level test try again, or quit.</summary>
internal sealed class TimeIsUpPopup : SmallPopup
{
    private bool _quits;

    public TimeIsUpPopup() : base(new SoundingSign(Icon.Clock, Look.String))
    {
        Title = Localized.String("TIME_IS_UP", "Time's up");
        Text = Localized.String("ASSESSMENT_TIME_IS_UP", "That's fine. Try again, or quit and see your level.");
        Controls =
        [
            new PushButton(Localized.String("ERROR_RETRY", "Try again")) { Clicked = OnCloseButtonPressed },
            new QuietButton(Localized.String("ASSESSMENT_QUIT", "Quit")) { Ground = Ground.Panel, Clicked = Quit },
        ];
    }

    /// <summary>The answer is given when the popup is gone, because the time starts again then.</summary>
    public void Ask(Action tryAgain, Action quit)
    {
        _quits = false;
        onHidden = () => (_quits ? quit : tryAgain)();
        ShowAnimated();
    }

    private void Quit()
    {
        _quits = true;
        HideAnimated();
    }
}
