namespace Quenta.Game;

/// <summary>Whoever runs the game: told of what the player chooses in the pause menu, and asked whether the game is paused.</summary>
public interface IPauseMenuDelegate
{
    /// <summary>Asked before the menu pauses, opens something or leaves.</summary>
    bool PauseMenuCanTogglePause();

    /// <summary>What is played can begin anew.</summary>
    bool PauseMenuCanRestart();

    bool PauseMenuGameIsPaused();

    void PauseMenuDidPause();

    void PauseMenuDidResume();

    void PauseMenuDidRestart();

    void PauseMenuDidExit();

    void PauseMenuDidStartTimingTest();

    void PauseMenuDidPressTunerButton();

    /// <summary>The player has moved the speed slider. What the game itself sets isn't told.</summary>
    void PauseMenuDidChangeGameSpeed(int percentage);
}
