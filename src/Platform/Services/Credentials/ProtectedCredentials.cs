namespace Quenta.Platform;

/// <summary>The protected storage of the system; where it fails, a secret lives until the program ends.</summary>
public abstract class ProtectedCredentials : ICredentials
{
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(2);

    private readonly Lock _gate = new();
    private readonly Dictionary<string, string?> _known = [];
    private Task _storing = Task.CompletedTask;

    protected ProtectedCredentials() => AppDomain.CurrentDomain.ProcessExit += (_, _) => _storing.Wait(LongestEnd);

    /// <summary>Storing takes no time. Reading may, the first time: the system may ask the player before it gives anything out.</summary>
    public string? this[string name]
    {
        get
        {
            lock (_gate)
                if (_known.TryGetValue(name, out var known)) return known;
            var secret = TryLoad(name);
            ErrorLog.Hide(secret);
            // What was set meanwhile holds.
            lock (_gate) return _known.TryAdd(name, secret) ? secret : _known[name];
        }
        set
        {
            lock (_gate)
            {
                if (_known.TryGetValue(name, out var before) && before == value) return;
                _known[name] = value;
                ErrorLog.Hide(value);
                _storing = _storing.ContinueWith(_ => TryStore(name, value), TaskScheduler.Default);
            }
        }
    }

    /// <summary>The storage of this system. Nothing but it ever sees the secrets.</summary>
    public static ICredentials Open(string program, string folder)
    {
        if (OperatingSystem.IsWindows()) return new WindowsCredentials(folder);
        if (OperatingSystem.IsMacOS()) return new MacCredentials(program);
        return new LinuxCredentials(program);
    }

    protected abstract string? Load(string name);

    /// <summary>Null removes the secret.</summary>
    protected abstract void Store(string name, string? secret);

    // Many a desktop has no such storage, which is no error while there is nothing to keep.
    private string? TryLoad(string name)
    {
        try
        {
            return Load(name);
        }
        catch (Exception)
        {
            return null;
        }
    }

    private void TryStore(string name, string? secret)
    {
        try
        {
            Store(name, secret);
        }
        catch (Exception error)
        {
            // The message names the storage's trouble, never the secret.
            if (secret is not null) ErrorLog.Write($"The system doesn't keep the credential {name}, so it lasts until the program ends: {error.Message}");
        }
    }
}
