using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Reads pictures without holding up the frames.</summary>
public static class Pictures
{
    /// <summary>The picture at a path of the assets or an address of the web, ready to paint; null when there is none.</summary>
    public static async Task<SKImage?> Load(string address)
    {
        if (!WebAddress.IsSafe(address)) return await Task.Run(() => ReadAsset(address)).ConfigureAwait(false);
        var answer = await Device.Web.Send(new WebRequest(address)).ConfigureAwait(false);
        return answer.Succeeded ? await Task.Run(() => Decode(answer.Body)).ConfigureAwait(false) : null;
    }

    /// <summary>Null when the bytes are no picture.</summary>
    public static SKImage? Decode(byte[] bytes)
    {
        // Without a bitmap in between, the decoding would wait until the picture is first painted.
        using var bitmap = SKBitmap.Decode(bytes);
        if (bitmap is null) return null;
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    private static SKImage? ReadAsset(string path)
    {
        try
        {
            return Device.Assets.Exists(path) ? Decode(Device.Assets.ReadBytes(path)) : null;
        }
        catch (IOException error)
        {
            ErrorLog.Write($"The picture {path} can't be read", error);
            return null;
        }
    }
}
