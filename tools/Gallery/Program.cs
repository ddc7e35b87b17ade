using Quenta.Gallery;

// gallery                         lists the pages
// gallery NAME                    opens a page in a window; a part of its name will do
// gallery --pictures DIR [WORD]   paints every page whose name holds the word, each to a PNG; --size WxH sets the window
var size = (Width: 1280, Height: 720);
var words = args.ToList();
if (words.IndexOf("--size") is var at and >= 0)
{
    var parts = words[at + 1].Split('x');
    size = (int.Parse(parts[0]), int.Parse(parts[1]));
    words.RemoveRange(at, 2);
}

switch (words)
{
    case []:
        foreach (var page in Page.All) Console.WriteLine(page.Name);
        return 0;
    case ["--pictures", var folder, .. var rest]:
        Directory.CreateDirectory(folder);
        var chosen = Page.All.Where(page => rest.Count == 0 || page.Name.Contains(rest[0], StringComparison.OrdinalIgnoreCase));
        foreach (var page in chosen) page.Paint(Path.Combine(folder, page.Name + ".png"), size.Width, size.Height);
        return Quenta.Platform.ErrorLog.Count == 0 ? 0 : 1;
    case [var name] when !name.StartsWith('-') && Page.Find(name) is { } page:
        page.Open();
        return 0;
    default:
        Console.Error.WriteLine("Usage: gallery [NAME] [--pictures DIR [WORD]] [--size WxH]");
        return 1;
}
