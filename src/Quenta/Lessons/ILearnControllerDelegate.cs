using System.Collections;

namespace Quenta.Lessons;

/// <summary>The game around a lesson: it has the microphone, the highway and the pause menu.</summary>
public interface ILearnControllerDelegate
{
    /// <summary>The page is there and not yet seen. Whoever is to hear the player is told now.</summary>
    void LearnControllerWillShowPage(LearnPage page);

    void LearnControllerDidShowPage(LearnPage page);

    void LearnControllerWillHidePage(LearnPage page);

    void LearnControllerDidHidePage(LearnPage page);

    void LearnControllerDidPressPause();

    /// <summary>The screen is covered between two exercises of a trainer: the game shows what the player has earned.</summary>
    IEnumerator LearnControllerDidCover();

    /// <summary>The last page was passed, or the trainer has no further exercise.</summary>
    void LearnControllerDidFinish();
}
