using System.Collections;
using System.Text.Json;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Sends the waiting events. After any answer they are removed; without one they are kept for the next time.</summary>
public sealed class PostUserEvents : BackendRequest<APIResponse>
{
    public IEnumerator postUserEvents()
    {
        var waiting = VadPlayerPrefs.GetUserEvents();
        if (waiting.Count == 0 || !BackendClient.IsAvailable) yield break;
        var sent = waiting.ToArray();
        var json = $$"""{"userPseudoId":"{{VadPlayerPrefs.GetUserPseudoId()}}","clientTimestamp":"{{EventJson.Timestamp()}}","eventData":[{{string.Join(',', sent.Where(IsJson))}}]}""";
        yield return Post($"/events?{BackendClient.Query}", () => json);
        // New events may have been added in the meantime.
        if (Status != 0) waiting.RemoveRange(0, Math.Min(sent.Length, waiting.Count));
    }

    // One damaged event would make the whole request invalid.
    private static bool IsJson(string text)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            return json.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
