using System.Diagnostics;
using System.Reflection;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tests;
using SkiaSharp;

namespace Quenta.Gallery;

/// <summary>A view to try out. Every public static method in <c>Pages/</c> that returns a view is a page.</summary>
internal sealed record Page(string Name, Func<View> Make)
{
    public static IEnumerable<Page> All { get; } =
        from type in typeof(Page).Assembly.GetTypes()
        where type.Namespace == "Quenta.Gallery.Pages" && type.IsPublic
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
        where typeof(View).IsAssignableFrom(method.ReturnType) && method.GetParameters().Length == 0
        orderby type.Name, method.Name
        select new Page($"{type.Name}.{method.Name}", () => Begin(method));

    /// <summary>The page with this name, or else the first one whose name contains the word.</summary>
    public static Page? Find(string word) =>
        All.FirstOrDefault(page => page.Name.Equals(word, StringComparison.OrdinalIgnoreCase))
        ?? All.FirstOrDefault(page => page.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>The pages whose name contains the first word; all if there is no word.</summary>
    public static IEnumerable<Page> Choose(IReadOnlyList<string> words) =>
        All.Where(page => words.Count == 0 || page.Name.Contains(words[0], StringComparison.OrdinalIgnoreCase));

    // Every page starts from a fresh state, so that its picture is always the same; only the language stays.
    private static View Begin(MethodInfo method)
    {
        var language = LocalizationManager.Instance.preferredLocalization;
        RunningState.Forget();
        Device.Settings = new MemorySettings();
        Device.RunRecord = new MemorySettings();
        Device.Players = new MemorySettings();
        Device.Random = new Random(1);
        LocalizationManager.Instance.SetPreferredLocalization(language);
        return (View)method.Invoke(null, null)!;
    }

    public void Open(string? script)
    {
        // Uses real sound, microphone and clipboard, but none of the player's data.
        Device.Audio = Speakers.Open() ?? Device.Audio;
        Device.Microphone = new Recorder();
        Device.System = new DesktopSystem();
        using var window = new Window(Name);
        window.Stage.Scenes.Add(Make());
        if (script is not null) window.Follow(script);
        window.Run();
    }

    /// <summary>Paints the page as it looks after its opening animations.</summary>
    public void Paint(string file, int width, int height)
    {
        using var headless = new Headless(width, height);
        headless.Stage.Scenes.Add(Make());
        headless.Run(3);
        // Paint it twice: the second time uses kept pictures, as a window nearly always does.
        headless.Render().Dispose();
        headless.Save(file);
        Console.WriteLine(file);
    }

    /// <summary>Prints how long a frame takes once everything has been painted before.</summary>
    public void Time(int width, int height)
    {
        const int frames = 100;
        using var headless = new Headless(width, height);
        headless.Stage.Scenes.Add(Make());
        headless.Run(3);
        using var picture = new SKBitmap(width, height);
        using var canvas = new SKCanvas(picture);
        double[] steps = new double[frames], painting = new double[frames];
        long bytes = 0;
        for (var i = -frames; i < frames; i++)
        {
            if (i == 0) bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            headless.Step();
            var middle = Stopwatch.GetTimestamp();
            headless.Stage.Render(canvas);
            if (i < 0) continue;
            steps[i] = Stopwatch.GetElapsedTime(start, middle).TotalMilliseconds;
            painting[i] = Stopwatch.GetElapsedTime(middle).TotalMilliseconds;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(steps);
        Array.Sort(painting);
        Console.WriteLine($"{Name,-44}{steps[frames / 2],8:0.00}{painting[frames / 2],10:0.00}{bytes / frames,10:N0}");
    }
}
