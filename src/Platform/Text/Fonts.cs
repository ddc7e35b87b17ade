using System.Collections.Concurrent;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// The fonts that ship with the program. <c>fonts/</c> has the families, named like Family_600Name.ttf; the first by name is the
/// default. <c>fonts/fallback/</c> has fonts for letters that a family lacks, named after their language, like ja_700.otf. For
/// letters missing there, too, the system's fonts are used.
/// </summary>
public static class Fonts
{
    private sealed record Shelf(IAssets Assets, string Language, FontFace[] Families, FontFace[] Fallbacks)
    {
        public ConcurrentDictionary<(string, int), FontFace> Found { get; } = new();

        public ConcurrentDictionary<(int, int), FontFace?> Substitutes { get; } = new();
    }

    private static Shelf? _shelf;

    /// <summary>Code of the preferred language, for letters that look different in several languages.</summary>
    public static string Language { get; set; } = "";

    /// <summary>The face in this family that is closest to a weight; in the default family if there is no such one.</summary>
    internal static FontFace Find(string family, int weight) =>
        Current().Found.GetOrAdd((family, weight), static key =>
        {
            var all = Current().Families;
            var name = Array.Exists(all, face => face.Family == key.Item1) ? key.Item1 : all[0].Family;
            return all.Where(face => face.Family == name).MinBy(face => Math.Abs(face.Weight - key.Item2))!;
        });

    /// <summary>A face that has this letter, preferably the wanted one.</summary>
    internal static FontFace FindFor(int letter, FontFace wanted)
    {
        if (wanted.Has(letter)) return wanted;
        return Current().Substitutes.GetOrAdd((letter, wanted.Weight), static key =>
        {
            var (letter, weight) = key;
            var best = Current().Fallbacks.Where(face => face.Has(letter)).ToArray();
            return best.Length == 0 ? null : best.Where(face => face.Family == best[0].Family).MinBy(face => Math.Abs(face.Weight - weight));
        }) ?? SystemFonts.FindFor(letter, wanted.Weight) ?? wanted;
    }

    private static Shelf Current()
    {
        if (_shelf is { } shelf && shelf.Assets == Device.Assets && shelf.Language == Language) return shelf;
        var families = List("fonts");
        if (families.Length == 0) families = [new FontFace("", 400, () => SKTypeface.Default)];
        return _shelf = new Shelf(Device.Assets, Language, families, [.. List("fonts/fallback").OrderBy(face => face.Family != Language)]);
    }

    private static FontFace[] List(string folder)
    {
        var assets = Device.Assets;
        return [.. from file in assets.List(folder)
                   let parts = file.Split('_')
                   where parts.Length == 2 && parts[1].Length > 3 && int.TryParse(parts[1].AsSpan(0, 3), out _)
                   select new FontFace(parts[0], int.Parse(parts[1].AsSpan(0, 3)), () => Load(assets, folder + "/" + file))];
    }

    private static SKTypeface Load(IAssets assets, string file)
    {
        using var data = SKData.CreateCopy(assets.ReadBytes(file));
        if (SKTypeface.FromData(data) is { } typeface) return typeface;
        ErrorLog.Write($"{file} is not a font");
        return SKTypeface.Default;
    }
}
