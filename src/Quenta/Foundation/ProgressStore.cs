using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Stores the two progress records in the settings. Each one is stored twice, so that one damaged byte does no harm; records that
/// can't be read are set aside instead of overwritten. Packing takes longer than a frame, so it runs on another thread: a change is
/// stored a moment later, and always before the program ends.
/// </summary>
internal static class ProgressStore
{
    private const string RealKey = "UserDataGzip";
    private const string VirtualKey = "UserDataVirtualGuitarGzip";
    private const string SecondCopy = ".copy";

    private static readonly Lock Gate = new();
    private static Records? _waiting;
    private static Task _writing = Task.CompletedTask;
    private static Action? _whenStored;

    static ProgressStore()
    {
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Flush();
        AppDomain.CurrentDomain.UnhandledException += static (_, _) => Flush();
    }

    public static ProgressRecord ReadReal() => Read(RealKey, "UserData");

    public static ProgressRecord ReadVirtual() => Read(VirtualKey, "UserDataVirtualGuitar");

    /// <summary>Sets both records aside for a player who may return.</summary>
    public static void PutAside(string player, UserData real, UserData virtualGuitar)
    {
        WriteTwice(Device.Players, RealKey + player, real);
        WriteTwice(Device.Players, VirtualKey + player, virtualGuitar);
        Device.Players.Save();
    }

    /// <summary>The records that were set aside for a player; null if there are none, or they can't be read.</summary>
    public static (ProgressRecord Real, ProgressRecord Virtual)? ReadAside(string player)
    {
        return Read(RealKey + player) is { } real && Read(VirtualKey + player) is { } virtualGuitar ? (real, virtualGuitar) : null;

        static ProgressRecord? Read(string key) => Unpack(Device.Players.GetString(key)) ?? Unpack(Device.Players.GetString(key + SecondCopy));
    }

    public static void ForgetAside(string player)
    {
        foreach (var key in (string[])[RealKey + player, VirtualKey + player])
        {
            Device.Players.Delete(key);
            Device.Players.Delete(key + SecondCopy);
        }
        Device.Players.Save();
    }

    /// <summary>Saves both records. The caller must not change them afterward.</summary>
    public static void Write(UserData real, UserData virtualGuitar)
    {
        lock (Gate)
        {
            _waiting = new Records(Device.Settings, real, virtualGuitar);
            if (_writing.IsCompleted) _writing = Task.Run(WriteWaiting);
        }
    }

    /// <summary>Runs an action on another thread, once everything passed in so far has been written.</summary>
    public static void WhenStored(Action action)
    {
        lock (Gate)
        {
            _whenStored += action;
            if (_writing.IsCompleted) _writing = Task.Run(WriteWaiting);
        }
    }

    /// <summary>Returns when everything passed in is on the disk.</summary>
    public static void Flush()
    {
        while (true)
        {
            Task writing;
            lock (Gate) writing = _writing;
            if (writing.IsCompleted) return;
            writing.Wait();
        }
    }

    /// <summary>Discards unwritten records, because the player's data is about to be deleted.</summary>
    public static void Drop()
    {
        lock (Gate) _waiting = null;
        Flush();
    }

    private static void WriteWaiting()
    {
        while (true)
        {
            Records? records;
            Action? whenStored;
            lock (Gate)
            {
                (records, whenStored) = (_waiting, _whenStored);
                if (records is null && whenStored is null)
                {
                    _writing = Task.CompletedTask;
                    return;
                }
                _waiting = null;
                _whenStored = null;
            }
            try
            {
                if (records is not null) Write(records);
                whenStored?.Invoke();
            }
            catch (Exception error)
            {
                ErrorLog.Write("The player's progress could not be stored; the next change tries again", error);
            }
        }
    }

    private static void Write(Records records)
    {
        var written = WriteTwice(records.Settings, RealKey, records.Real)
            & WriteTwice(records.Settings, VirtualKey, records.VirtualGuitar);
        if (written) MarkPacked(records.Settings);
        records.Settings.Save();
    }

    private static bool WriteTwice(ISettings settings, string key, UserData data)
    {
        var text = GZipHelper.CompressString(StoredJson.Write(data));
        // Keep the older record rather than write an empty one.
        if (text.Length == 0) return false;
        settings.SetString(key, text);
        settings.SetString(key + SecondCopy, text);
        return true;
    }

    private static void MarkPacked(ISettings settings)
    {
        if (settings.GetString("HasGzipUserData") == "True") return;
        settings.SetString("UserData", "{}");
        settings.SetString("UserDataVirtualGuitar", "{}");
        settings.SetString("HasGzipUserData", "True");
    }

    private static ProgressRecord Read(string key, string plainKey)
    {
        string[] copies = [key, key + SecondCopy];
        string[] texts = [.. copies.Select(copy => Device.Settings.GetString(copy))];
        var first = Unpack(texts[0]);
        if (first is not null && texts[0] == texts[1]) return first;
        // Something is damaged: use the newest intact copy, wherever it is.
        ProgressRecord?[] found = [first, Unpack(texts[1]), .. copies.Select(copy => Unpack(Device.Settings.GetOlderString(copy)))];
        if (found.OfType<ProgressRecord>().MaxBy(Age) is { } newest) return newest;
        if (copies.Count(SetAside) > 0) return new ProgressRecord(new UserData());

        // The first versions stored their records uncompressed.
        if (Parse(Device.Settings.GetString(plainKey)) is { } old) return old;
        SetAside(plainKey);
        return new ProgressRecord(new UserData());
    }

    private static ProgressRecord? Unpack(string text) => Parse(GZipHelper.DecompressString(text));

    /// <summary>Progress only grows, so its total tells which record is newer.</summary>
    private static double Age(ProgressRecord record) =>
        record.Data.dailyStats.Sum(day => (double)day.xp + day.tm) + record.Scores.Values.Sum(score => (double)score.score + score.practice + score.play);

    private static ProgressRecord? Parse(string text)
    {
        if (text.Length == 0) return null;
        try
        {
            return new ProgressRecord(StoredJson.Read<UserData>(text) ?? new UserData());
        }
        catch (Exception error)
        {
            ErrorLog.Write("A progress record is damaged", error);
            return null;
        }
    }

    private static bool SetAside(string key)
    {
        var text = Device.Settings.GetString(key);
        if (text.Length == 0) return false;
        var place = $"{key}.unreadable-{VadDate.Now().DateString()}";
        Device.Settings.SetString(place, text);
        ErrorLog.Write($"The player's progress under {key} cannot be read and starts anew. What was there is kept under {place}.");
        return true;
    }

    private sealed record Records(ISettings Settings, UserData Real, UserData VirtualGuitar);
}
