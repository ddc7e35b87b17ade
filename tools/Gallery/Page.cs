using System.Reflection;
using Quenta.Platform;

namespace Quenta.Gallery;

/// <summary>A view to try by hand. Every public static method in <c>Pages/</c> that returns a view is one.</summary>
internal sealed record Page(string Name, Func<View> Make)
{
    public static IEnumerable<Page> All { get; } =
        from type in typeof(Page).Assembly.GetTypes()
        where type.Namespace == "Quenta.Gallery.Pages" && type.IsPublic
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
        where typeof(View).IsAssignableFrom(method.ReturnType) && method.GetParameters().Length == 0
        orderby type.Name, method.Name
        select new Page($"{type.Name}.{method.Name}", () => (View)method.Invoke(null, null)!);

    /// <summary>The page of that name, else the first that has the word in its name.</summary>
    public static Page? Find(string word) =>
        All.FirstOrDefault(page => page.Name.Equals(word, StringComparison.OrdinalIgnoreCase))
        ?? All.FirstOrDefault(page => page.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    public void Open()
    {
        using var window = new Window(Name);
        window.Stage.Scenes.Add(Make());
        window.Run();
    }

    /// <summary>Paints the page as it looks after its opening motions have come to rest.</summary>
    public void Paint(string file, int width, int height)
    {
        using var headless = new Headless(width, height);
        headless.Stage.Scenes.Add(Make());
        headless.Run(2);
        headless.Save(file);
        Console.WriteLine(file);
    }
}
