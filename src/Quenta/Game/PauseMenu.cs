using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The pause menu. It pauses nothing itself: its delegate does, and knows whether the game is paused.</summary>
public sealed class PauseMenu : VadPopup
{
    public PauseMenu() => ContentView = new View();

    public IPauseMenuDelegate? Delegate { get; set; }

    public IGameOptionsDelegate? OptionsDelegate { get; set; }

    /// <summary>A run begins: its title, the limits of the speed, and the delay in force.</summary>
    public void DidBecomeActive()
    {
    }

    /// <summary>Pauses if the game can be paused now, as the player's wish.</summary>
    public void OnPauseButtonPresed()
    {
        if (Delegate?.PauseMenuCanTogglePause() ?? true) Pause();
    }

    /// <summary>Pauses the game, and shows the menu.</summary>
    public void Pause()
    {
        Show();
        if (Delegate?.PauseMenuGameIsPaused() == false) Delegate.PauseMenuDidPause();
    }

    public void Resume()
    {
        Delegate?.PauseMenuDidResume();
        Hide();
    }

    /// <summary>Whether the speed can be chosen: in riffs only.</summary>
    public void SetSpeedSliderActive(bool active)
    {
    }

    /// <summary>Takes over a speed that the game has chosen, without telling the game of it.</summary>
    public void SetGameSpeedBarPercentage(int percentage)
    {
    }

    /// <summary>Shows the delay in force, as after a latency test.</summary>
    public void SetDetectionDelaySliderValue()
    {
    }
}
