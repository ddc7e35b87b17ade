/*
 * Fills one reusable popup with a title, a text, a picture for success or failure and a single
 * closing button, then hands back the animation that shows it.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Tells the player that something has worked, or has failed.</summary>
public sealed class MessagePopup : SmallPopup
{
    private readonly SoundingSign _good = new(Icon.Check, Look.Success) { Anchor = Anchor.Fill };
    private readonly SnappedString _bad = new() { Anchor = Anchor.Fill };
    private readonly PushButton _close = new();

    public MessagePopup() : base(new View())
    {
        // Never null here, because the constructor passes a view to the base.
        Picture!.Children = [_good, _bad];
        _close.Clicked = OnCloseButtonPressed;
        Controls = [_close];
    }

    public enum MessageType
    {
        Positive = 0,
        Negative = 1,
    }

    public IEnumerator ShowMessage(string title, string description, string? closeText = null, MessageType messageType = MessageType.Positive)
    {
        Title = title;
        Text = description;
        _good.Active = messageType == MessageType.Positive;
        _bad.Active = !_good.Active;
        _close.Text = closeText ?? Localized.String("MESSAGE_POPUP_CLOSE", "OK");
        // The texts above change as soon as ShowMessage is called, but the popup appears only once
        // the returned enumerator runs. It ends with the opening animation, not when the player
        // closes the popup.
        return ShowAnimatedCoroutine();
    }
}
