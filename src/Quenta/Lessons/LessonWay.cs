using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>Where the player is on his way through the slides, and how he came there.</summary>
public sealed class LessonWay
{
    private const float LoudEnough = .25f;

    private readonly Stack<int> _before = new();

    public LessonWay(IEnumerable<LearnSlide> slides, int skillLevel, float volume)
    {
        Slides = [.. slides.Where(slide => !(slide.skipHighLevel && skillLevel > 1) && !(slide is LearnSlideVolume && volume is < 0 or > LoudEnough))];
        for (var i = 0; i < Slides.Count; i++) Slides[i].index = i;
    }

    /// <summary>Those that this player is shown.</summary>
    public IReadOnlyList<LearnSlide> Slides { get; }

    public int Index { get; private set; }

    public LearnSlide Slide => Slides[Index];

    public bool IsLast => Index == Slides.Count - 1;

    public bool IsFirst => _before.Count == 0;

    /// <summary>What the player is to do after this slide, for a film that shows it to him: a game, or all until the next film or game.</summary>
    public IReadOnlyList<LearnSlide> NextToPlay
    {
        get
        {
            var next = Slides.Skip(Index + 1).SkipWhile(slide => !IsPlayed(slide)).ToList();
            return next is [LearnSlideGame, ..] ? next[..1] : [.. next.TakeWhile(slide => slide is not (LearnSlideVideo or LearnSlideGame)).Where(IsPlayed)];

            static bool IsPlayed(LearnSlide slide) => slide is LearnSlideInteractive or LearnSlideGame or LearnSlidePiano or LearnSlideTuner;
        }
    }

    /// <summary>Who left in the middle goes on behind what he has played. What is done as a whole begins anew.</summary>
    /// <param name="isDone">Whether a drill was played well.</param>
    public void Resume(Predicate<string> isDone)
    {
        var played = Slides.Where(slide => DrillOf(slide).Length > 0).TakeWhile(slide => isDone(DrillOf(slide))).LastOrDefault();
        if (played is null || Slides.Skip(played.index + 1).All(slide => DrillOf(slide).Length == 0)) return;
        while (Index <= played.index) GoOn();
    }

    /// <summary>False at the end.</summary>
    public bool GoOn(int slides = 1)
    {
        if (slides > Slides.Count - 1 - Index) return false;
        _before.Push(Index);
        Index += slides;
        return true;
    }

    public bool GoToLast() => GoOn(Slides.Count - 1 - Index);

    /// <summary>What a slide has the player play; empty when its result isn't kept.</summary>
    public static string DrillOf(LearnSlide slide) => slide switch
    {
        LearnSlideGame game => game.annotationId,
        LearnSlideInteractive notes => notes.guitarConfig.notesAnnotationId,
        _ => "",
    };

    /// <summary>To the slide that was shown before, which lies further back where some were left out.</summary>
    public void GoBack() => Index = _before.Pop();
}
