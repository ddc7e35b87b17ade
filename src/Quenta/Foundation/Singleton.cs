using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// A service with a single instance. It is created on first use and stays when scenes change. It can run frame tasks, and gets
/// steps, focus and pause events. Never add one to a scene, because it would be destroyed with it.
/// </summary>
public abstract class Singleton<T> : View where T : Singleton<T>, new()
{
    private static readonly Lock Gate = new();
    private static Stage? _stage;
    private static T? _instance;

    /// <summary>Null only while the program is closing.</summary>
    public static T Instance
    {
        get
        {
            lock (Gate)
            {
                // The program has one stage, and so does each test.
                if (_instance is null || _stage != Stage.Current)
                {
                    _stage = Stage.Current;
                    _instance = Find() ?? Create();
                }
                return _instance.Alive()!;
            }
        }
    }

    private static T? Find()
    {
        var found = _stage.Alive()?.Find<T>();
        if (found is not null) VadLogger.Log($"[Singleton] Using instance already created: {found.Name}");
        return found;
    }

    private static T Create()
    {
        var made = new T { Name = $"{typeof(T).Name} (Singleton)" };
        _stage.Alive()?.Lasting.Add(made);
        VadLogger.Log($"[Singleton] An instance of {typeof(T).Name} was created to survive scene loads: {made.Name}");
        return made;
    }
}

/// <summary>Runs frame tasks that must continue after the view that started them is gone.</summary>
public sealed class CoroutineSingleton : Singleton<CoroutineSingleton>;
