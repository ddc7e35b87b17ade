namespace Quenta.Game;

/// <summary>Implemented by the game. It is told of the player's choices in the pause menu, and asked whether the game is paused.</summary>
public interface IPauseMenuDelegate
{
    /// <summary>Asked before the menu pauses, opens something or leaves.</summary>
    bool PauseMenuCanTogglePause();

    /// <summary>Whether the player can start over.</summary>
    bool PauseMenuCanRestart();

    bool PauseMenuGameIsPaused();

    void PauseMenuDidPause();

    void PauseMenuDidResume();

    void PauseMenuDidRestart();

    void PauseMenuDidExit();

    void PauseMenuDidStartTimingTest();

    void PauseMenuDidPressTunerButton();

    /// <summary>The player has moved the speed slider. Changes by the game itself aren't reported.</summary>
    void PauseMenuDidChangeGameSpeed(int percentage);
}
