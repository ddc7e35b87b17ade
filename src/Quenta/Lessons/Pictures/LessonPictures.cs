using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>The drawn pictures of the lessons, by the names that the slides use.</summary>
public static class LessonPictures
{
    private static readonly Dictionary<string, Func<View>> All = [];

    /// <summary>Fills the page behind its title, in the numbers of a page of 1280 x 720. None when there is no such picture.</summary>
    public static View? Of(string imagePngPath) => All.GetValueOrDefault(Path.GetFileNameWithoutExtension(imagePngPath))?.Invoke();
}
