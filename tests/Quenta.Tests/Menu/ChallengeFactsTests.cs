/*
 * Checks the title, the line below it and the progress that ChallengeFacts derives from a
 * challenge and the stored scores. The constructor fills the catalogue, each test stores one full
 * score through Score, and Say joins the resulting facts into one string to compare. Scores must
 * be stored before the facts are taken.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Tests.Content;

namespace Quenta.Tests.Menu;

public sealed class ChallengeFactsTests : IDisposable
{
    private readonly Installation _installation = new();

    /// <summary>
    /// The songs 1424 and 1425 are left out on purpose of the second theory's expectations: they
    /// count in its totals although the catalogue here doesn't list them.
    /// </summary>
    public ChallengeFactsTests() => Items.Catalogue([.. Items.Item("song.1.annotation.0", 3), .. Items.Item("song.1423.annotation.0"), .. Items.Item("song.1426.annotation.0")]);

    public void Dispose() => _installation.Dispose();

    /// <summary>Scores are ids after "song.", with the field that is full.</summary>
    [Theory]
    [InlineData("exercises", "Bach — Scales", "1.annotation.0.drill.1 practice", "Scales|Bach|2 / 3|2 of 3")]
    [InlineData("exercises_speed", "Scales", "1.annotation.0.drill.1 practice", "Scales|Speed|0 / 3|0 of 3")]
    [InlineData("exercises_speed", "Scales", "1.annotation.0.drill.2 spdp", "Scales|Speed|3 / 3|3 of 3")]
    [InlineData("melody_song", "Bach — Minuet", "1.annotation.0.drill.0 practice", "Minuet|Bach · 1:23|1 / 3|1 of 4")]
    [InlineData("melody_song", "Bach — Minuet", "1.annotation.0 practice", "Minuet|Bach · 1:23|3 / 3|4 of 4")]
    public void A_card_shows_the_progress_of_the_player(string type, string name, string score, string expected)
    {
        // The number of the drill decides the progress: a score for drill.1 gives 2 / 3, since
        // counting starts at 0. In the speed case the same practice score gives 0 / 3, because
        // there spdp counts.
        Score(score);
        var isSong = type == "melody_song";
        var info = APIClientSingleton.Instance.GetAnnotationInfo("song.1.annotation.0");
        // A song counts as one more exercise after its three drills, hence "1 of 4" after drill.0,
        // and "4 of 4" once the song itself has its score.
        info.onlyDrills = !isSong;
        var piece = APIClientSingleton.Instance.GetAnnotationById("song.1.annotation.0");
        // 83 seconds appear as 1:23 on the card of a song.
        piece.Duration = 83;
        var challenge = new HJChallenge
        {
            challengeType = type, displayName = name,
            parts =
            [
                new HJChallengePart
                {
                    challengeType = isSong ? ChallengeType.Song : ChallengeType.Plus, songDisplayType = isSong ? SongDisplayType.Melody : SongDisplayType.Default,
                    info = info, song = new Song { Annotations = [piece] },
                },
            ],
        };
        Assert.Equal(expected, Say(ChallengeFacts.Of(challenge)));
    }

    [Theory]
    [InlineData("1423 1424 1426 1425", "1426.annotation.0 play", "Melody Riff Trainer|Repeating melodies with backing track|3 / 4|3 of 4")]
    [InlineData("1423 1424 1426 1425", "1425.annotation.0 play", "Melody Riff Trainer|Repeating melodies with backing track|4 / 4|4 of 4")]
    [InlineData("1426", "1423.annotation.0 play", "Name of song.1426.annotation.0||0 / 1|0 of 1")]
    [InlineData("", "1423.annotation.0 play", "Melody Riff Trainer|Repeating melodies with backing track|1 / 1|1 of 1")]
    public void The_progress_in_a_trainer_is_its_last_completed_exercise(string songs, string score, string expected)
    {
        // The position in the list counts, not the number in the id: 1426 is third of four, which
        // gives 3 / 4 although neither exercise before it has a score.
        Score(score);
        // Removing empty entries turns "" into an empty array instead of one malformed id. The
        // expected total is 1 even then.
        string[] ids = [.. songs.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(song => $"song.{song}.annotation.0")];
        Assert.Equal(expected, Say(ChallengeFacts.Of(new HJChallenge { challengeType = "melody_riff_training", learn = new Learn { learnType = LearnType.MelodyRiff, challengeIds = ids } })));
    }

    private static string Say(ChallengeFacts facts) => $"{facts.Title}|{facts.About}|{facts.Drills}|{facts.Completed} of {facts.Total}";

    private static void Score(string idAndField)
    {
        var (id, field) = idAndField.Split(' ') is [var first, var second] ? (first, second) : default;
        var score = new AnnotationScore { id = "song." + id };
        // Reflection finds public fields by their exact name, so the second word of the test data
        // must match a field of AnnotationScore.
        typeof(AnnotationScore).GetField(field)!.SetValue(score, 100);
        VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
    }
}
