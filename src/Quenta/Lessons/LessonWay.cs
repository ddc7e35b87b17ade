using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>The player's position in the slides of a lesson, and the way back.</summary>
public sealed class LessonWay
{
    private const float LoudEnough = .25f;

    private readonly Stack<int> _before = new();

    public LessonWay(IEnumerable<LearnSlide> slides, int skillLevel, float volume)
    {
        Slides = [.. slides.Where(slide => !(slide.skipHighLevel && skillLevel > 1) && !(slide is LearnSlideVolume && volume is < 0 or > LoudEnough))];
        for (var i = 0; i < Slides.Count; i++) Slides[i].index = i;
    }

    /// <summary>The slides for this player; some may be left out.</summary>
    public IReadOnlyList<LearnSlide> Slides { get; }

    public int Index { get; private set; }

    public LearnSlide Slide => Slides[Index];

    public bool IsLast => Index == Slides.Count - 1;

    public bool IsFirst => _before.Count == 0;

    /// <summary>A level test always starts with its first page.</summary>
    public bool IsTest => Slides.Any(slide => slide is LearnSlideInteractive { assessmentLevel: >= 0 });

    /// <summary>The highest level that a level test has found on this way; 0 until then.</summary>
    public int LevelFound { get; set; }

    /// <summary>The slides to play after this one, for a film that demonstrates them: a game, or all up to the next film or game.</summary>
    public IReadOnlyList<LearnSlide> NextToPlay
    {
        get
        {
            var next = Slides.Skip(Index + 1).SkipWhile(slide => !IsPlayed(slide)).ToList();
            // A string that is tuned just before a game isn't what the lesson is about.
            var tuned = next.TakeWhile(slide => slide is LearnSlideTuner).Count();
            if (next.ElementAtOrDefault(tuned) is LearnSlideGame or LearnSlideInteractive) next.RemoveRange(0, tuned);
            return next is [LearnSlideGame, ..] ? next[..1] : [.. next.TakeWhile(slide => slide is not (LearnSlideVideo or LearnSlideGame)).Where(IsPlayed)];

            static bool IsPlayed(LearnSlide slide) => slide is LearnSlideInteractive or LearnSlideGame or LearnSlidePiano or LearnSlideTuner;
        }
    }

    /// <summary>Continues after the last completed drill, for players who left in the middle. A completed lesson starts over.</summary>
    /// <param name="isDone">Whether the player has completed a drill.</param>
    public void Resume(Predicate<string> isDone)
    {
        var drills = Slides.Where(slide => DrillOf(slide).Length > 0).ToList();
        if (drills.All(slide => isDone(DrillOf(slide)))) return;
        // Some lessons repeat their drills, and it isn't known whether the repetitions were played, too.
        var known = new HashSet<string>();
        var played = drills.TakeWhile(slide => isDone(DrillOf(slide)) && known.Add(DrillOf(slide))).LastOrDefault();
        while (Index <= played?.index) GoOn();
    }

    /// <summary>False if there are no more slides. With 0, the same slide is shown once more.</summary>
    public bool GoOn(int slides = 1)
    {
        if (slides > Slides.Count - 1 - Index) return false;
        if (slides > 0) _before.Push(Index);
        Index += slides;
        return true;
    }

    public bool GoToLast() => GoOn(Slides.Count - 1 - Index);

    /// <summary>The drill that a slide plays; empty if its result isn't saved.</summary>
    public static string DrillOf(LearnSlide slide) => slide switch
    {
        LearnSlideGame game => game.annotationId,
        LearnSlideInteractive { assessmentLevel: < 0 } notes => notes.guitarConfig.notesAnnotationId,
        _ => "",
    };

    /// <summary>Returns to the previously shown slide, which may be further back if some were skipped.</summary>
    public void GoBack() => Index = _before.Pop();
}
