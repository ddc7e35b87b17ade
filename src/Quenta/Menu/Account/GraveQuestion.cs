using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// Asks before something is deleted forever. The yes button only works after a second without a click or key, and not right after
/// another press, so that neither haste nor the click that brings the window to the front can confirm.
/// </summary>
internal sealed class GraveQuestion : SmallPopup
{
    private const double TimeToRead = 1;
    private const double TimeToDecide = .5;

    private readonly QuietButton _yes;
    private bool _isInFront = true;
    private double _seenSince;

    public GraveQuestion(string title, string text, string yes, Action answered)
    {
        Title = title;
        Text = text;
        // A quiet button, so that the Enter key alone can't confirm.
        _yes = new QuietButton(yes)
        {
            Ground = Ground.Panel, TextColor = Look.Danger, Clicked = () =>
            {
                if (Stage!.Input.PauseBefore < TimeToDecide) return;
                Hide();
                answered();
            },
        };
        Controls = [_yes, new PushButton(Localized.String("ERROR_CANCEL", "Cancel")) { Clicked = OnCloseButtonPressed }];
    }

    public void Ask()
    {
        LetRead();
        ShowAnimated();
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (!_yes.Usable && _isInFront && FrameTime.Now - Math.Max(_seenSince, Stage!.Input.LastPress) > TimeToRead) _yes.Usable = true;
    }

    protected override void OnFocus(bool focused)
    {
        _isInFront = focused;
        LetRead();
    }

    private void LetRead()
    {
        _seenSince = FrameTime.Now;
        _yes.Usable = false;
    }
}
