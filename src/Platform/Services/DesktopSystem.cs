/*
 * Connects the program to the desktop, mostly through SDL: clipboard, screen saver, key labels,
 * browser and notifications. Device.Step calls Step once a frame; at most every ten seconds, that
 * looks for due reminders, cancels them and shows them as notifications.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>A Windows, macOS or Linux desktop. Reminders appear only while the program runs.</summary>
public sealed partial class DesktopSystem : PlainSystem
{
    private const double SecondsBetweenLooks = 10;

    private double _nextLook;

    public override string Model => OperatingSystem.IsMacOS() ? "Mac" : "PC";

    public override string Language => CultureInfo.CurrentUICulture.Name;

    public override bool KeepAwake
    {
        // SDL tells whether the screen saver may start, which is the opposite of staying awake.
        get => !SDL_ScreenSaverEnabled();
        set => _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Denied also when there is no microphone, so that the player gets a message.</summary>
    public override PermissionState MicrophonePermission =>
        Device.Microphone.Devices.Count > 0 ? PermissionState.Allowed : PermissionState.Denied;

    /// <summary>
    /// A scancode is a place, while the key code depends on the layout: where a US keyboard has Y,
    /// a German one gives Z. Names that aren't one character long, such as Space, are left to the
    /// base class.
    /// </summary>
    public override string LabelOf(Key place) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode(WindowInput.ScancodeOf(place), SDL_Keymod.SDL_KMOD_NONE, false)) is { Length: 1 } label ? label : base.LabelOf(place);

    public override void Step()
    {
        // After a look at second 100 the next is at 110, so a reminder due at 103 appears 7
        // seconds late.
        if (Reminders.Count == 0 || FrameTime.Real < _nextLook) return;
        _nextLook = FrameTime.Real + SecondsBetweenLooks;
        // The copy allows CancelReminder to change the list during the loop.
        foreach (var reminder in Reminders.Where(static reminder => reminder.At <= FrameTime.WallClock).ToArray())
        {
            CancelReminder(reminder.Id);
            Show(reminder);
        }
    }

    public override void Copy(SKImage picture, string words) => ClipboardPicture.Copy(picture, words);

    public override Task<string?> AskWhereToSave(string name) => SaveDialog.Ask(name);

    protected override void Open(string address)
    {
        if (!SDL_OpenURL(address)) ErrorLog.Write("The browser can't be opened: " + SDL_GetError());
    }

    private static void Show(Reminder reminder)
    {
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title", reminder.Title);
        SDL_SetStringProperty(properties, "SDL.notification.message", reminder.Text);
        SDL_ShowNotificationWithProperties(properties);
        // SDL doesn't free the properties by itself, so each set must be destroyed after use.
        SDL_DestroyProperties(properties);
    }

    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID properties);
}
