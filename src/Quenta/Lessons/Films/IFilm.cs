using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>A film for <see cref="UIVideoPlayer"/>: a drawn scene, or one from the assets. The owner must dispose of it.</summary>
public interface IFilm : IDisposable
{
    /// <summary>In seconds.</summary>
    float Length { get; }

    /// <summary>The current picture. It fills the player's screen, which is 16:9.</summary>
    View Picture { get; }

    /// <summary>The complete sound. Null for a silent film.</summary>
    AudioClip? Sound { get; }

    /// <summary>Updates the picture to this time.</summary>
    void Show(double second);
}
