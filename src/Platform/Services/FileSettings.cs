using System.Text.Encodings.Web;
using System.Text.Json;

namespace Quenta.Platform;

/// <summary>
/// Settings in one file. Saving writes a new file and then replaces the old one, so that neither a crash nor a full disk leaves
/// half a file. The previous version is kept as a backup. Changes within a tenth of a second are saved together.
/// </summary>
public sealed class FileSettings : MemorySettings, IDisposable
{
    private const int MillisecondsToWriting = 100;
    private const int MillisecondsToNextTry = 5000;
    private const int MillisecondsToNextLook = 50;
    private const int MostTries = 10;

    private readonly string _file;
    private readonly string _fileBefore;
    private readonly FileStream? _lock;
    private readonly Lock _writing = new();
    private int _isDue;
    private volatile bool _hasChanged;
    private bool _isDamaged;
    private Dictionary<string, object>? _older;

    private FileSettings(string file, FileStream? held)
    {
        _file = new FileInfo(file).LinkTarget is null ? file : File.ResolveLinkTarget(file, returnFinalTarget: true)!.FullName;
        _fileBefore = _file + ".before";
        _lock = held;
        // Values rescued from a damaged file must be saved again.
        _hasChanged = !Read();
        Save();
        AppDomain.CurrentDomain.ProcessExit += SaveAtExit;
    }

    /// <summary>
    /// Null when another running copy of the program has these settings open: the two would overwrite each other's changes.
    /// </summary>
    public static FileSettings? Open(string folder)
    {
        PrivateFiles.CreateFolder(folder);
        FileStream? held = null;
        try
        {
            held = new FileStream(Path.Combine(folder, "settings.lock"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException error) when (IsHeld(error))
        {
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Even if the folder can't be written, the stored settings can be read.
        }
        return new FileSettings(Path.Combine(folder, "settings.json"), held);
    }

    /// <summary>Other settings, in a separate file in the same folder.</summary>
    public FileSettings Beside(string name) => new(Path.Combine(Path.GetDirectoryName(_file)!, name + ".json"), null);

    public override void Save()
    {
        lock (_writing)
        {
            if (!_hasChanged) return;
            _hasChanged = false;
            var written = _file + ".new";
            try
            {
                // The backup is about to be overwritten, and may still be needed.
                _older ??= ReadOlder();
                using (var stream = PrivateFiles.Create(written))
                {
                    Write(stream);
                    stream.Flush(flushToDisk: true);
                }
                if (_isDamaged || !File.Exists(_file)) File.Move(written, _file, overwrite: true);
                else File.Replace(written, _file, _fileBefore, ignoreMetadataErrors: true);
                _isDamaged = false;
                CanSave = true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                _hasChanged = true;
                CanSave = false;
                ErrorLog.Write($"The settings can't be saved in {_file}: {error.Message}");
            }
        }
    }

    /// <summary>Deletes everything at once, on the disk, too.</summary>
    public override void DeleteAll()
    {
        lock (_writing)
        {
            base.DeleteAll();
            // Otherwise the next player would find the last player's progress.
            _older = [];
            try
            {
                File.Delete(_fileBefore);
                File.Delete(_file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                ErrorLog.Write($"The settings in {_file} can't be deleted: {error.Message}");
            }
        }
    }

    public override string GetOlderString(string key)
    {
        lock (_writing) return (_older ??= ReadOlder()).GetValueOrDefault(key) as string ?? "";
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= SaveAtExit;
        Save();
        _lock?.Dispose();
    }

    // Windows, Linux and macOS each have their own error number for a file in use.
    private static bool IsHeld(IOException error) => (error.HResult & 0xffff) is 32 or 11 or 35;

    protected override void Changed()
    {
        _hasChanged = true;
        if (Interlocked.Exchange(ref _isDue, 1) == 0) _ = SaveSoon();
    }

    private async Task SaveSoon()
    {
        await Task.Delay(CanSave ? MillisecondsToWriting : MillisecondsToNextTry).ConfigureAwait(false);
        _isDue = 0;
        Save();
        if (!CanSave) Changed();
    }

    private void SaveAtExit(object? sender, EventArgs e) => Save();

    /// <summary>False when the settings must be saved again.</summary>
    private bool Read()
    {
        if (TakeFile(_file, Set)) return true;
        _older = ReadOlder();
        foreach (var (key, value) in _older) Set(key, value);
        if (!File.Exists(_file)) return _older.Count == 0;
        _isDamaged = true;
        var aside = FormattableString.Invariant($"{_file}.{DateTime.Now:yyyyMMdd-HHmmss}.unreadable");
        try
        {
            File.Copy(_file, aside, overwrite: true);
            foreach (var line in File.ReadLines(aside)) TakeLine(line);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            PutAside(aside);
        }
        ErrorLog.Write($"The settings are damaged. What can still be read, {Values.Count()} of them, is kept; the old file is {aside}");
        return false;
    }

    // A file that can't be read can perhaps still be renamed.
    private void PutAside(string place)
    {
        try
        {
            File.Move(_file, place, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // If not, saving will fail too, and the player will see a message.
        }
    }

    private Dictionary<string, object> ReadOlder()
    {
        var values = new Dictionary<string, object>();
        TakeFile(_fileBefore, (key, value) => values[key] = value);
        return values;
    }

    /// <summary>False when the file is missing, damaged or unreadable.</summary>
    private static bool TakeFile(string file, Action<string, object> take)
    {
        if (!File.Exists(file)) return false;
        try
        {
            using var stream = OpenPatiently(file);
            using var json = JsonDocument.Parse(stream);
            Take(json.RootElement, take);
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>A virus scanner may lock the file for a moment.</summary>
    private static FileStream OpenPatiently(string file)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                return File.OpenRead(file);
            }
            catch (IOException error) when (IsHeld(error) && tries < MostTries)
            {
                Thread.Sleep(MillisecondsToNextLook);
            }
        }
    }

    private static void Take(JsonElement entries, Action<string, object> take)
    {
        foreach (var entry in entries.EnumerateObject())
            if (ValueOf(entry.Value) is { } value)
                take(entry.Name, value);
    }

    // Every setting has its own line, so a damaged line affects no other setting.
    private void TakeLine(string line)
    {
        try
        {
            using var json = JsonDocument.Parse($"{{{line.Trim().TrimEnd(',')}}}");
            Take(json.RootElement, Set);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // This line is damaged.
        }
    }

    private static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number when value.TryGetInt32(out var whole) => whole,
        JsonValueKind.Null => null,
        // A later version may store other kinds of values; keep them for it.
        _ => value.Clone(),
    };

    private void Write(Stream stream)
    {
        using var json = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        json.WriteStartObject();
        foreach (var (key, value) in Values.OrderBy(entry => entry.Key, StringComparer.Ordinal))
        {
            json.WritePropertyName(key);
            if (value is string text) json.WriteStringValue(text);
            else if (value is int whole) json.WriteNumberValue(whole);
            else if (value is JsonElement other) other.WriteTo(json);
            else json.WriteNullValue();
        }
        json.WriteEndObject();
    }
}
