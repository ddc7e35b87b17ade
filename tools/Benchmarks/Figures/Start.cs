using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Quenta.Benchmarks.Figures;

public static partial class Start
{
    /// <summary>From the start of the process to the first frame in the window. Needs a screen, real or virtual.</summary>
    public static void FirstFrame()
    {
        var folder = Directory.CreateTempSubdirectory();
        var script = Path.Combine(folder.FullName, "script");
        File.WriteAllText(script, "");
        var milliseconds = new double[Measure.Times(9)];
        for (var i = 0; i < milliseconds.Length; i++) milliseconds[i] = Run(script, folder.FullName);
        Measure.Tell("first frame after the start of the process", milliseconds);
        folder.Delete(recursive: true);
    }

    /// <summary>From the start of the process until the opening screen gives way to the menu, with the whole catalogue loaded.</summary>
    public static void Menu()
    {
        var folder = Directory.CreateTempSubdirectory();
        var script = Path.Combine(folder.FullName, "script");
        // The very first start leads to a lesson, so it isn't measured.
        File.WriteAllText(script, "see Start\nclick Start\nclick Never played\nclick Go\nsee Next\nkey Escape\nsee Paused\nclick Exit\nsee Songs");
        Run(script, folder.FullName);
        File.WriteAllText(script, "see Songs");
        var milliseconds = new double[Measure.Times(9)];
        for (var i = 0; i < milliseconds.Length; i++)
        {
            using var process = Open(script, folder.FullName);
            string? line;
            do line = process.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The program didn't open its menu");
            while (line != "passed: see Songs");
            milliseconds[i] = (DateTime.Now - process.StartTime).TotalMilliseconds;
            process.WaitForExit();
        }
        Measure.Tell("menu after the start of the process", milliseconds);
        folder.Delete(recursive: true);
    }

    private static Process Open(string script, string data) =>
        Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Quenta.dll"), "--script", script])
        {
            RedirectStandardOutput = true, Environment = { ["QUENTA_DATA"] = data },
        })!;

    private static double Run(string script, string data)
    {
        using var process = Open(script, data);
        var said = FirstFrameTime().Match(process.StandardOutput.ReadToEnd());
        return said.Success
            ? double.Parse(said.Groups[1].Value, CultureInfo.InvariantCulture)
            : throw new InvalidOperationException("The program didn't open its window");
    }

    [GeneratedRegex(@"first frame after (\d+) ms")]
    private static partial Regex FirstFrameTime();
}
