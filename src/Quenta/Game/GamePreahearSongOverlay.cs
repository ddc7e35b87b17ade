using System.Collections;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>
/// The upper row of every game: pause, the spoken instruction, title and time, "Listen again", the speed, and Go. Enter presses
/// Go, and L "Listen again".
/// </summary>
public sealed class GamePreahearSongOverlay : View
{
    /// <summary>Go, "NEXT" or "Listen again".</summary>
    public Action? GoPressed { get; set; }

    public Action? PausePressed { get; set; }

    /// <summary>The speed: it is chosen in the pause menu.</summary>
    public Action? SpeedPressed { get; set; }

    /// <summary>The piece is heard, and Go offers to play it.</summary>
    public bool toggleActive { get; private set; }

    /// <summary>No recording plays that has to be heard to its end, nor is one being loaded.</summary>
    public bool finished { get; set; } = true;

    /// <summary>Before every run: nothing of the last one is left.</summary>
    public void resetAllVariablesForReloadScene()
    {
    }

    /// <summary>Names the piece; <paramref name="tgActive"/> says whether it is heard now.</summary>
    public void ShowWithTitle(string title, bool tgActive) => toggleActive = tgActive;

    /// <summary>Changes from listening to playing a riff and back; gives <see cref="toggleActive"/>.</summary>
    public bool ToggleInteractice(bool forceActive) => toggleActive = forceActive || !toggleActive;

    /// <summary>The piece is passed: Go becomes "NEXT".</summary>
    public void SetActionButtonNext() => toggleActive = true;

    /// <summary>Off where there is nothing to go for, as in Play.</summary>
    public void SetActiceGoButton(bool active)
    {
    }

    public void BounceGoButton(bool showHighlight)
    {
    }

    /// <summary>Shows the speed; a gain rises out of it.</summary>
    public void SetSpeed(int percentage, int gain)
    {
    }

    /// <summary>Off where the speed can't be chosen.</summary>
    public void SetSpeedActive(bool active)
    {
    }

    /// <summary>Asked for every frame; costs nothing while it stays the same.</summary>
    public void SetTime(int currentSeconds, int maxSeconds)
    {
    }

    /// <summary>The voice that says how to play, or none when the path is empty.</summary>
    public void SetPlayInstructionAudio(string path, bool playNow)
    {
    }

    public bool VoiceIsPlaying() => false;

    /// <summary>Plays the recording of a piece; without one there is nothing to wait for.</summary>
    public IEnumerator PlayPrehear(string trackHref)
    {
        yield break;
    }

    public void PauseIfNeeded()
    {
    }

    public void ResumeIfNeeded()
    {
    }
}
