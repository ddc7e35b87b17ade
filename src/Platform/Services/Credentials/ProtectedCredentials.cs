namespace Quenta.Platform;

/// <summary>The protected storage of the system; where it fails, a secret lives until the program ends.</summary>
public abstract class ProtectedCredentials : ICredentials
{
    private readonly Lock _gate = new();
    private readonly Dictionary<string, string?> _known = [];

    public string? this[string name]
    {
        get
        {
            lock (_gate)
            {
                if (!_known.TryGetValue(name, out var secret)) _known[name] = secret = TryLoad(name);
                ErrorLog.Hide(secret);
                return secret;
            }
        }
        set
        {
            lock (_gate)
            {
                if (_known.TryGetValue(name, out var before) && before == value) return;
                _known[name] = value;
                ErrorLog.Hide(value);
                TryStore(name, value);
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
