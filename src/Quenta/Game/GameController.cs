using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The game: one song, exercise or drill played.</summary>
public sealed class GameController : SceneController
{
}
