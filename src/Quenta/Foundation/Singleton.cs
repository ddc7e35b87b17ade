using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// A service that is there once, is made when it is first asked for, and outlives all scenes: it may run frame tasks
/// and hear of steps, focus and pauses. Never put one into a scene, with which it would go for good.
/// </summary>
public abstract class Singleton<T> : View where T : Singleton<T>, new()
{
    private static readonly Lock Gate = new();
    private static Stage? _stage;
    private static T? _instance;

    /// <summary>Null only when the program is closing and the service is gone already.</summary>
    public static T Instance
    {
        get
        {
            lock (Gate)
            {
                // A stage is made once for a run of the program, and once for a test.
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

/// <summary>Runs frame tasks that must go on when the view that wants them goes.</summary>
public sealed class CoroutineSingleton : Singleton<CoroutineSingleton>;
