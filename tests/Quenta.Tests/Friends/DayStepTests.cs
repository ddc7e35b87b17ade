/*
 * Checks how one recorded step of a day is put into words: its title, what it is about, and its
 * progress before and after. DayStep.Of does the work from an AnnotationScoreProgress, and most
 * tests compare its texts directly, while one looks at what ChallengeCell shows. Names and levels
 * are looked up in APIClientSingleton, which the constructor fills with the shipped pieces and to
 * which some tests add their own.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;
using Quenta.Tests.Content;
using static Quenta.Foundation.AnnotationScoreDetailedType;

namespace Quenta.Tests.Friends;

public sealed class DayStepTests : IDisposable
{
    private readonly Installation _installation = new();

    public DayStepTests() => APIClientSingleton.Instance.SetData(Items.Shipped);

    public void Dispose() => _installation.Dispose();

    // Percentage, series out of five, and score; each before and after
    [Theory]
    [InlineData(SongDrill_Normal, 40, 70, 2, 2, 0, 0, "40% → 70% (3/5)")]
    [InlineData(SongDrill_Normal, 40, 100, 2, 4, 0, 0, "1/5 → 4/5")]
    [InlineData(SongDrill_Normal, 0, 100, 0, 5, 0, 0, "0/5 → 5/5 ✓")]
    [InlineData(SongDrill_Normal, 40, 30, 2, 4, 0, 0, "1/5 → 3/5")]
    [InlineData(Exercise_Speed, 20, 60, 2, 2, 0, 0, "20% → 60%, 2/5")]
    [InlineData(SongPractice_Memory, 20, 64, 1, 1, 0, 0, "20% → 64%")]
    [InlineData(SongPlay_Normal, 90, 100, 1, 1, 9000, 15000, "90% → 100% ✓")]
    [InlineData(SongPlay_Normal, 100, 100, 1, 1, 15000, 17200, "15 000 → 17 200 ✓")]
    [InlineData(ScalesTraining_Normal, 40, 60, 2, 3, 0, 0, "2 → 3/5")]
    [InlineData(ChordsTraining_Mastery, 100, 100, 2, 3, 0, 18000, "2 → 3/5, 18 000 ✓")]
    [InlineData(ChordsTraining_Mastery, 100, 100, 3, 3, 17000, 18000, "17 000 → 18 000 ✓")]
    [InlineData(MelodyRiff_Improvise, 50, 75, 1, 1, 60, 90, "50% → 75%, 1:30")]
    [InlineData(MelodyRiff_Improvise, 100, 100, 1, 1, 120, 185, "+1:05 (3:05) ✓")]
    [InlineData(LevelUp_Total, 2, 3, 2, 3, 0, 0, "2 → 3 ✓")]
    public void Progress_of_a_step(AnnotationScoreDetailedType type, int from, int to, int fromSeries, int toSeries, int fromScore, int toScore, string expected)
    {
        // A series still under way is not counted as done: 40 percent of the second and 100
        // percent of the fourth give "1/5 → 4/5". Once a song was already at 100 percent, its
        // score is shown instead. Improvised time is in seconds, so 90 is 1:30, and going from 120
        // to 185 at 100 percent gives the gain first, "+1:05 (3:05)".
        var step = DayStep.Of(new AnnotationScoreProgress
        {
            type = type, fromPercentage = from, toPercentage = to, fromSeries = fromSeries, toSeries = toSeries, maxSeries = 5, fromScore = fromScore, toScore = toScore,
        });
        // Joins the parts into one text, with a tick for a completed step. The thousands are
        // separated by thin spaces, which are replaced here to keep the rows above readable.
        Assert.Equal(expected, $"{(step.Before == "" ? "" : step.Before + " → ")}{step.Now}{(step.IsCompleted ? " ✓" : "")}".Replace('\u2009', ' '));
    }

    /// <summary>
    /// An id that is not in the data and a type outside the enum must both give an empty title and
    /// no level, without an exception.
    /// </summary>
    [Theory]
    [InlineData(SongPlay_Normal, "song.2193.annotation.0", 0, true)]
    [InlineData(SongPlay_Normal, "nobody.knows.it", 0, false)]
    [InlineData((AnnotationScoreDetailedType)999, "", 0, false)]
    public void Unknown_pieces_have_no_name_and_no_level(AnnotationScoreDetailedType type, string id, int instrument, bool isKnown)
    {
        var step = DayStep.Of(new AnnotationScoreProgress { type = type, contentId = id, instr = instrument });
        Assert.Equal((isKnown, isKnown), (step.Title != "", step.Level > 0));
    }

    /// <summary>
    /// The same name is given to both types. For the exercise the sup tags become formatting and
    /// vanish from the words; for the song they are shown as they are.
    /// </summary>
    [Theory]
    [InlineData(FretboardNameTraining_Normal, "G A G+1")]
    [InlineData(SongPlay_Normal, "G A G<sup>+1</sup>")]
    public void Only_names_of_exercises_have_raised_letters(AnnotationScoreDetailedType type, string shown)
    {
        // Has to be added before DayStep.Of looks up the name.
        APIClientSingleton.Instance.allAnnotationsMap["new"] = new Annotation { Id = "new", Inline = { DisplayName = "G A G<sup>+1</sup>" } };
        using var headless = new Headless();
        var cell = headless.Stage.Scenes.Add(new ChallengeCell());
        cell.Configure(DayStep.Of(new AnnotationScoreProgress { type = type, contentId = "new" }));
        Assert.NotNull(cell.FindWords(shown));
    }

    [Fact]
    public void Progressions_are_named_by_their_chords_and_another_instrument_is_mentioned()
    {
        // The title is taken from the id: the part before the first comma is dropped, and so are
        // the plus signs, which leaves "M I IV V I".
        const string id = "song.progression_all_power,M,+I,IV,V,+I.annotation.0";
        // TryAdd keeps the shipped annotation if there already is one with this id.
        APIClientSingleton.Instance.allAnnotationsMap.TryAdd(id, new Annotation { Id = id });
        // The piano is not the instrument being played, so it is mentioned after the kind of
        // exercise.
        var step = DayStep.Of(new AnnotationScoreProgress { type = ChordProgressions_Normal, contentId = id, instr = (int)Instrument.Piano });
        Assert.Equal(("M I IV V I", "Chord progressions · Piano"), (step.Title, step.About));
        // A level has no piece behind it, so its title comes from the type alone.
        Assert.Equal("Level Up! Melody", DayStep.Of(new AnnotationScoreProgress { type = LevelUp_Melody }).Title);
    }
}
