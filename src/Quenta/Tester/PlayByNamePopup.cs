/*
 * Takes a name from the player, lets DirectPlay find what it stands for, and runs that. The Play
 * button and submitting the field do the same. If nothing is found, the popup stays open and shows
 * the reason in place of its text.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Plays anything that the command line option can play.</summary>
public sealed class PlayByNamePopup : SmallPopup
{
    private readonly StringField _name = new("Name");

    public PlayByNamePopup()
    {
        Title = "Play by name";
        Text = "Such as song.86, HJChallengeForLearn3, or the file of a score.";
        HasCross = true;
        _name.Field.Submitted = Play;
        Controls = [_name, new PushButton("Play") { Clicked = Play }];
    }

    public override void ShowAnimated()
    {
        base.ShowAnimated();
        _name.Field.Focus();
    }

    /// <summary>
    /// A name of nothing but spaces is ignored without a message. The task is started on the
    /// singleton and not on the popup, which hides itself as the first step of that task.
    /// </summary>
    private void Play()
    {
        var name = _name.Text.Trim();
        if (name.Length == 0) return;
        if (DirectPlay.Find(name, out var trouble) is { } run) CoroutineSingleton.Instance.StartTask(Leave(run));
        else
        {
            Text = RichText.Escape(trouble);
            _name.Wrong = "";
            _name.Focus();
        }
    }

    /// <summary>
    /// The popup and the microphone are out of the way before the run begins. The menu scene is
    /// switched off after it, and just if the game scene is there and enabled, so that a run that
    /// didn't open the game leaves the menu usable.
    /// </summary>
    private IEnumerator Leave(IEnumerator run)
    {
        Hide();
        AudioController.StopMic();
        yield return run;
        if (VadSceneManager.GetScene(VadScene.Game) is { Enabled: true }) VadSceneManager.Instance.SetMenuSceneInactive();
    }
}
