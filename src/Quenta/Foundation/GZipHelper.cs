using System.IO.Compression;
using System.Text;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Compresses texts to store them in the settings: UTF-8, gzip, Base64. On errors the result is "".</summary>
public static class GZipHelper
{
    public static string CompressString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        try
        {
            var packed = new MemoryStream();
            // Closing the stream writes its last bytes, which are needed to unpack it.
            using (var gzip = new GZipStream(packed, CompressionLevel.Optimal)) gzip.Write(Encoding.UTF8.GetBytes(text));
            return Convert.ToBase64String(packed.ToArray());
        }
        catch (Exception error)
        {
            ErrorLog.Write("GZip Compress failed: " + error.Message);
            return "";
        }
    }

    public static string DecompressString(string? compressedText)
    {
        if (string.IsNullOrEmpty(compressedText)) return "";
        try
        {
            var packed = Convert.FromBase64String(compressedText);
            using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
            var text = new MemoryStream();
            gzip.CopyTo(text);
            // Compressed data ends with the length of the text. Check it, because the stream doesn't notice a missing end.
            if (BitConverter.ToUInt32(packed, packed.Length - 4) != (uint)text.Length) throw new InvalidDataException("The end is missing.");
            return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
        }
        catch (Exception error)
        {
            ErrorLog.Write("GZip Decompress failed: " + error.Message);
            return "";
        }
    }
}
