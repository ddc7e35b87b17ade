/*
 * Offers a retry or a cancel after a failure. Show stores both actions before the popup appears,
 * and either button, or closing it, goes through Answer.
 */
using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Something did not work; the player may try it again.</summary>
public sealed class ErrorPopup : SmallPopup
{
    private Action? _retry;
    private Action? _cancel;

    public ErrorPopup() : base(new SnappedString())
    {
        Title = Localized.String("ERROR_TITLE", "That did not work.");
        Controls =
        [
            new PushButton(Localized.String("ERROR_RETRY", "Try again")) { Clicked = () => Answer(_retry) },
            new QuietButton(Localized.String("ERROR_CANCEL", "Cancel")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    /// <summary>Without a cancel action the last one holds.</summary>
    public void Show(Action? retryAction, Action? cancelAction = null)
    {
        _retry = retryAction;
        _cancel = cancelAction ?? _cancel;
        Show();
    }

    public override void OnCloseButtonPressed() => Answer(_cancel);

    /// <summary>
    /// Hides first, so that an action that fails again can show this popup anew without it being
    /// hidden afterwards.
    /// </summary>
    private void Answer(Action? action)
    {
        Hide();
        action?.Invoke();
    }
}
