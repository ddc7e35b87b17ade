using System.Collections.Concurrent;

namespace Quenta.Platform;

/// <summary>
/// Small named values that are kept between runs. A change is in memory at once and on the disk soon after. All members can be
/// called from any thread: the player's progress is packed and written in the background.
/// </summary>
public interface ISettings
{
    /// <summary>False while changes can't be written to the disk.</summary>
    bool CanSave { get; }

    /// <summary>A copy of all stored values: strings, integers and others.</summary>
    IEnumerable<KeyValuePair<string, object>> Values { get; }

    bool Has(string key);

    string GetString(string key, string fallback = "");

    /// <summary>The previously saved value, in case the newest is damaged; empty when there is none.</summary>
    string GetOlderString(string key);

    int GetInt(string key, int fallback = 0);

    void SetString(string key, string value);

    void SetInt(string key, int value);

    /// <summary>Copies one of the <see cref="Values"/> of other settings.</summary>
    void Set(string key, object value);

    void Delete(string key);

    void DeleteAll();

    /// <summary>Writes pending changes to the disk now.</summary>
    void Save();
}

public class MemorySettings : ISettings
{
    private readonly ConcurrentDictionary<string, object> _values = [];

    public bool CanSave { get; protected internal set; } = true;

    public IEnumerable<KeyValuePair<string, object>> Values => _values.ToArray();

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetString(string key, string fallback = "") => Get(key, fallback);

    public virtual string GetOlderString(string key) => "";

    public int GetInt(string key, int fallback = 0) => Get(key, fallback);

    public void SetString(string key, string value) => Set(key, value);

    public void SetInt(string key, int value) => Set(key, value);

    public void Delete(string key)
    {
        if (_values.TryRemove(key, out _)) Changed();
    }

    public virtual void DeleteAll()
    {
        _values.Clear();
        Changed();
    }

    public virtual void Save()
    {
    }

    protected virtual void Changed()
    {
    }

    public void Set(string key, object value)
    {
        if (_values.TryGetValue(key, out var before) && before.Equals(value)) return;
        _values[key] = value;
        Changed();
    }

    private T Get<T>(string key, T fallback) => _values.GetValueOrDefault(key) is T value ? value : fallback;
}
