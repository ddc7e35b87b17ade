using System.IO.Compression;
using System.Text;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Texts packed to fit among the settings: UTF-8, gzip, Base64. What cannot be packed or unpacked gives "".</summary>
public static class GZipHelper
{
    public static string CompressString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        try
        {
            var packed = new MemoryStream();
            // Closing the stream writes its end, without which nothing can be unpacked again.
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
            // The packed bytes end with the length of the text; the stream itself takes a lost end for the end.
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
