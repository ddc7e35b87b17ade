using System.Collections;
using Quenta.Audio;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// What the game scene is there for: a song, or a lesson. The scene brings it time, the microphone and the pause menu; all else,
/// and where it leads when it is over, it decides itself.
/// </summary>
internal interface IPerformance
{
    /// <summary>What is played now. It is set anew when the player switches an option, or when sounds take another time.</summary>
    RunSetup Setup { get; set; }

    /// <summary>Not while it changes over to something else.</summary>
    bool CanPause { get; }

    /// <summary>The pause menu offers to begin anew.</summary>
    bool CanRestart { get; }

    /// <summary>There is something to play, now or as soon as the player goes on.</summary>
    bool Listens { get; }

    /// <summary>Something is heard or played: the time counts.</summary>
    bool IsGoingOn { get; }

    /// <summary>The player has done something that the time since the beginning may be paid for.</summary>
    bool HasEarned { get; }

    /// <summary>The player has done something himself: from now on his place on the course is here.</summary>
    bool HasPlayed => HasEarned;

    /// <summary>Once, behind the cover of the scene, which it lifts when all is ready.</summary>
    IEnumerator Begin();

    /// <summary>Once a frame, unless the game is paused.</summary>
    void Step();

    /// <summary>What was heard in one window of the microphone.</summary>
    void Hear(DetectionOutput heard);

    void Pause(bool isPaused);

    /// <summary>Go was pressed, which leads on.</summary>
    void Go();

    void ChooseTempo(int percentage);

    /// <summary>The player tunes his guitar meanwhile.</summary>
    void WillShowTuner()
    {
    }

    /// <summary>The player wants to begin anew.</summary>
    void Restart();

    /// <summary>The player leaves: what was earned is kept, and the menu comes.</summary>
    void Exit();

    /// <summary>The window was closed: there is only time to keep what was earned.</summary>
    void Close();
}
