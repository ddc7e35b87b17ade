using System.Diagnostics;

namespace Quenta.Sounds;

/// <summary>Writes Ogg Vorbis files with the reference encoder, `oggenc` of vorbis-tools.</summary>
public static class Ogg
{
    public static void Write(string path, float[] samples)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var encoder = Process.Start(new ProcessStartInfo("oggenc",
            ["--quiet", "--raw", "--raw-chan=1", $"--raw-rate={Player.Rate}", "--quality=5", "--serial=1", "--output=" + path, "-"])
        {
            RedirectStandardInput = true,
        })!;
        using (var input = new BinaryWriter(encoder.StandardInput.BaseStream))
            foreach (var sample in samples) input.Write((short)(sample * short.MaxValue));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0) throw new IOException($"oggenc could not write {path}.");
    }
}
