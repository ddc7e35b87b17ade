/*
 * Checks how LessonWay picks, numbers and walks the slides of a lesson. The tests build a way from
 * a few slides, a skill level and a volume, then move through it with GoOn, GoBack, GoToLast or
 * Resume and compare Index. The first test instead runs through LearnSlide.Kinds and asks
 * LearnPages for a page for each.
 */
using Quenta.Content;
using Quenta.Lessons;

namespace Quenta.Tests.Lessons;

public class LessonWayTests
{
    [Fact]
    public void Every_kind_of_slide_has_a_page()
    {
        using var installation = new Installation();
        foreach (var kind in LearnSlide.Kinds)
        {
            var slide = (LearnSlide)Activator.CreateInstance(kind)!;
            Assert.Same(slide, LearnPages.For(new LessonWay([slide], 0, 0)).learnSlide);
        }
    }

    /// <summary>
    /// The volume slide survives in the .25 row; full volume and -1 both drop it. The skippable
    /// slide goes at skill 2. What remains is numbered from 0 again.
    /// </summary>
    [Theory]
    [InlineData(0, 1f, 2)]
    [InlineData(2, 1f, 1)]
    [InlineData(0, .25f, 3)]
    [InlineData(0, -1f, 2)]
    public void Skilled_players_and_loud_machines_see_fewer_slides(int skill, float volume, int expected)
    {
        var way = new LessonWay([new LearnSlideVolume(), new LearnSlideStaticInfo { skipHighLevel = true }, new LearnSlideStaticInfo()], skill, volume);

        Assert.Equal(expected, way.Slides.Count);
        Assert.Equal(Enumerable.Range(0, expected), way.Slides.Select(slide => slide.index));
    }

    [Fact]
    public void Back_also_returns_over_skipped_pages()
    {
        var way = new LessonWay(Enumerable.Range(0, 5).Select(_ => new LearnSlideStaticInfo()), 0, 1);

        Assert.True(way.GoOn());
        Assert.True(way.GoOn(2));
        Assert.Equal(3, way.Index);
        // From index 3, two steps would pass the last slide, 4, so the way refuses and stays.
        // Going back then lands on 1, the slide visited before, not on 2.
        Assert.False(way.GoOn(2));
        way.GoBack();
        Assert.Equal(1, way.Index);
        Assert.True(way.GoToLast());
        Assert.True(way.IsLast);
    }

    /// <summary>
    /// The drills are slides 1, 3 and 5. With a and b done, the lesson resumes at 4, right after b.
    /// If a is missing, or nothing is left to do, it starts at 0.
    /// </summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData("a", 2)]
    [InlineData("a b", 4)]
    [InlineData("b", 0)]
    [InlineData("a b c", 0)]
    public void An_unfinished_lesson_continues_where_the_player_left(string done, int expected)
    {
        LearnSlide Drill(string name) => new LearnSlideGame { annotationId = name };
        var way = new LessonWay([new LearnSlideStaticInfo(), Drill("a"), new LearnSlideVideo(), Drill("b"), new LearnSlideVideo(), Drill("c")], 0, 1);

        way.Resume(done.Split(' ').Contains);

        Assert.Equal(expected, way.Index);
        if (expected == 0) return;
        way.GoBack();
        Assert.Equal(expected - 1, way.Index);
    }

    [Fact]
    public void An_unfinished_lesson_does_not_skip_drills_that_repeat_earlier_ones()
    {
        var way = new LessonWay(new[] { "a", "b", "a", "b", "c" }.Select(name => new LearnSlideGame { annotationId = name }), 0, 1);

        // Slides 2 and 3 repeat names that are done, but only the first run of a and b is skipped,
        // so the result is 2 and not 4.
        way.Resume("ab".Contains);

        Assert.Equal(2, way.Index);
    }
}
