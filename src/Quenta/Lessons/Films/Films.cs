using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Finds the film of a slide: a film from the assets, or else a drawn one that shows what the player is to do next.</summary>
public static class Films
{
    /// <summary>Null if there is nothing to show; the lesson then goes on without a film.</summary>
    /// <param name="next">What the player is to do after the film; empty at the end of a lesson.</param>
    public static Task<IFilm?> Load(LearnSlideVideo slide, IReadOnlyList<LearnSlide> next)
    {
        var file = $"{PathsInfo.InstrumentStreamingAssetsPath(slide.videoHref)}/{slide.videoHref}";
        var instrument = GameInfo.instrument;
        var isPiano = instrument.Kind == Instrument.Piano;
        var tuned = next is [LearnSlideTuner { isTestStringPage: false } tuner, ..] ? tuner : null;
        var score = tuned is null ? FilmScore.Of(next) : null;
        return Task.Run<IFilm?>(() =>
        {
            if (PictureFilm.Open(file) is { } film) return film;
            if (tuned is not null) return TuningFilm.Of(tuned.stringNumber - 1);
            if (score is null) return null;
            var sound = FilmSound.Mix(score, isPiano);
            return isPiano ? new KeysFilm(score, sound) : instrument.IsOnScreen ? new ScreenNeckFilm(score, sound) : new NeckFilm(score, sound);
        });
    }
}
