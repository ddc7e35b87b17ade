using Quenta.Platform;

namespace Quenta.Content;

/// <summary>Logs every id that was requested but isn't in the catalogue, once.</summary>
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
