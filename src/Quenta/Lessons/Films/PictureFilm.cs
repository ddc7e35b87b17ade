using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A film from the assets: an animated WebP in 16:9, with its sound in a second file.</summary>
internal sealed class PictureFilm : IFilm
{
    private readonly SKCodec _codec;
    private readonly SKBitmap _frame;
    private readonly Picture _picture = new() { Anchor = Anchor.Fill };

    /// <summary>The end of each frame in milliseconds.</summary>
    private readonly int[] _ends;
    private int _shown = -1;

    private PictureFilm(SKCodec codec, AudioClip? sound)
    {
        _codec = codec;
        _frame = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var end = 0;
        _ends = [.. codec.FrameInfo.Select(frame => end += frame.Duration)];
        Sound = sound;
    }

    public float Length => _ends[^1] / 1000f;

    public View Picture => _picture;

    public AudioClip? Sound { get; }

    /// <summary>Opens "x.webp" and "x_audio.ogg" for a film called "x.mp4". Null if there is none, or it can't be read.</summary>
    public static PictureFilm? Open(string path)
    {
        var (film, sound) = (path.Replace(".mp4", ".webp"), path.Replace(".mp4", "_audio.ogg"));
        if (!Device.Assets.Exists(film)) return null;
        var codec = SKCodec.Create(new MemoryStream(Device.Assets.ReadBytes(film)));
        if (codec is { FrameCount: > 0 }) return new PictureFilm(codec, Device.Assets.Exists(sound) ? Sounds.Read(sound) : null);
        ErrorLog.Write($"The film {film} can't be read");
        codec?.Dispose();
        return null;
    }

    public void Show(double second)
    {
        var wanted = Math.Max(0, Array.FindIndex(_ends, end => end > second * 1000));
        if (second >= Length) wanted = _ends.Length - 1;
        if (wanted == _shown) return;
        // Frames contain only changes. The codec decodes the earlier ones that it needs, unless the previous frame is already there.
        var before = wanted == _shown + 1 && _shown >= 0 ? _shown : -1;
        if (_codec.GetPixels(_frame.Info, _frame.GetPixels(), new SKCodecOptions(wanted, before)) != SKCodecResult.Success) return;
        _shown = wanted;
        var last = _picture.Image;
        _picture.Image = SKImage.FromPixelCopy(_frame.Info, _frame.GetPixels());
        last?.Dispose();
    }

    public void Dispose()
    {
        _codec.Dispose();
        _frame.Dispose();
        _picture.Image?.Dispose();
    }
}
