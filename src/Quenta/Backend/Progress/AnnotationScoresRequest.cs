using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Synchronizes the best result on every piece.</summary>
public sealed class AnnotationScoresRequest : BackendRequest<APIAnnotationScoresContainer>
{
    /// <summary>The server limits requests to a few megabytes.</summary>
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

    /// <summary>Sends changed scores, and those that are better than in the server's list, if one is given.</summary>
    public IEnumerator flushUpdatedAnnotationScoresToServer(List<APIAnnotationScore>? apiAnnotationScores)
    {
        var (real, virtualGuitar) = VadPlayerPrefs.getUpdatedAnnotationScores();
        if (apiAnnotationScores is not null)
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

    /// <summary>Combines two versions of the same score; the best values win. Each version may have values that the other one lacks.</summary>
    public static AnnotationScore mergeMaxScore(AnnotationScore scorea, AnnotationScore scoreb)
    {
        var best = new AnnotationScore { id = scorea.id, instr = Math.Max(scorea.instr, scoreb.instr) };
        foreach (var measure in ScoreMeasure.All) measure.Of(best) = measure.MergeStates(measure.Of(scorea), measure.Of(scoreb));
        return best;
    }

    private static void AddMissing(List<AnnotationScore> waiting, UserData stored, List<APIAnnotationScore> server, bool isVg)
    {
        var known = server.Where(score => score.isVg == isVg).ToLookup(score => score.annotationId);
        var isWaiting = waiting.Select(score => score.id).ToHashSet();
        waiting.AddRange(stored.annotationScores.Where(score => !isWaiting.Contains(score.id) && known[score.id].All(score.Exceeds)));
    }
}
