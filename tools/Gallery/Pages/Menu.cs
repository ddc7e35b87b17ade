/*
 * Opens the real menu on the catalogue with saved scores, then clicks through it to reach a
 * screen. The pages differ in the tab, an action to run on the menu and the words of the buttons
 * to press. They meet in the private Open with four parameters, which writes the global state and
 * returns an Opening. Once that is on the stage, Play builds the menu, lets it settle, runs the
 * action and presses the buttons.
 */
using System.Collections;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>The menu with the real songs, for a player with some progress.</summary>
public static class Menu
{
    public static View Songs() => Open();

    public static View SongsFilter() => Open("Levels", "4", "4", "2");

    public static View SongDetail() => Open("Twinkle, Twinkle, Little Star", "Memory", "Play");

    public static View SongOnTheRight() => Open("When the Saints Go Marching In");

    public static View Drills() => Open("Down the Stairs", "Go");

    public static View Lesson() => Step("lesson", ContentOffer.OfLesson);

    public static View FastExercise() => Step("exercises_speed", exercise => ContentOffer.OfExercise(exercise, GameMode.Speed));

    public static View GuitarOrPiano()
    {
        // Set before Open, so that the menu finds it when it is created.
        GameInfo.showSelectInstrument = true;
        return Open(NavigationInfo.View.HerosJourney, _ => { });
    }

    /// <summary>
    /// Passing asksNothing as false marks the game mode popup as not yet seen, while the other
    /// pages mark it as seen.
    /// </summary>
    public static View RealOrVirtual() => Open(NavigationInfo.View.HerosJourney, _ => { }, asksNothing: false, []);

    /// <summary>The first step of this kind on the course, beside the first song.</summary>
    private static View Step(string kind, Func<HJChallenge, ContentOffer> offer) => Open(NavigationInfo.View.SongsList, menu =>
        menu.Find<SelectedContentViewPopup>()!.Open(offer(APIClientSingleton.Instance.HJList().Challenges.First(challenge => challenge.challengeType == kind)), menu.Find<SongView>()));

    private static View Open(params string[] presses) => Open(NavigationInfo.View.SongsList, _ => { }, presses);

    /// <param name="presses">The buttons to click, one after the other.</param>
    internal static View Open(NavigationInfo.View tab, Action<View> begin, params string[] presses) => Open(tab, begin, asksNothing: true, presses);

    private static View Open(NavigationInfo.View tab, Action<View> begin, bool asksNothing, string[] presses)
    {
        NavigationInfo.displayView = tab;
        var catalogue = Catalogue.Read();
        // The data, the seen flags and the scores are all in place before the menu exists, because
        // Play creates it only after the opening.
        APIClientSingleton.Instance.SetData(catalogue);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasSeenGameModePopup(asksNothing);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        Score("song.2744", new AnnotationScore { practice = 100, play = 100, score = 19200, mem = 100 });
        Score("song.1922", new AnnotationScore { practice = 64 });
        Score("song.2640", new AnnotationScore { practice = 100 }, ".drill.0");
        // Points are added only while there are none, so opening several menu pages in one run
        // doesn't pile them up.
        if (GameInfo.currentXP == 0) VadPlayerPrefs.AddToTotalExercisePoints(35, 160);
        return new Popups.Opening { Anchor = Anchor.Fill, Opened = view => view.StartTask(Play(view, begin, presses)) };
    }

    private static void Score(string song, AnnotationScore score, string drill = "")
    {
        // The id decides what the score belongs to: "song.2640" with ".drill.0" becomes
        // "song.2640.annotation.0.drill.0", and without a drill it is the whole annotation.
        score.id = $"{song}.annotation.0{drill}";
        VadPlayerPrefs.PatchAnnotationScore(score, AnnotationScoreType.None);
    }

    private static IEnumerator Play(View view, Action<View> begin, string[] presses)
    {
        var menu = view.Add(new MenuController());
        menu.SwitchOn();
        menu.DidBecomeActive();
        // The action and the presses search the menu for its views, so it gets a second to build
        // them.
        yield return Wait.Seconds(1);
        begin(menu);
        foreach (var words in presses)
        {
            menu.Press(words);
            // Lets the screen react before the next press looks for its button. Two presses happen
            // about 1 and 1.3 seconds after the menu is added.
            yield return Wait.Seconds(.3);
        }
    }
}
