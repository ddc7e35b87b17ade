/*
 * Checks how a song's name is split for display, how stored scores become bars, words and
 * achievements, and how sections become rows of tiles. SongTitle and AnnotationScoreSummary work
 * on given values alone, whereas SongProgress also reads scores from VadPlayerPrefs, which tests
 * write through Patch. The installation is created with the test object and disposed after it, so
 * those scores belong to one test.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Menu;

namespace Quenta.Tests.Menu;

/// <summary>The texts on tiles and popups for songs, and the order of songs.</summary>
public sealed class SongRulesTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// With two lines, the second is the title and the first the description. With a long dash, the
    /// writer comes first and loses a colon at the end. Three lines fit neither form and remain one
    /// title.
    /// </summary>
    [Theory]
    [InlineData("Helps you change chords fast\nChords training", "Chords training", "Helps you change chords fast")]
    [InlineData("A. Writer: — Tune", "Tune", "A. Writer")]
    [InlineData("Tune", "Tune", "")]
    [InlineData("One\ntwo\nthree", "One\ntwo\nthree", "")]
    public void A_name_has_a_title_and_may_have_more(string name, string title, string about) =>
        Assert.Equal(new SongTitle(title, about), SongTitle.Of(name));

    /// <summary>A number alone says nothing.</summary>
    [Theory]
    [InlineData("Exercises — #4", "Exercises #4")]
    [InlineData("How to play:\n0-2-3", "How to play 0-2-3")]
    [InlineData("Exercises — Scale: C", "Scale: C")]
    [InlineData("99", "99")]
    public void A_title_that_is_a_number_gets_a_word(string name, string alone) => Assert.Equal(alone, SongTitle.Of(name).Alone);

    /// <summary>
    /// Only the remark in brackets is translated; the writer and the name of the piece stay as they
    /// are.
    /// </summary>
    [Fact]
    public void A_title_says_in_the_language_of_the_player_that_the_piece_is_incomplete()
    {
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.German);
        Assert.Equal(new SongTitle("Clair de lune (erster Teil)", "Claude Debussy"), SongTitle.Of("Claude Debussy — Clair de lune (first part)"));
    }

    /// <summary>
    /// Completed drills fill up to .80 of the bar: 3 of 4 give .60, and 1 of 3 gives .266, cut to
    /// .26 and not rounded up. The piece's own practice or play result replaces this when it is
    /// higher, so 35 beats the .20 from 1 of 4 drills. No drills at all give 0.
    /// </summary>
    [Theory]
    [InlineData(3, 4, 0, 0, .60)]
    [InlineData(1, 3, 0, 0, .26)]
    [InlineData(4, 4, 0, 0, .80)]
    [InlineData(1, 4, 35, 0, .35)]
    [InlineData(0, 4, 99, 100, 1)]
    [InlineData(0, 0, 0, 0, 0)]
    public void Drills_alone_fill_most_of_the_bar_and_the_best_result_counts(int done, int drills, int practice, int play, float bar)
    {
        var ids = Enumerable.Range(0, drills).Select(drill => $"song.1.annotation.0.drill.{drill}").ToArray();
        foreach (var id in ids.Take(done)) Patch(new AnnotationScore { id = id, practice = 100 });
        var progress = SongProgress.GetSongProgressFromScore(GameMode.Normal, new AnnotationScore { practice = practice, play = play }, ids);
        Assert.Equal(bar, progress.GetTrackProgress());
    }

    /// <summary>
    /// A high score comes first, with a thin space between the thousands. At 15000 the percentage
    /// is shown instead, then the count of drills if there is no percentage, and nothing if that is
    /// 0 as well.
    /// </summary>
    [Theory]
    [InlineData(100, 18500, 0, "18\u2009500")]
    [InlineData(100, 15000, 0, "100%")]
    [InlineData(35, 0, 1, "35%")]
    [InlineData(0, 0, 1, "1/4")]
    [InlineData(0, 0, 0, "")]
    public void The_best_result_describes_the_progress(int practice, int score, int drills, string words) =>
        Assert.Equal(words, new AnnotationScoreSummary(score, drills, 4, practice, practice).Words);

    /// <summary>
    /// Practice is 100 in all rows, which gives the first achievement. The limits are inclusive:
    /// 19000 adds the second and 19500 the third.
    /// </summary>
    [Theory]
    [InlineData(18999, 1)]
    [InlineData(19000, 2)]
    [InlineData(19500, 3)]
    public void A_piece_can_be_completed_mastered_and_perfected(int score, int achievements) =>
        Assert.Equal(achievements, SongProgress.AchievementsOf(new AnnotationScore { practice = 100, score = score }).Count());

    [Fact]
    public void Harder_modes_count_for_the_easier_ones()
    {
        Patch(new AnnotationScore { id = "fast", ssdp = 80, mem = 60 });
        var merged = SongProgress.GetAnnotationScoreMerged("fast");
        // The 80 at super speed is carried down to speed, practice and play, but memory keeps its
        // own 60 and mastery stays at 0. Practice takes the higher of the two.
        Assert.Equal((80, 80, 60, 80, 80, 0), (merged.ssd, merged.spdp, merged.memp, merged.practice, merged.play, merged.mst));
        Assert.Equal((80, 80, 80), SongProgress.GetPracticePlayScoreByGameMode(GameMode.Speed, merged));
        // Merging is done on reading; the stored practice score is unchanged.
        Assert.Equal(0, VadPlayerPrefs.GetPracticeScore("fast"));
    }

    [Theory]
    [InlineData(SongDisplayType.Melody, .10)]
    [InlineData(SongDisplayType.Rhythm, .20)]
    [InlineData(SongDisplayType.RhythmMemory, .30)]
    [InlineData(SongDisplayType.ExerciseSpeed, .40)]
    [InlineData(SongDisplayType.ExerciseSuperSpeed, .20)]
    [InlineData(SongDisplayType.Default, .10, .20)]
    public void A_tile_shows_its_track_and_mode(SongDisplayType type, params double[] bars)
    {
        // The two ids are the melody and rhythm tracks of one song, with different numbers in each
        // field, so a bar reveals the track and mode it was read from. The default type shows both
        // tracks.
        Patch(new AnnotationScore { id = "song.1.annotation.0", practice = 10, spdp = 40 });
        Patch(new AnnotationScore { id = "song.1.annotation.1", practice = 20, memp = 30 });
        var song = new Annotation { Id = "song.1.annotation.0", Drills = ["melody"], RhythmDrills = ["rhythm"] };
        // Rounding removes the small error that appears when a float bar is compared with a
        // double.
        Assert.Equal(bars, SongProgress.TracksOf(song, type).Select(track => Math.Round(track.Progress.GetTrackProgress(), 2)));
    }

    [Fact]
    public void Every_part_with_drills_has_a_tile_and_levels_count_all_sections()
    {
        Annotation a = new() { Id = "A", Drills = ["1"], RhythmDrills = ["2"], HasRhythmChords = true }, b = new() { Id = "B", Drills = ["3"] }, c = new() { Id = "C" };
        var d = new Annotation { Id = "D", Drills = ["4"], Available = false };
        Song[] sections = [new() { DisplayName = "Level 1", Annotations = [a, b, c] }, new() { DisplayName = "Level 2" }, new() { DisplayName = "Level 3", Annotations = [d] }];
        // C has no drills and D is not available, so neither gets a tile. Level 2 is empty and
        // loses its heading but still counts, which is why D is at level 3 once it is available.
        Assert.Equal(["Level 1", "A Melody 1, A Rhythm 1", "B Melody 1", "Level 3", "", "", ""], SongRows.Of(sections).Select(Words));

        d.Available = true;
        Assert.Contains("D Melody 3", SongRows.Of(sections).Select(Words));

        // A row without a title is written as its songs, so a row with neither becomes an empty
        // text.
        static string Words(SongViewsCellInfo row) =>
            row.title ?? string.Join(", ", row.songInfos.Select(song => $"{song.annotation.Id} {song.songDisplayType} {song.customLevel}"));
    }

    private static void Patch(AnnotationScore score) => VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
}
