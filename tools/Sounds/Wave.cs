/*
 * Writes a 44-byte RIFF header for 16-bit mono, then the samples.
 */
using System.Text;

namespace Quenta.Sounds;

/// <summary>Writes sound without compression, in one channel.</summary>
public static class Wave
{
    public static void Write(string path, float[] samples)
    {
        using var file = new BinaryWriter(File.Create(path));
        file.Write(Encoding.ASCII.GetBytes("RIFF"));
        // Counts the bytes after this field: 36 of header plus two per sample, so 88236 for one
        // second.
        file.Write(36 + samples.Length * 2);
        file.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        file.Write(16);
        file.Write((short)1);
        file.Write((short)1);
        file.Write(Player.Rate);
        file.Write(Player.Rate * 2);
        file.Write((short)2);
        file.Write((short)16);
        file.Write(Encoding.ASCII.GetBytes("data"));
        file.Write(samples.Length * 2);
        // Mixdown's sums can exceed 1, and without the clamp they wouldn't fit a short.
        foreach (var sample in samples) file.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
    }
}
