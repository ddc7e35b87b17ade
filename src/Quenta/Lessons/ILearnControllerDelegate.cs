using System.Collections;

namespace Quenta.Lessons;

/// <summary>The game around a lesson: it has the microphone, the highway and the pause menu.</summary>
public interface ILearnControllerDelegate
{
    /// <summary>The page exists but isn't visible yet. Set up here what will listen to the player.</summary>
    void LearnControllerWillShowPage(LearnPage page);

    void LearnControllerDidShowPage(LearnPage page);

    void LearnControllerWillHidePage(LearnPage page);

    void LearnControllerDidHidePage(LearnPage page);

    void LearnControllerDidPressPause();

    /// <summary>The screen is covered between two exercises of a trainer: the game shows what the player has earned.</summary>
    IEnumerator LearnControllerDidCover();

    /// <summary>The player has completed the last page, or the trainer has no more exercises.</summary>
    void LearnControllerDidFinish();
}
