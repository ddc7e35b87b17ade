/*
 * Shows popups over the song menu, and supplies the Opening view that other gallery pages use for
 * delayed actions. The generic Open puts a popup above Menu.Songs and shows it once the menu has
 * had time to appear. Small does the same for three popups at once with a shared veil, while Cover
 * stands alone. Replacements for the microphone are set before the popups are created.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

public static class Popups
{
    /// <summary>Seconds until the menu behind the popups has appeared.</summary>
    private const double TimeOfMenu = .8;

    public static View Small()
    {
        Device.Microphone = new ScriptedMicrophone([]);
        // The three popups have no backdrop of their own, since each would darken the others; the
        // veil stands in for all of them.
        MessagePopup message = new() { Backdrop = null };
        PermissionsPopup permission = new() { Backdrop = null };
        GameOptionsPopup options = new() { Backdrop = null };
        // Inactive at first, so that the menu behind it can appear before it goes out of focus.
        View veil = new() { Anchor = Anchor.Fill, Active = false, Children = [new OutOfFocus()] };
        // Later children lie above earlier ones: menu, veil, popups. Three columns of 368 with
        // gaps of 40 and margins of 48 add up to 1280.
        return new Opening
        {
            Anchor = Anchor.Fill, After = TimeOfMenu,
            Opened = view =>
            {
                veil.Active = true;
                // ShowMessage returns a routine that does nothing until StartTask runs it.
                view.StartTask(message.ShowMessage(Localized.String("ERROR_TITLE"), Localized.String("INVITE_FAILED"), messageType: MessagePopup.MessageType.Negative));
                // The options get their setup before they are shown, so they appear with the
                // metronome on.
                options.Setup = new RunSetup { HasMetronome = true };
                options.ShowAnimated();
                permission.ShowWithPermissionType(VadPermission.Type.Microphone, Localized.String("MICROPHONE_PERMISSION_PLAY"));
            },
            Children =
            [
                Menu.Songs(),
                veil,
                new View { X = 48, Width = 368, Height = 720, Children = [message] },
                new View { X = 456, Width = 368, Height = 720, Children = [permission] },
                new View { X = 864, Width = 368, Height = 720, Children = [options] },
            ],
        };
    }

    public static View Update() => Open(new AppUpdatePopup(), popup => popup.ShowAnimated());

    public static View ForceUpdate() => Open(new ForceUpdatePopup(), popup => popup.ShowWithUpdateUrl("https://example.org"));

    public static View NoMicrophone()
    {
        // Replaced before the popup asks for the permission, so the request meets a device without
        // a microphone.
        Device.Microphone = new NoMicrophone();
        return Open(new PermissionsPopup(), popup => popup.ShowWithPermissionType(VadPermission.Type.Microphone, ""));
    }

    public static View GoodMessage() => Open(new MessagePopup(), popup => popup.StartTask(popup.ShowMessage("Your account is ready", "Now your progress is safe, and your friends can find you.")));

    /// <summary>A new player wants an account, but the server doesn't answer.</summary>
    public static View NoServer() => Open(new MessagePopup(), popup => popup.StartTask(popup.ShowMessage(
        Localized.String("NETWORK_ERROR").Split('\n')[0], Localized.String("ACCOUNT_LATER"), messageType: MessagePopup.MessageType.Negative)));

    public static View WhichGuitar() => Open(new NeverSeenGameModePopup(() => { }), popup => popup.Ask());

    /// <summary>The cover that hides everything while scenes change.</summary>
    public static View Cover()
    {
        var cover = new UITransitionOverlay();
        UITransitionOverlay.ShowDefaultArt();
        cover.Show();
        return cover;
    }

    /// <summary>
    /// The popup is a child from the beginning, but show runs only after the delay.
    /// </summary>
    internal static View Open<T>(T popup, Action<T> show) where T : VadPopup => new Opening
    {
        Anchor = Anchor.Fill, After = TimeOfMenu, Opened = _ => show(popup), Children = [Menu.Songs(), popup],
    };

    /// <summary>Runs an action once it is on the stage.</summary>
    internal sealed class Opening : View
    {
        public Action<View> Opened { get; init; } = _ => { };

        /// <summary>Seconds to wait before that.</summary>
        public double After { get; init; }

        /// <summary>
        /// Each activation starts the wait from the beginning, so Opened can run again if the view
        /// is activated again.
        /// </summary>
        protected override void OnActivate() => StartTask(Open());

        private System.Collections.IEnumerator Open()
        {
            // Its children are added to the stage after it.
            yield return null;
            // Comes on top of the frame already waited, so even an After of zero leaves the
            // children time to reach the stage.
            yield return Wait.Seconds(After);
            Opened(this);
        }
    }
}
