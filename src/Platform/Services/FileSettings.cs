using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Quenta.Platform;

/// <summary>
/// Settings in one file. It is written whole to another name and then put in place, so that neither a crash nor a full
/// disk leaves half of it, and the one before is kept for the day when a disk fails. What changes within a tenth of a
/// second goes into one writing.
/// </summary>
public sealed class FileSettings : MemorySettings, IDisposable
{
    private const int MillisecondsToWriting = 100;
    private const int MillisecondsToNextTry = 5000;

    private readonly string _file;
    private readonly string _fileBefore;
    private readonly FileStream? _lock;
    private readonly Lock _writing = new();
    private int _isDue;
    private volatile bool _hasChanged;

    private FileSettings(string file, FileStream? held)
    {
        _file = file;
        _fileBefore = _file + ".before";
        _lock = held;
        // What was rescued from a damaged file has to be written, for that file is out of the way now.
        _hasChanged = !Read();
        Save();
        AppDomain.CurrentDomain.ProcessExit += SaveAtExit;
    }

    /// <summary>
    /// Null when another running copy of the program has them: each would write over what the other one stores.
    /// </summary>
    public static FileSettings? Open(string folder)
    {
        Directory.CreateDirectory(folder);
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
            // What is stored can be read even where nothing can be written.
        }
        return new FileSettings(Path.Combine(folder, "settings.json"), held);
    }

    /// <summary>Others in a file beside it, which is written by itself.</summary>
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
                using (var stream = File.Create(written))
                {
                    Write(stream);
                    stream.Flush(flushToDisk: true);
                }
                if (File.Exists(_file)) File.Replace(written, _file, _fileBefore, ignoreMetadataErrors: true);
                else File.Move(written, _file);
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

    /// <summary>At once, and on the disk too.</summary>
    public override void DeleteAll()
    {
        lock (_writing)
        {
            base.DeleteAll();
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

    public override void KeepCopy(string name)
    {
        Save();
        var copy = FormattableString.Invariant($"{_file}.{DateTime.Now:yyyyMMdd-HHmmss}.{name}");
        lock (_writing)
        {
            try
            {
                File.Copy(_file, copy, overwrite: true);
                ErrorLog.Write($"What was stored is kept as {copy}");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                ErrorLog.Write($"What was stored can't be kept as {copy}: {error.Message}");
            }
        }
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= SaveAtExit;
        Save();
        _lock?.Dispose();
    }

    // Windows, Linux and macOS each have a number of their own for a file in use.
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

    /// <summary>False when what was read has to be written anew.</summary>
    private bool Read()
    {
        if (TakeFile(_file)) return true;
        var hadOne = TakeFile(_fileBefore);
        if (!File.Exists(_file)) return !hadOne;
        var aside = FormattableString.Invariant($"{_file}.{DateTime.Now:yyyyMMdd-HHmmss}.unreadable");
        File.Move(_file, aside, overwrite: true);
        foreach (var line in File.ReadLines(aside)) TakeLine(line);
        ErrorLog.Write($"The settings are damaged. What can still be read, {Values.Count()} of them, is kept; the old file is {aside}");
        return false;
    }

    /// <summary>False when there is none, or when it is damaged.</summary>
    private bool TakeFile(string file)
    {
        if (!File.Exists(file)) return false;
        try
        {
            using var stream = File.OpenRead(file);
            using var json = JsonDocument.Parse(stream);
            Take(json.RootElement);
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return false;
        }
    }

    private void Take(JsonElement entries)
    {
        foreach (var entry in entries.EnumerateObject())
            if (ValueOf(entry.Value) is { } value)
                Set(entry.Name, value);
    }

    // Every setting has a line of its own, so a damaged one takes no other with it.
    private void TakeLine(string line)
    {
        try
        {
            using var json = JsonDocument.Parse($"{{{line.Trim().TrimEnd(',')}}}");
            Take(json.RootElement);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // That is the damaged one.
        }
    }

    private static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number when IsWrittenAsFraction(value) => value.GetSingle(),
        JsonValueKind.Number when value.TryGetInt32(out var whole) => whole,
        JsonValueKind.Null => null,
        // A later version may keep other kinds, and finds them again.
        _ => value.Clone(),
    };

    private static bool IsWrittenAsFraction(JsonElement value) => value.GetRawText().AsSpan().ContainsAny('.', 'e', 'E');

    private void Write(Stream stream)
    {
        using var json = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        json.WriteStartObject();
        foreach (var (key, value) in Values.OrderBy(entry => entry.Key, StringComparer.Ordinal))
        {
            json.WritePropertyName(key);
            if (value is string text) json.WriteStringValue(text);
            else if (value is int whole) json.WriteNumberValue(whole);
            else if (value is float number && float.IsFinite(number)) json.WriteRawValue(Fraction(number));
            else if (value is JsonElement other) other.WriteTo(json);
            else json.WriteNullValue();
        }
        json.WriteEndObject();
    }

    // Without a fraction it would be read as a whole number.
    private static string Fraction(float number)
    {
        var text = number.ToString(CultureInfo.InvariantCulture);
        return text.AsSpan().ContainsAny('.', 'E') ? text : text + ".0";
    }
}
