namespace Quenta.Foundation;

/// <summary>The scenes; their names here are those by which they are registered.</summary>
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
