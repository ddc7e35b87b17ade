using System.Diagnostics;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>The machine's own fonts, for letters that none of the program's has, as a name in Hindi.</summary>
internal static class SystemFonts
{
    public static SKTypeface? Find(int letter, int weight)
    {
        var face = OperatingSystem.IsLinux()
            ? Ask($":charset={letter:x}:weight={(weight >= 600 ? 200 : 80)}")
            : SKFontManager.Default.MatchCharacter(null, weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright, null, letter);
        if (face is null) return null;
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter) ? face : null;
    }

    // The drawing library that asks the font service itself doesn't start on a machine without one.
    private static SKTypeface? Ask(string pattern)
    {
        try
        {
            using var answer = Process.Start(new ProcessStartInfo("fc-match", ["-f", "%{file}\n%{index}", pattern])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            return answer.StandardOutput.ReadToEnd().Split('\n') is [var file, var index] && int.TryParse(index, out var number)
                ? SKTypeface.FromFile(file, number)
                : null;
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or IOException)
        {
            return null;
        }
    }
}
