using System.Collections;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Foundation;

/// <summary>Loads pictures from the assets and the web, and keeps them in memory by address.</summary>
public sealed class ImageDownloader
{
    private const int MillisecondsBetween = 30_000;

    private readonly Dictionary<string, SKImage> _imagesMap = [];
    private long _collectedAt = -MillisecondsBetween;

    private ImageDownloader()
    {
    }

    public static ImageDownloader Instance { get; } = new();

    /// <summary>Reports once, with a picture or with none; never for an empty address.</summary>
    public IEnumerator DownloadImage(string url, Action<bool, SKImage?> completion, bool cacheImage)
    {
        if (url.Length == 0) yield break;
        if (!cacheImage || !_imagesMap.TryGetValue(url, out var picture))
        {
            var load = Pictures.Load(url);
            yield return load;
            picture = load.Result;
            if (cacheImage && picture is not null) _imagesMap[url] = picture;
        }
        completion(picture is not null, picture);
    }

    /// <summary>Loads a picture of a kind and keeps it.</summary>
    public IEnumerator DownloadImage(string url, LocalImageType imageType, Action<bool, SKImage?> completion) =>
        DownloadImage(LocalFilePathForUrl(url, imageType), completion, cacheImage: true);

    /// <summary>Where a picture of a kind lies; empty for an empty address.</summary>
    public static string LocalFilePathForUrl(string url, LocalImageType imageType) =>
        url.Length > 0 && imageType == LocalImageType.SongArt ? $"{PathsInfo.SongArtPath()}/{url}" : url;

    /// <summary>Lets go of all pictures. Those that a view still shows stay alive with it. It takes a moment, under the cover between two scenes.</summary>
    public void ClearImageCache()
    {
        _imagesMap.Clear();
        // Memory goes back to the system now, and nothing has to be collected in the middle of a song. Who has just begun one has
        // left little behind.
        if (Environment.TickCount64 < _collectedAt + MillisecondsBetween) return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        _collectedAt = Environment.TickCount64;
    }
}
