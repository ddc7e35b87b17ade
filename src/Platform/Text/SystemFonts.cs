using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics;
using HarfBuzzSharp;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// The machine's own fonts, for letters that none of the program's fonts has, such as a name in Hindi. Finding one takes a while,
/// so it happens once per script, on another thread; then the texts are painted again.
/// </summary>
internal static class SystemFonts
{
    private static readonly ConcurrentDictionary<(string, int), FontFace> Found = new();

    /// <summary>True once the search is over.</summary>
    private static readonly ConcurrentDictionary<(Script, int, int), bool> Asked = new();

    /// <summary>A face that has this letter; null while the search runs, and if there is none.</summary>
    public static FontFace? FindFor(int letter, int weight)
    {
        foreach (var ((_, wanted), face) in Found)
            if (wanted == weight && face.Has(letter)) return face;
        var script = UnicodeFunctions.Default.GetScript(letter);
        // Letters without a script, and letters that the script's font lacks, are searched one by one.
        var belongs = script != Script.Common && script != Script.Inherited && script != Script.Unknown;
        var question = belongs ? (script, 0, weight) : (script, letter, weight);
        if (Asked.TryGetValue(question, out var isAnswered) && isAnswered) question = (script, letter, weight);
        if (Asked.TryAdd(question, false)) Stage.Current?.Post(() => FrameTasks.Start(Ask(question, letter)));
        return null;
    }

    private static IEnumerator Ask((Script, int, int Weight) question, int letter)
    {
        var search = Task.Run(() => Find(letter, question.Weight));
        yield return search;
        Asked[question] = true;
        if (search.Result is not { } face) yield break;
        // Text in one face is painted in one step.
        Found.TryAdd((face.FamilyName, question.Weight), new FontFace(face.FamilyName, face.FontWeight, () => face));
        Stage.Current.RenewTexts();
    }

    private static SKTypeface? Find(int letter, int weight)
    {
        var face = OperatingSystem.IsLinux()
            ? Ask($":charset={letter:x}:weight={(weight >= 600 ? 200 : 80)}")
            : SKFontManager.Default.MatchCharacter(null, weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright, null, letter);
        if (face is null) return null;
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter) ? face : null;
    }

    // On a machine without fontconfig, the variant of the drawing library that uses it wouldn't even load. So this runs its command instead.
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
