namespace Quenta.Ui;

/// <summary>Pops in and out like a popup, but leaves the page behind it as it is, and closes without a motion.</summary>
public class TransitionView : VadPopup
{
    public TransitionView() => Backdrop = null;

    public override void OnCloseButtonPressed() => Hide();
}
