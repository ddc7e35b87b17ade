namespace Quenta.Foundation;

/// <summary>The scenes, with the names under which they are registered.</summary>
public enum VadScene
{
    Menu = 0,
    Tuner = 1,
    Game = 2,
    GameOver = 3,
    Training = 4,
    Tutorial = 5,
    Startup = 6,
    GameOverTraining = 7,
}
