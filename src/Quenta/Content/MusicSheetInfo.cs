namespace Quenta.Content;

/// <summary>A short summary of a score.</summary>
public sealed class MusicSheetInfo
{
    public string firstRehearsalName = "";

    /// <summary>The name of each note, as a pitch or as its interval from the first.</summary>
    public string intervals = "";
}
