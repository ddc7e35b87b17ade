using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Plays whatever the command line can: "song.86 drill", "HJChallengeForLearn3", the file of a score.</summary>
public sealed class PlayByNamePopup : SmallPopup
{
    private readonly StringField _name = new("Piece, lesson or file");

    public PlayByNamePopup()
    {
        Title = "Play by name";
        HasCross = true;
        _name.Field.Submitted = Play;
        Controls = [_name, new PushButton("Play") { Clicked = Play }];
    }

    public override void ShowAnimated()
    {
        base.ShowAnimated();
        _name.Field.Focus();
    }

    private void Play()
    {
        if (_name.Text.Trim() is { Length: > 0 } name) CoroutineSingleton.Instance.StartTask(Leave(name));
    }

    private IEnumerator Leave(string name)
    {
        Hide();
        AudioController.StopMic();
        yield return DirectPlay.Open(name);
        // An unknown name leads back to the menu.
        if (VadSceneManager.GetScene(VadScene.Game) is { Enabled: true }) VadSceneManager.Instance.SetMenuSceneInactive();
    }
}
