using Quenta.Platform;

namespace Quenta.Content;

/// <summary>Notes each id that something asks for and the catalogue lacks, once.</summary>
internal static class MissingItems
{
    private static readonly HashSet<string> Noted = [];

    public static void Note(string annotationId)
    {
        lock (Noted)
            if (!Noted.Add(annotationId)) return;
        ErrorLog.Write($"The catalogue has no {annotationId}");
    }
}
