using Quenta.Content;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Tests.Lessons;

public class EveryLessonTests
{
    [Theory]
    [InlineData(Instrument.Guitar, false, 86)]
    [InlineData(Instrument.Guitar, true, 2)]
    [InlineData(Instrument.Piano, false, 20)]
    [InlineData(Instrument.Piano, true, 4)]
    public void RunsFromTheFirstPageToTheLast(Instrument instrument, bool isVirtual, int expected)
    {
        using var pupil = new Pupil(instrument, isVirtual);
        var lessons = Pupil.Lessons.ToList();
        Assert.Equal(expected, lessons.Count);
        var errors = ErrorLog.Count;
        var failures = new List<string>();
        foreach (var lesson in lessons)
        {
            pupil.Open(lesson);
            if (!pupil.LearnUntil(() => pupil.Lesson is null, 600))
            {
                failures.Add($"{lesson.id} stands still on page {pupil.Page?.learnSlide.index} of {pupil.Page?.GetType().Name}");
                break;
            }
            if (!lesson.IsCompleted()) failures.Add(lesson.id + " is not done");
        }
        Assert.True(failures.Count == 0, string.Join("\n", failures));
        Assert.Equal(errors, ErrorLog.Count);
    }
}
