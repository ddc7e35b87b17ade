using SkiaSharp;

namespace Quenta.Platform;

public enum PermissionState
{
    Allowed,
    Denied,
    DeniedForGood,
}

/// <summary>A reminder that the system shows at a local date and time.</summary>
public sealed record Reminder(int Id, string Title, string Text, DateTime At);

/// <summary>Other services of the machine: its model and language, the browser, the clipboard, reminders.</summary>
public interface ISystem
{
    string Model { get; }

    /// <summary>Language and region of the user interface, such as "de-DE"; empty if unknown.</summary>
    string Language { get; }

    /// <summary>While true, the screen doesn't sleep.</summary>
    bool KeepAwake { get; set; }

    string Clipboard { get; set; }

    /// <summary>Copies a picture to the clipboard, and text for programs that accept no pictures.</summary>
    void Copy(SKImage picture, string words);

    /// <summary>Asks the player where to save a file. Returns the path, or null if the player cancels. Fails if there is no way to ask.</summary>
    Task<string?> AskWhereToSave(string name);

    PermissionState MicrophonePermission { get; }

    PermissionState ReminderPermission { get; }

    IReadOnlyCollection<Reminder> Reminders { get; }

    void Remind(Reminder reminder);

    void CancelReminder(int id);

    /// <summary>Opens an absolute http or https address in the browser; returns false for anything else.</summary>
    bool OpenAddress(string address);

    /// <summary>Starts an email in the player's own mail program.</summary>
    void WriteMail(string subject, string text);

    /// <summary>The label on the player's keyboard of the key that is at this place on an American one.</summary>
    string LabelOf(Key place);

    /// <summary>Called by the window once a frame.</summary>
    void Step();
}

/// <summary>A machine without services, for tests. It records what it was asked to do.</summary>
public class PlainSystem : ISystem
{
    private readonly Dictionary<int, Reminder> _reminders = [];

    public virtual string Model => "";

    public virtual string Language => "en";

    public virtual bool KeepAwake { get; set; }

    public virtual string Clipboard { get; set; } = "";

    /// <summary>The picture that was copied last.</summary>
    public SKImage? CopiedPicture { get; private set; }

    /// <summary>The player's answer when asked where to save.</summary>
    public string? PlaceToSave { get; set; }

    public virtual PermissionState MicrophonePermission => PermissionState.Allowed;

    public virtual PermissionState ReminderPermission => PermissionState.Allowed;

    public IReadOnlyCollection<Reminder> Reminders => _reminders.Values;

    /// <summary>The addresses that were opened, oldest first.</summary>
    public List<string> Opened { get; } = [];

    public void Remind(Reminder reminder) => _reminders[reminder.Id] = reminder;

    public void CancelReminder(int id) => _reminders.Remove(id);

    public bool OpenAddress(string address)
    {
        if (!WebAddress.IsSafe(address)) return false;
        Opened.Add(address);
        Open(address);
        return true;
    }

    public void WriteMail(string subject, string text) => Open($"mailto:?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");

    public virtual void Copy(SKImage picture, string words)
    {
        CopiedPicture = picture;
        Clipboard = words;
    }

    public virtual Task<string?> AskWhereToSave(string name) => Task.FromResult(PlaceToSave);

    public virtual string LabelOf(Key place) => place >= Key.Minus ? "-=[];',./".Substring(place - Key.Minus, 1) : place.ToString()[^1..];

    public virtual void Step()
    {
    }

    protected virtual void Open(string address)
    {
    }
}

public static class WebAddress
{
    /// <summary>Whether an address may be opened in the browser: the system would also run files and programs.</summary>
    public static bool IsSafe(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme is "http" or "https") && uri.Host.Length > 0;
}
