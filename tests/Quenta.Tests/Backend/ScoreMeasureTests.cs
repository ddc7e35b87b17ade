/*
 * Checks, for each public field of ScoreMeasures, how results combine on one machine, in the
 * account and on a second machine. Reflection supplies the field names, so a new field is tested
 * without a change here. Results pass through the program's wire format into the server's Score
 * and back, so a name that differs between the two sides shows up as a wrong value.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Server.Progress;

namespace Quenta.Tests.Backend;

public sealed class ScoreMeasureTests : IDisposable
{
    private readonly Installation _installation = new();

    public static TheoryData<string> Measures => [.. typeof(ScoreMeasures).GetFields().Select(measure => measure.Name)];

    public void Dispose() => _installation.Dispose();

    [Theory, MemberData(nameof(Measures))]
    public void A_result_is_kept_here_and_in_the_account_and_reaches_other_machines(string name)
    {
        var field = typeof(ScoreMeasures).GetField(name)!;
        foreach (var result in (int[])[40, 60, 50]) VadPlayerPrefs.PatchAnnotationScore(Score(result), AnnotationScoreType.None);
        var stored = VadPlayerPrefs.GetAnnotationScoreNew("x", false);
        // The results arrive as 40, 60, 50: imp adds them up (150), tBpm keeps the last one (50),
        // and the others keep the best (60).
        Assert.Equal(name switch { "imp" => 150, "tBpm" => 50, _ => 60 }, Value(stored));

        // Another machine with worse results is the last one to write.
        var account = Sent(stored).Deserialize<Score>()!.Merge(Sent(Score(45)).Deserialize<Score>()!);
        var received = WireJson.Read<APIAnnotationScore>(JsonSerializer.Serialize(account))!.ToAnnotationScore();
        // The 45 was written last, so it replaces tBpm, but it must not lower the others, whether
        // this machine holds the good results or only the 45.
        foreach (var mine in (AnnotationScore[])[stored, Score(45)])
            Assert.Equal(name == "tBpm" ? 45 : Value(stored), Value(AnnotationScoresRequest.mergeMaxScore(mine, received)));

        int Value(AnnotationScore score) => (int)field.GetValue(score)!;

        AnnotationScore Score(int result)
        {
            var score = new AnnotationScore { id = "x" };
            field.SetValue(score, result);
            return score;
        }
    }

    /// <summary>
    /// The two sequences are compared in order, so the order of the names counts as well as their
    /// spelling.
    /// </summary>
    [Fact]
    public void The_account_keeps_every_field_that_is_sent() => Assert.Equal(
        typeof(Score).GetConstructors()[0].GetParameters().Select(parameter => parameter.Name),
        Sent(new AnnotationScore()).AsObject().Select(sent => sent.Key));

    private static JsonNode Sent(AnnotationScore score) =>
        JsonNode.Parse(WireJson.Write(new APIAnnotationScoresContainer { annotationScores = [score.ToAPIAnnotationScore(false)] }))!["annotationScores"]![0]!;
}
