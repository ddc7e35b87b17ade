/*
 * Shows the splash while loading and after a failure, and the scene trouble page; the splash
 * routines run through FrameTasks, so the methods return the view without waiting for them to
 * finish.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Startup;

namespace Quenta.Gallery.Pages;

public static class Content
{
    public static View Splash()
    {
        var splash = new Splash(Localized.String("MOTIVATIONAL_QUOTE_6"), showsBar: true);
        FrameTasks.Start(splash.Show());
        splash.Progress = .62f;
        return splash;
    }

    public static View SceneTrouble() => new SceneTrouble(isMenu: false);

    public static View SplashWithoutCatalogue()
    {
        var splash = new Splash("", showsBar: true);
        FrameTasks.Start(Fail());
        return splash;

        IEnumerator Fail()
        {
            // Show is yielded first, so the retry question is not asked until the runner resumes
            // this routine.
            yield return splash.Show();
            yield return splash.AskToRetry();
        }
    }
}
