using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Brings the best result on every piece up to date.</summary>
public sealed class AnnotationScoresRequest : BackendRequest<APIAnnotationScoresContainer>
{
    /// <summary>The server takes no more than some megabytes at once.</summary>
    private const int ScoresAtOnce = 5000;

    public IEnumerator reloadAnnotationScoresData(bool needsReloadFromServer)
    {
        List<APIAnnotationScore>? server = null;
        if (needsReloadFromServer)
        {
            yield return Get($"/annotationScores.getScores?{Player}");
            if (requestError) yield break;
            server = apiResponse!.annotationScores;
            updateAnnotationScores(server);
        }
        yield return flushUpdatedAnnotationScoresToServer(server);
    }

    /// <summary>Sends what has changed, and what the server's list lacks if one is given.</summary>
    public IEnumerator flushUpdatedAnnotationScoresToServer(List<APIAnnotationScore>? apiAnnotationScores)
    {
        var (real, virtualGuitar) = VadPlayerPrefs.getUpdatedAnnotationScores();
        if (apiAnnotationScores is { Count: > 0 })
        {
            AddMissing(real, VadPlayerPrefs.GetRealGuitarUserData(), apiAnnotationScores, isVg: false);
            AddMissing(virtualGuitar, VadPlayerPrefs.GetVirtualGuitarUserData(), apiAnnotationScores, isVg: true);
        }
        (AnnotationScore Score, bool IsVg)[] sent = [.. real.Select(score => (score, false)), .. virtualGuitar.Select(score => (score, true))];
        foreach (var some in sent.Chunk(ScoresAtOnce))
        {
            yield return Post($"/annotationScores.setScores?{Player}", new APIAnnotationScoresContainer
            {
                annotationScores = [.. some.Select(entry => entry.Score.ToAPIAnnotationScore(entry.IsVg))],
            });
            if (requestError) yield break;
            VadPlayerPrefs.clearAnnotationScoreUpdates([.. some.Select(entry => entry.Score)]);
        }
    }

    public static void updateAnnotationScores(List<APIAnnotationScore> server)
    {
        VadPlayerPrefs.SetAnnotationScores(
            mergeMaxAnnotationScores(VadPlayerPrefs.GetRealGuitarUserData().annotationScores, Of(isVg: false)),
            mergeMaxAnnotationScores(VadPlayerPrefs.GetVirtualGuitarUserData().annotationScores, Of(isVg: true)));

        IEnumerable<AnnotationScore> Of(bool isVg) => server.Where(score => score.isVg == isVg).Select(score => score.ToAnnotationScore());
    }

    public static List<AnnotationScore> mergeMaxAnnotationScores(IEnumerable<AnnotationScore> statsa, IEnumerable<AnnotationScore> statsb)
    {
        var merged = new Dictionary<string, AnnotationScore>();
        foreach (var score in statsa.Concat(statsb))
        {
            merged[score.id] = merged.TryGetValue(score.id, out var known) ? mergeMaxScore(known, score) : score.Clone();
        }
        return [.. merged.Values];
    }

    /// <summary>The best of two states of one score, neither of which need know all that the other one does.</summary>
    public static AnnotationScore mergeMaxScore(AnnotationScore scorea, AnnotationScore scoreb)
    {
        var best = new AnnotationScore { id = scorea.id, instr = Math.Max(scorea.instr, scoreb.instr) };
        foreach (var measure in ScoreMeasure.All) measure.Of(best) = measure.MergeStates(measure.Of(scorea), measure.Of(scoreb));
        return best;
    }

    private static void AddMissing(List<AnnotationScore> waiting, UserData stored, List<APIAnnotationScore> server, bool isVg)
    {
        var known = server.Where(score => score.isVg == isVg).Select(score => score.annotationId)
            .Concat(waiting.Select(score => score.id)).ToHashSet();
        waiting.AddRange(stored.annotationScores.Where(score => !known.Contains(score.id)));
    }
}
