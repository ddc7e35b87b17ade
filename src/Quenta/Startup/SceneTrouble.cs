/*
 * Gives the player a way on when a scene fails, instead of leaving a broken page. Watch installs
 * the handler that VadSceneManager and StartupManager call with the failed scene; it puts this
 * view on the stage, and Restart loads the startup scene and removes the view again.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Startup;

/// <summary>Replaces a scene that can't be shown. Its button restarts the program, which leads back to the menu.</summary>
public sealed class SceneTrouble : View
{
    /// <summary>
    /// Both captions lead to the same Restart. If the menu or the startup itself failed, "Back to
    /// the menu" would promise too much.
    /// </summary>
    internal SceneTrouble(bool isMenu)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        var back = new PushButton(isMenu ? Localized.String("STARTUP_RETRY", "Try again") : Localized.String("SCENE_FAILED_MENU", "Back to the menu")) { Clicked = Restart };
        var exit = new QuietButton(Localized.String("PAUSE_EXIT", "Exit")) { Ground = Ground.Panel, Clicked = () => Stage!.Quit() };
        Children = [new Night(), new Message { Controls = [back, exit] }];
    }

    /// <summary>From now on, handles every scene that fails.</summary>
    public static void Watch() => VadSceneManager.Instance.Failed = scene =>
    {
        // A further failure while the view is up adds no second one on top.
        if (Stage.Current.Lasting.Find<SceneTrouble>() is null) Stage.Current.Lasting.Add(new SceneTrouble(scene is VadScene.Menu or VadScene.Startup));
    };

    private void Restart()
    {
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
        Destroy();
    }

    private sealed class Message : SmallPopup
    {
        public Message() : base(new SnappedString())
        {
            Title = Localized.String("ERROR_TITLE", "That didn't work.");
            Text = Localized.String("SCENE_FAILED_TEXT", "This page can't be shown. Everything you've played is saved.");
            // Escaped because the text is rich text, and a path may contain characters that count
            // as markup.
            if (ErrorLog.Path is { } log) Text += "\n" + RichText.Escape(Localized.Format("SCENE_FAILED_LOG", "Details of what went wrong are in {0}", log));
        }

        /// <summary>
        /// Does nothing, so the message can't be closed without choosing one of its buttons.
        /// </summary>
        public override void OnCloseButtonPressed()
        {
        }

        protected override void OnStart() => Show();
    }
}
