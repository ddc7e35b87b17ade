namespace Quenta.Platform;

/// <summary>Named secrets in the system's protected storage. Setting null removes one.</summary>
public interface ICredentials
{
    string? this[string name] { get; set; }

    /// <summary>False if the system has no such storage, or didn't open it: then secrets last only until the program ends.</summary>
    bool AreKept => true;
}

/// <summary>Keeps secrets only in memory: without protected storage, a secret must not reach the disk.</summary>
public sealed class MemoryCredentials : ICredentials
{
    private readonly Dictionary<string, string> _secrets = [];

    public string? this[string name]
    {
        get => _secrets.GetValueOrDefault(name);
        set
        {
            if (value is null) _secrets.Remove(name);
            else _secrets[name] = value;
        }
    }
}
