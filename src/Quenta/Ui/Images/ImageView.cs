using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>How a picture of another shape fills its view.</summary>
public enum PictureFit
{
    /// <summary>Covers the view; what stands over is cut off.</summary>
    Cover,

    /// <summary>Shows all of the picture.</summary>
    Contain,
}

/// <summary>
/// Shows a picture that is loaded by its address. The view's children are its placeholder: they are seen until the
/// picture is there. Of several requests only the last one counts.
/// </summary>
public class ImageView : View
{
    private SKImage? _picture;
    private string _currentUrl = "";

    public ImageView()
    {
        Clip = true;
        Overflow = 0;
    }

    public PictureFit Fit { get; init; }

    /// <summary>An attempt to load the current picture has ended.</summary>
    public bool hasDownloadedCurrentImage { get; private set; }

    public void ShowPlaceholder() => _picture = null;

    public void SetTexture(SKImage? texture) => _picture = texture;

    /// <summary>Loads a picture from an address of the web or the assets.</summary>
    public void DownloadImage(string url, bool cacheImage = true)
    {
        Ask(url);
        CoroutineSingleton.Instance.StartTask(ImageDownloader.Instance.DownloadImage(url, (success, picture) =>
        {
            if (success && IsWanted(url)) Take(picture);
        }, cacheImage));
    }

    /// <summary>Loads a picture of a kind, and another one when there is no such picture.</summary>
    public void DownloadImage(string url, LocalImageType imageType, string fallbackUrl = "")
    {
        Ask(url);
        CoroutineSingleton.Instance.StartTask(Load(url, imageType, fallbackUrl));
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (_picture is null) return;
        float across = Size.Width / _picture.Width, down = Size.Height / _picture.Height;
        var scale = Fit == PictureFit.Cover ? Math.Max(across, down) : Math.Min(across, down);
        float width = _picture.Width * scale, height = _picture.Height * scale;
        canvas.DrawImage(_picture, SKRect.Create((Size.Width - width) / 2, (Size.Height - height) / 2, width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    private IEnumerator Load(string url, LocalImageType imageType, string fallbackUrl)
    {
        var isThere = false;
        yield return ImageDownloader.Instance.DownloadImage(url, imageType, (success, picture) =>
        {
            if (!IsWanted(url)) return;
            isThere = success;
            if (success) Take(picture);
            hasDownloadedCurrentImage = true;
        });
        if (isThere || fallbackUrl.Length == 0 || !IsWanted(url)) yield break;
        _currentUrl = fallbackUrl;
        yield return Load(fallbackUrl, imageType, "");
    }

    private void Ask(string url)
    {
        _currentUrl = url;
        hasDownloadedCurrentImage = false;
        ShowPlaceholder();
    }

    private bool IsWanted(string url) => !IsDestroyed && _currentUrl == url;

    private void Take(SKImage? picture)
    {
        SetTexture(picture);
        hasDownloadedCurrentImage = true;
    }
}
