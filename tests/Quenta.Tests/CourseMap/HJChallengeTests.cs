/*
 * Checks when a challenge counts as completed, for songs, exercises and trainers, and what its
 * Choice says about the place on the course. The tests build challenges by hand, store a score of
 * 100 in one named field through Score and then ask the challenge again. Which field counts
 * depends on the display type of a song or on the type of the challenge.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Tests.Content;

namespace Quenta.Tests.CourseMap;

public sealed class HJChallengeTests : IDisposable
{
    /// <summary>
    /// A digit is appended to this prefix: 0 for the melody and 1 for the rhythm of the same song.
    /// </summary>
    private const string Song = "song.7.annotation.";

    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// The score text holds the annotation number at index 0 and the field name from index 2: "1
    /// play" scores the rhythm in the field play. The part always refers to annotation 0, so a
    /// Rhythm display has to look up annotation 1 itself, and a score for 0 doesn't complete it.
    /// MelodySpeed wants ssdp and not spdp, while spdp is enough for ExerciseSpeed. Default accepts
    /// a score of the rhythm too.
    /// </summary>
    [Theory]
    [InlineData(SongDisplayType.Melody, "0 practice", true)]
    [InlineData(SongDisplayType.Melody, "1 practice", false)]
    [InlineData(SongDisplayType.Rhythm, "1 play", true)]
    [InlineData(SongDisplayType.Rhythm, "0 play", false)]
    [InlineData(SongDisplayType.MelodySpeed, "0 ssdp", true)]
    [InlineData(SongDisplayType.MelodySpeed, "0 spdp", false)]
    [InlineData(SongDisplayType.ExerciseSpeed, "0 spdp", true)]
    [InlineData(SongDisplayType.RhythmSuperSpeed, "1 spd", false)]
    [InlineData(SongDisplayType.MelodyMastery, "0 mst", true)]
    [InlineData(SongDisplayType.RhythmMemory, "1 memp", true)]
    [InlineData(SongDisplayType.Default, "1 practice", true)]
    public void A_song_is_completed_in_its_mode(SongDisplayType display, string score, bool isDone)
    {
        var challenge = new HJChallenge
        {
            parts = [new() { challengeType = ChallengeType.Song, songDisplayType = display, song = new() { Annotations = [new() { Id = Song + 0 }] } }],
        };
        // Without this check, a challenge that is completed from the start would pass the rows
        // that expect true.
        Assert.False(challenge.IsCompleted());
        Score(Song + score[0], score[2..]);
        Assert.Equal(isDone, challenge.IsCompleted());
    }

    /// <summary>
    /// Only the last of the two drills gets a score, and that alone decides. A speed exercise
    /// ignores a normal play score.
    /// </summary>
    [Theory]
    [InlineData("exercises", "play", true)]
    [InlineData("exercises", "practice", true)]
    [InlineData("exercises_speed", "play", false)]
    [InlineData("exercises_speed", "spdp", true)]
    [InlineData("exercises_super_speed", "spd", false)]
    public void An_exercise_is_completed_with_its_last_drill(string type, string score, bool isDone)
    {
        var info = new AnnotationInfo { onlyDrills = true, drills = [new(), new() { annotationId = "last" }] };
        var challenge = new HJChallenge { challengeType = type, parts = [new() { challengeType = ChallengeType.Plus, info = info }] };
        Score("last", score);
        Assert.Equal(isDone, challenge.IsCompleted());
        // An exercise without drills counts as completed, so it can't hold up the player.
        info.drills = [];
        Assert.True(challenge.IsCompleted());
    }

    /// <summary>
    /// The place is the position, counted from 1, of the last completed entry: a score for song.2
    /// gives 2 of 3 although song.1 has none. The type decides which field counts, so a play score
    /// gives 0 in the memory trainer. The rhythm trainer looks at annotation 1 of the listed song,
    /// and the chord and ear trainers are scored here at drill 1.
    /// </summary>
    [Theory]
    [InlineData(LearnType.MelodyRiff, "melody_riff_training", "song.2.annotation.0", "play", 2)]
    [InlineData(LearnType.MelodyRiff, "melody_riff_training_memory", "song.2.annotation.0", "play", 0)]
    [InlineData(LearnType.MelodyRiff, "melody_riff_training_memory", "song.3.annotation.0", "mem", 3)]
    [InlineData(LearnType.RhythmRiff, "rhythm_riff_training", "song.2.annotation.1", "play", 2)]
    [InlineData(LearnType.ChordsTraining, "chords_training_super_speed", "song.2.annotation.0.drill.1", "ssd", 2)]
    [InlineData(LearnType.ChordsTraining, "chords_training_super_speed", "song.2.annotation.0.drill.1", "spd", 0)]
    [InlineData(LearnType.EarTraining, "ear_training", "song.2.annotation.0.drill.1", "bpm", 2)]
    [InlineData(LearnType.ArpeggioIntervals, "arpeggios_hearing", "arpeggios_level.3", "ear", 2)]
    public void The_progress_in_a_trainer_is_its_last_completed_exercise(LearnType learnType, string type, string id, string score, int place)
    {
        // Gives song.2 two drills, so that drill 1 in the test data is its last one.
        Items.Catalogue(Items.Item("song.2.annotation.0", 2));
        var learn = new Learn { learnType = learnType, challengeIds = ["song.1.annotation.0", "song.2.annotation.0", "song.3.annotation.0"] };
        // The arpeggio trainer counts by levels instead of ids: with 2, 3, 4 the id
        // "arpeggios_level.3" is the second entry.
        if (learnType == LearnType.ArpeggioIntervals) learn.levels = [2, 3, 4];
        var challenge = new HJChallenge { challengeType = type, learn = learn };
        Score(id, score);
        Assert.Equal((place, 3), challenge.getCompletedCountFromLearn());
        Assert.Equal(place == 3, challenge.IsCompleted());
    }

    /// <summary>
    /// An open challenge has LetsGo set and passes its id on as the new place. A completed one
    /// gives an empty id and no LetsGo, but still counts as part of the course.
    /// </summary>
    [Theory]
    [InlineData(false, true, "step")]
    [InlineData(true, false, "")]
    public void Repeating_a_challenge_does_not_change_the_place_on_the_course(bool isDone, bool letsGo, string place)
    {
        var challenge = new HJChallenge { id = "step", parts = [new() { challengeType = ChallengeType.Song, song = new() { Annotations = [new() { Id = Song + 0 }] } }] };
        if (isDone) Score(Song + 0, "play");
        Assert.Equal((true, letsGo, place), (challenge.Choice.IsOfCourse, challenge.Choice.LetsGo, challenge.Choice.ChallengeId));
    }

    /// <summary>
    /// Sets the field by reflection, so that the test data can name it. A name that isn't a public
    /// field of AnnotationScore makes GetField return null, and the test ends with an exception.
    /// </summary>
    private static void Score(string id, string field)
    {
        var score = new AnnotationScore { id = id };
        typeof(AnnotationScore).GetField(field)!.SetValue(score, 100);
        VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
    }
}
