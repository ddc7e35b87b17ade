using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Offers a new version; the player may continue without it.</summary>
public sealed class AppUpdatePopup : SmallPopup
{
    private string _url = "";
    private bool _isOpened;

    public AppUpdatePopup() : base(new SoundingSign(Icon.DownloadSimple, Look.String))
    {
        Title = Localized.String("UPDATE_TITLE", "A new version is here");
        Text = Localized.String("UPDATE_TEXT", "It only takes a moment, and you'll keep your progress.");
        Controls =
        [
            new PushButton(Localized.String("UPDATE_GET", "Get it")) { Clicked = OnUpdateButtonPressed },
            new QuietButton(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    public IEnumerator ShowWithUpdateUrl(string url)
    {
        _url = url;
        VadFirebase.LogEvent("app_update_show");
        return ShowAnimatedCoroutine();
    }

    public override void OnCloseButtonPressed()
    {
        VadFirebase.LogEvent("app_update_cancel");
        HideAnimated();
    }

    private void OnUpdateButtonPressed()
    {
        if (_url.Length == 0)
        {
            HideAnimated();
            return;
        }
        VadFirebase.LogEvent("app_update_download");
        Text = UpdatePage.Open(_url);
        _isOpened = true;
    }

    // The browser has opened.
    protected override void OnFocus(bool focused)
    {
        if (_isOpened && !focused) Hide();
    }
}

/// <summary>Says that this version no longer works. The popup can't be closed.</summary>
public sealed class ForceUpdatePopup : SmallPopup
{
    private string _url = "";

    public ForceUpdatePopup() : base(new SnappedString())
    {
        Title = Localized.String("FORCE_UPDATE_TITLE", "This version is too old");
        Text = Localized.String("FORCE_UPDATE_TEXT", "Please get the new one. You'll keep your progress.");
        Controls = [new PushButton(Localized.String("UPDATE_GET", "Get it")) { Clicked = OnUpdateButtonPressed }];
    }

    public void ShowWithUpdateUrl(string url)
    {
        _url = url;
        VadFirebase.LogEvent("force_update_show");
        Show();
    }

    public override void OnCloseButtonPressed()
    {
    }

    private void OnUpdateButtonPressed()
    {
        if (_url.Length == 0) return;
        VadFirebase.LogEvent("force_update_download");
        Text = UpdatePage.Open(_url);
    }
}

/// <summary>The download page of the new version.</summary>
internal static class UpdatePage
{
    /// <summary>
    /// Opens the page. No system reports whether a browser has really opened, so this returns a text with the address, just in
    /// case.
    /// </summary>
    public static string Open(string url)
    {
        Device.System.OpenAddress(url);
        return $"{Localized.String("UPDATE_ADDRESS", "If no page opens, type this address into your browser:")}\n<b>{RichText.Escape(url)}</b>";
    }
}
