using Quenta.Content;

namespace Quenta.Game;

/// <summary>Song and arrangement of a piece, as the results name them.</summary>
internal static class ResultTitle
{
    public static (string Song, string Arrangement) Of(Annotation piece)
    {
        var name = piece.DisplyName;
        var parts = name.Split('—');
        if (parts.Length < 2) parts = name.Split('\n');
        return parts is [var song, var arrangement]
            ? (song.Trim().Replace(":", ""), arrangement.Trim())
            : (APIClientSingleton.Instance.GetSongByAnnotationId(piece.Id)?.DisplayName ?? "", name);
    }
}
