using System.Collections;
using Quenta.Audio;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// What the game scene plays: a song or a lesson. The scene provides frames, the microphone and the pause menu; the performance decides
/// everything else, including what follows.
/// </summary>
internal interface IPerformance
{
    /// <summary>The current setup. It is replaced when the player changes an option, or when the delay of sounds changes.</summary>
    RunSetup Setup { get; set; }

    /// <summary>False during transitions.</summary>
    bool CanPause { get; }

    /// <summary>The pause menu offers to start over.</summary>
    bool CanRestart { get; }

    /// <summary>The player can play something, now or after the pause.</summary>
    bool Listens { get; }

    /// <summary>Something is to be played now, and nobody else is playing or speaking.</summary>
    bool IsPlayersTurn => false;

    /// <summary>A note has counted on this page, or in this run.</summary>
    bool HasHeardPlayer => false;

    /// <summary>The piece is played or listened to, so the time counts.</summary>
    bool IsGoingOn { get; }

    /// <summary>The player has done enough to earn XP for the time since the start.</summary>
    bool HasEarned { get; }

    /// <summary>The player would get these XP if the run ended now. A song that is played for the first time earns nothing until its end.</summary>
    bool EarnsXP => HasEarned;

    /// <summary>The player has played something, so the position on the course moves here.</summary>
    bool HasPlayed => HasEarned;

    /// <summary>Called once, while the scene is covered. Uncover it when everything is ready.</summary>
    IEnumerator Begin();

    /// <summary>Called once a frame, unless the game is paused.</summary>
    void Step();

    /// <summary>Receives the detector's result for each window.</summary>
    void Hear(DetectionOutput heard);

    void Pause(bool isPaused);

    /// <summary>The player has pressed Go.</summary>
    void Go();

    void ChooseTempo(int percentage);

    /// <summary>The player is about to open the tuner.</summary>
    void WillShowTuner()
    {
    }

    /// <summary>The player wants to start over.</summary>
    void Restart();

    /// <summary>The player leaves. Saves what was earned, and opens the menu.</summary>
    void Exit();

    /// <summary>The program ends or restarts, so there is only time to save what was earned.</summary>
    void Close();
}
