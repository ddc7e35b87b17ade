namespace Quenta.Content;

/// <summary>A score at a glance.</summary>
public sealed class MusicSheetInfo
{
    public string firstRehearsalName = "";

    /// <summary>The name of each note, as a pitch or as its distance from the first.</summary>
    public string intervals = "";
}
