using System.Globalization;
using Quenta.Foundation;
using Quenta.Gallery;
using Quenta.Platform;

// gallery                         lists the pages
// gallery NAME [SCRIPT]           opens a page in a window; a part of its name is enough. For scripts see WindowScript
// gallery --pictures DIR [WORD]   paints every page whose name contains the word to a PNG file
// gallery --fit [WORD]            lists texts that lack room where the English ones fit; use it with --language or --texts
// gallery --times [WORD]          measures a frame of each page (use -c Release)
// gallery --icon FILE             writes the program's icon for Windows, src/Quenta/Quenta.ico
// --size WxH sets the window size, --language CODE the language; --texts FILE uses a translation in any place, such as fr.json.

// Makes pictures from different machines comparable.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

var size = (Width: 1280, Height: 720);
var words = args.ToList();
if (words.IndexOf("--size") is var at and >= 0)
{
    var parts = words[at + 1].Split('x');
    size = (int.Parse(parts[0]), int.Parse(parts[1]));
    words.RemoveRange(at, 2);
}

if (words.IndexOf("--texts") is var file and >= 0)
{
    Device.Assets = new OtherTexts(Device.Assets, words[file + 1]);
    (words[file], words[file + 1]) = ("--language", Path.GetFileNameWithoutExtension(words[file + 1]));
}

if (words.IndexOf("--language") is var place and >= 0)
{
    LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(words[place + 1]));
    words.RemoveRange(place, 2);
}

switch (words)
{
    case []:
        foreach (var page in Page.All) Console.WriteLine(page.Name);
        return 0;
    case ["--pictures", var folder, .. var rest]:
        Directory.CreateDirectory(folder);
        foreach (var page in Page.Choose(rest)) page.Paint(Path.Combine(folder, page.Name + ".png"), size.Width, size.Height);
        return ErrorLog.Count == 0 ? 0 : 1;
    case ["--fit", .. var rest]:
        return Fit.Compare(rest, size) == 0 ? 0 : 1;
    case ["--faults", .. var rest]:
        Fit.Print(rest, size);
        return 0;
    case ["--times", .. var rest]:
        Console.WriteLine($"{"milliseconds, and bytes of garbage, a frame",-44}{"steps",8}{"painting",10}{"bytes",10}");
        foreach (var page in Page.Choose(rest)) page.Time(size.Width, size.Height);
        return 0;
    case ["--icon", var path]:
        ProgramIcon.Write(path);
        return 0;
    case [var name, .. var rest] when !name.StartsWith('-') && Page.Find(name) is { } page:
        page.Open(rest.FirstOrDefault());
        return 0;
    default:
        Console.Error.WriteLine("Usage: gallery [NAME [SCRIPT]] [--pictures DIR [WORD]] [--fit [WORD]] [--times [WORD]] [--icon FILE] [--size WxH] [--language CODE] [--texts FILE]");
        return 1;
}
