using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Finds what a film slide shows.</summary>
public static class Films
{
    /// <summary>The film of that name. Null when it can't be shown, and the lesson goes on without it.</summary>
    /// <param name="slide">Names the film.</param>
    /// <param name="next">What the player is to do after it; none at the end of a lesson.</param>
    public static Task<IFilm?> Load(LearnSlideVideo slide, LearnSlide? next) =>
        Task.Run(() => (IFilm?)PictureFilm.Open($"{PathsInfo.InstrumentStreamingAssetsPath(slide.videoHref)}/{slide.videoHref}"));
}
