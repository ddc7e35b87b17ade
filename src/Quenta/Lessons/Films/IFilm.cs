using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>What a <see cref="UIVideoPlayer"/> plays: a drawn scene, or a film from the assets. Its owner disposes of it.</summary>
public interface IFilm : IDisposable
{
    /// <summary>In seconds.</summary>
    float Length { get; }

    /// <summary>Shows one moment. It is as large as the player, whose screen is 16 : 9.</summary>
    View Picture { get; }

    /// <summary>All that is heard, from the first moment on. Null for a silent film.</summary>
    AudioClip? Sound { get; }

    /// <summary>Has the picture show another moment.</summary>
    void Show(double second);
}
