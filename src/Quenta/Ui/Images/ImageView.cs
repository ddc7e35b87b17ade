using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// Shows a picture that is loaded by its address. The view's children are its placeholder: they are seen until the
/// picture is there. Of several requests only the last one counts.
/// </summary>
public class ImageView : Picture
{
    private string _currentUrl = "";

    public void ShowPlaceholder() => Image = null;

    public void SetTexture(SKImage? texture) => Image = texture;

    /// <summary>Loads a picture from an address of the web or the assets.</summary>
    public void DownloadImage(string url, bool cacheImage = true)
    {
        Ask(url);
        CoroutineSingleton.Instance.StartTask(ImageDownloader.Instance.DownloadImage(url, (success, picture) =>
        {
            if (success && IsWanted(url)) SetTexture(picture);
        }, cacheImage));
    }

    /// <summary>Loads a picture of a kind, and another one when there is no such picture.</summary>
    public void DownloadImage(string url, LocalImageType imageType, string fallbackUrl = "")
    {
        Ask(url);
        CoroutineSingleton.Instance.StartTask(Load(url, imageType, fallbackUrl));
    }

    protected override void Draw(SKCanvas canvas)
    {
    }

    protected override void DrawOver(SKCanvas canvas) => base.Draw(canvas);

    private IEnumerator Load(string url, LocalImageType imageType, string fallbackUrl)
    {
        var isThere = false;
        yield return ImageDownloader.Instance.DownloadImage(url, imageType, (success, picture) =>
        {
            if (!IsWanted(url)) return;
            isThere = success;
            if (success) SetTexture(picture);
        });
        if (isThere || fallbackUrl.Length == 0 || !IsWanted(url)) yield break;
        _currentUrl = fallbackUrl;
        yield return Load(fallbackUrl, imageType, "");
    }

    private void Ask(string url)
    {
        _currentUrl = url;
        ShowPlaceholder();
    }

    private bool IsWanted(string url) => !IsDestroyed && _currentUrl == url;
}
