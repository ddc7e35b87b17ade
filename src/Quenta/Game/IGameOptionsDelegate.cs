namespace Quenta.Game;

/// <summary>Whoever runs the game: told of each switch in the options. What they show stands in the play state and the settings.</summary>
public interface IGameOptionsDelegate
{
    void GameOptionsDidToggleHideNotes(bool active);

    void GameOptionsDidToggleSurvivalMode(bool active);

    void GameOptionsDidToggleMetronome(bool active);

    void GameOptionsDidToggleBouncingBall(bool active);

    void GameOptionsDidToggleTimingLine(bool active);

    void GameOptionsDidToggleMuteMusic(bool active);
}
