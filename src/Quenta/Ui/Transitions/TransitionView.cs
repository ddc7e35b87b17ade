namespace Quenta.Ui;

/// <summary>Opens like a popup, but doesn't darken the page behind it, and closes without animation.</summary>
public class TransitionView : VadPopup
{
    public TransitionView() => Backdrop = null;

    public override void OnCloseButtonPressed() => Hide();
}
