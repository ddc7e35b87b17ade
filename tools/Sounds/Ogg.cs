/*
 * Pipes raw 16-bit samples into an oggenc process, which must be installed, and throws if it
 * reports failure.
 */
using System.Diagnostics;

namespace Quenta.Sounds;

/// <summary>Writes Ogg Vorbis files with the reference encoder, `oggenc` of vorbis-tools.</summary>
public static class Ogg
{
    public static void Write(string path, params float[][] channels)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var encoder = Process.Start(new ProcessStartInfo("oggenc",
            ["--quiet", "--raw", $"--raw-chan={channels.Length}", $"--raw-rate={Player.Rate}", "--quality=3", "--serial=1", "--output=" + path, "-"])
        {
            RedirectStandardInput = true,
        })!;
        // Channels are interleaved sample by sample. Values must lie between -1 and 1, and closing
        // the writer tells oggenc that the input has ended, so it must precede the wait.
        using (var input = new BinaryWriter(encoder.StandardInput.BaseStream))
            for (var i = 0; i < channels[0].Length; i++)
                foreach (var channel in channels) input.Write((short)(channel[i] * short.MaxValue));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0) throw new IOException($"oggenc could not write {path}.");
    }
}
