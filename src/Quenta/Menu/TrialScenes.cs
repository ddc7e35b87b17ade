using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Two scenes to see that everything runs, until the onboarding and the menu take their place.</summary>
internal static class TrialScenes
{
    private static readonly UITransitionOverlay Cover = new();

    public static void Register()
    {
        Scenes.Register(nameof(VadScene.Tutorial), () => Make("Hear a note", "To the other scene", VadScene.Training, 52));
        Scenes.Register(nameof(VadScene.Training), () => Make("Hear another", "Back", VadScene.Tutorial, 59));
        Stage.Current.Lasting.Add(Cover);
    }

    private static Scene Make(string listen, string leave, VadScene next, int note)
    {
        var scene = new Scene();
        var source = scene.Own(new AudioSource());
        var clip = Sounds.Read($"sounds/piano/{note}.ogg");
        scene.Children =
        [
            new Night(),
            new Column
            {
                Anchor = Anchor.Middle, Gap = 24, Align = Align.Center,
                Children =
                [
                    new Label("Quenta", new TextStyle(64, 800)),
                    Choice(listen, () => source.PlayOneShot(clip)),
                    Choice(leave, () => CoroutineSingleton.Instance.StartTask(Change(next))),
                ],
            },
        ];
        return scene;
    }

    private static Button Choice(string text, Action clicked) => new()
    {
        Clicked = clicked, Width = 320, Height = 64, Background = Surface.Card,
        Children = [new Label(text, new TextStyle(20)) { Anchor = Anchor.Middle }],
    };

    private static IEnumerator Change(VadScene next)
    {
        yield return Cover.AnimateShow(.2f, showArt: false);
        yield return Scenes.Replace(VadSceneManager.NameForScene(next));
        yield return Cover.AnimateHide(.4f, showArt: false);
    }
}
