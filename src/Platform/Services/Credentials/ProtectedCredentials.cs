namespace Quenta.Platform;

/// <summary>The system's protected storage. If it fails, a secret is kept until the program ends.</summary>
public abstract class ProtectedCredentials : ICredentials
{
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(2);

    private readonly Lock _gate = new();
    private readonly Dictionary<string, string?> _known = [];
    private Task _storing = Task.CompletedTask;

    protected ProtectedCredentials() => AppDomain.CurrentDomain.ProcessExit += (_, _) => _storing.Wait(LongestEnd);

    /// <summary>Setting returns at once. The first read may take long, because the system may ask the player for permission.</summary>
    public string? this[string name]
    {
        get
        {
            lock (_gate)
                if (_known.TryGetValue(name, out var known)) return known;
            var secret = TryLoad(name);
            ErrorLog.Hide(secret);
            // A value that was set in the meantime wins.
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

    public bool AreKept { get; private set; } = true;

    /// <summary>The storage of this system. Secrets go nowhere else.</summary>
    public static ICredentials Open(string program, string folder)
    {
        if (OperatingSystem.IsWindows()) return new WindowsCredentials(folder);
        if (OperatingSystem.IsMacOS()) return new MacCredentials(program);
        return new LinuxCredentials(program);
    }

    protected abstract string? Load(string name);

    /// <summary>Null removes the secret.</summary>
    protected abstract void Store(string name, string? secret);

    // Many desktops have no such storage. That is no error as long as there is nothing to store.
    private string? TryLoad(string name)
    {
        try
        {
            return Load(name);
        }
        catch (Exception)
        {
            // Every other system has such a storage, so there only this secret is unreadable.
            AreKept = !OperatingSystem.IsLinux();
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
            // The message describes the storage's error, never the secret.
            if (secret is not null) ErrorLog.Write($"The system doesn't keep the credential {name}, so it lasts until the program ends: {error.Message}");
        }
    }
}
