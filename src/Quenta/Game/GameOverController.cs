using Quenta.Platform;

namespace Quenta.Game;

/// <summary>The results of a song played, from <see cref="Foundation.GameInfo.gameOverInfo"/>, and the ways on.</summary>
public sealed class GameOverController : Scene
{
}
