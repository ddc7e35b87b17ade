using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>
/// A picture on the clipboard, in the formats that other programs ask for. They ask only when the user pastes, so all formats are
/// kept until then.
/// </summary>
internal sealed unsafe class ClipboardPicture
{
    private readonly Dictionary<string, byte[]> _forms;

    private ClipboardPicture(SKImage picture, string words)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        var text = Lasting(Encoding.UTF8.GetBytes(words));
        _forms = new Dictionary<string, byte[]>
        {
            // SDL gives Windows only the first picture, and many programs there paste no other format.
            ["image/bmp"] = Lasting(ToBitmapFile(picture)),
            ["image/png"] = Lasting(png.ToArray()),
            ["text/plain;charset=utf-8"] = text,
            ["text/plain"] = text,
            // Old names for text, from before MIME types.
            ["UTF8_STRING"] = text,
            ["STRING"] = text,
        };
    }

    public static void Copy(SKImage picture, string words)
    {
        var copied = new ClipboardPicture(picture, words);
        if (!SDL_SetClipboardData(&Give, &Forget, GCHandle.ToIntPtr(GCHandle.Alloc(copied)), [.. copied._forms.Keys]))
            ErrorLog.Write("The picture can't be copied: " + SDL_GetError());
    }

    /// <summary>A bitmap file with 32 bits per pixel, from the last row to the first.</summary>
    private static byte[] ToBitmapFile(SKImage picture)
    {
        const int head = 54;
        var rowBytes = picture.Width * 4;
        var file = new byte[head + rowBytes * picture.Height];
        file[0] = (byte)'B';
        file[1] = (byte)'M';
        (int At, int Value)[] fields = [(2, file.Length), (10, head), (14, 40), (18, picture.Width), (22, picture.Height), (26, 1 | 32 << 16), (34, rowBytes * picture.Height)];
        foreach (var (at, value) in fields) BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(at), value);
        using var pixels = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        // Many programs ignore the transparency of a bitmap, and would paste black corners.
        canvas.Clear(SKColors.White);
        canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default);
        for (var row = 0; row < picture.Height; row++)
            pixels.GetPixelSpan().Slice(row * pixels.RowBytes, rowBytes).CopyTo(file.AsSpan(head + (picture.Height - 1 - row) * rowBytes));
        return file;
    }

    /// <summary>A pinned copy: the system reads it in place.</summary>
    private static byte[] Lasting(byte[] bytes)
    {
        var lasting = GC.AllocateUninitializedArray<byte>(bytes.Length, pinned: true);
        bytes.CopyTo(lasting, 0);
        return lasting;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Give(nint self, byte* form, nuint* size)
    {
        var copied = (ClipboardPicture)GCHandle.FromIntPtr(self).Target!;
        var bytes = copied._forms.GetValueOrDefault(Marshal.PtrToStringUTF8((nint)form) ?? "") ?? [];
        *size = (nuint)bytes.Length;
        return bytes.Length == 0 ? 0 : Marshal.UnsafeAddrOfPinnedArrayElement(bytes, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Forget(nint self) => GCHandle.FromIntPtr(self).Free();
}
