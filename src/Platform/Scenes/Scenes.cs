namespace Quenta.Platform;

/// <summary>A screen that is loaded and unloaded as a unit.</summary>
public class Scene : View
{
    public Scene()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }
}

/// <summary>Loads and unloads scenes by name. Loading a scene only constructs it and shows its views.</summary>
public static class Scenes
{
    private static readonly Dictionary<string, Func<Scene>> Makers = [];
    private static readonly List<SceneChange> Changes = [];

    /// <summary>The loaded scenes, from bottom to top.</summary>
    public static IEnumerable<Scene> Loaded => Stage.Current.Scenes.Children.OfType<Scene>();

    /// <summary>Sets how a scene is created. Register all scenes before loading the first.</summary>
    public static void Register(string name, Func<Scene> make) => Makers[name] = make;

    public static bool Knows(string name) => Makers.ContainsKey(name);

    public static Scene? Find(string name) => Loaded.FirstOrDefault(scene => scene.Name == name);

    /// <summary>Adds a scene on top of the others, at the end of this frame.</summary>
    public static SceneChange Add(string name) => Change(name, static change => change.Scene = Load(change.Name));

    /// <summary>Adds a scene below the others, so that it stays hidden until they are gone.</summary>
    public static SceneChange AddBelow(string name) => Change(name, static change => change.Scene = Load(change.Name, isBelow: true));

    /// <summary>Destroys all scenes and loads this one, at the end of this frame.</summary>
    public static SceneChange Replace(string name) => Change(name, static change =>
    {
        foreach (var scene in Loaded.ToArray()) scene.Destroy();
        change.Scene = Load(change.Name);
    });

    /// <summary>Destroys a scene at the end of this frame, if it is loaded.</summary>
    public static SceneChange Remove(string name) => Change(name, static change => Find(change.Name)?.Destroy());

    internal static void Settle()
    {
        // A scene that starts may request another change, which happens in the next frame.
        var due = Changes.Count;
        for (var i = 0; i < due; i++) Changes[i].Carry();
        Changes.RemoveRange(0, due);
    }

    internal static void Reset() => Changes.Clear();

    private static SceneChange Change(string name, Action<SceneChange> action)
    {
        var change = new SceneChange(name, action);
        Changes.Add(change);
        return change;
    }

    private static Scene? Load(string name, bool isBelow = false)
    {
        if (!Makers.TryGetValue(name, out var make))
        {
            ErrorLog.Write($"There is no scene named \"{name}\"");
            return null;
        }
        var scene = make();
        scene.Name = name;
        return isBelow ? Stage.Current.Scenes.Insert(0, scene) : Stage.Current.Scenes.Add(scene);
    }
}

/// <summary>A pending change of scenes; a frame task can yield it to wait until it is done.</summary>
public sealed class SceneChange : IWaitable
{
    private readonly Action<SceneChange> _action;

    internal SceneChange(string name, Action<SceneChange> action)
    {
        Name = name;
        _action = action;
    }

    public string Name { get; }

    public Scene? Scene { get; internal set; }

    public bool IsDone { get; private set; }

    internal void Carry()
    {
        Stage.Guard(() => _action(this));
        IsDone = true;
    }
}
