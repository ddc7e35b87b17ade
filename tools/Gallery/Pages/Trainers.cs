/*
 * Opens the trainers' menu, lessons and result screens on top of a practised player. Train comes
 * first on every path: it loads the catalogue and plays a set number of passed exercises per
 * trainer. After that, Menu clicks through the trainers' menu, Training begins a lesson with a
 * fresh TrainerRun, and the results pages put their figures into GameInfo before they create the
 * game-over controller. Catalogue, preferences and GameInfo are static, so this preparation has to
 * be done before the view is built. Fixed random seeds keep the chosen exercises repeatable.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Lessons;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>The trainers, for a player who has used them for some weeks.</summary>
public static class Trainers
{
    public static View Home() => Menu();

    public static View Detail() => Menu("Chord progressions", "Hearing");

    public static View Chords() => Training(LearnType.ChordsTraining);

    public static View ChordsOnScreen()
    {
        // Has to be set before Training, which runs Train and creates the lesson.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        return Training(LearnType.ChordsTraining);
    }

    public static View Scales() => Training(LearnType.ScalesTraining);

    public static View Fretboard() => Training(LearnType.NotesMemoryTraining);

    /// <summary>The first round is over, so the player has to remember the names.</summary>
    public static View FretboardByHeart() => new Popups.Opening
    {
        Anchor = Anchor.Fill, Children = [Training(LearnType.NotesMemoryTraining)], Opened = view => view.StartTask(PlayFirstRound(view.Find<LearnController>()!)),
    };

    public static View Ear() => Training(LearnType.EarTraining);

    /// <summary>
    /// A pages value above zero makes Training wrap the run so that only the last slide of each set
    /// is shown.
    /// </summary>
    public static View ImproviseChords() => Training(LearnType.RhythmImprovise, pages: 4);

    public static View ImproviseMelody() => Training(LearnType.MelodyImprovise, pages: 4);

    /// <summary>
    /// The single 8 arrives as an array with one level; entries that name no level pass an empty
    /// array, not null.
    /// </summary>
    public static View FullChords() => Training(LearnType.ChordIntervals, levels: 8);

    public static View Offer()
    {
        Train();
        return Popups.Open(new PromoteTrainerPopup(_ => { }), popup => popup.Ask());
    }

    public static View Results()
    {
        Train();
        var table = TrainingTable.Of(TrainerItem.Of(LearnType.ScalesTraining), GameMode.Normal);
        // Checks the rows at index 4 and 5. The rows are objects, so the change is also seen in
        // the twelve that are handed on below; the table needs at least six rows, while Take
        // accepts fewer than twelve.
        foreach (var row in table.tableCellInfos[4..6]) row.isChecked = true;
        GameInfo.SetTrainingGameOverInfo(new TrainingGameOverInfo(new TrainingResultCellInfo { trainingType = TrainingType.Scales, timeSeconds = 312, playCount = 214 }, [.. table.tableCellInfos.Take(12)]));
        return new TrainingGameOverController();
    }

    public static View ResultsByHeart()
    {
        Train();
        // This run is separate from the ones in Train, so the sum below covers just its five
        // exercises. Each needs NextSlides before Finish, even though the slides themselves are
        // not used.
        var run = new TrainerRun(new Learn { learnType = LearnType.ChordIntervals }, GameMode.Memory, new Random(2));
        for (var i = 0; i < 5; i++)
        {
            run.NextSlides();
            run.Finish(isPassed: true);
        }
        GameInfo.SetTrainingGameOverInfo(run.Results.Sum(seconds: 130));
        return new TrainingGameOverController();
    }

    private static void Train()
    {
        var catalogue = Catalogue.Read();
        APIClientSingleton.Instance.SetData(catalogue);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);
        // One generator serves all the trainers in turn, so changing a count or the order of the
        // list can also change what later trainers draw.
        var random = new Random(1);
        foreach (var (type, exercises) in ((LearnType, int)[])
            [(LearnType.ChordsTraining, 22), (LearnType.ScalesTraining, 12), (LearnType.RhythmRiff, 6), (LearnType.MelodyRiff, 14), (LearnType.ChordIntervals, 6), (LearnType.NotesMemoryTraining, 16), (LearnType.EarTraining, 24)])
        {
            var run = new TrainerRun(new Learn { learnType = type }, GameMode.Normal, random);
            // NextSlides moves the run on as well as returning slides, so it stands after the
            // count check: once the number is reached no further exercise is begun. A trainer that
            // runs out of slides early ends its loop there.
            for (var i = 0; i < exercises && run.NextSlides().Count > 0; i++) run.Finish(isPassed: true);
        }
    }

    private static View Menu(params string[] presses)
    {
        Train();
        // These marks say that the player has already seen the tuner and two popups, so that they
        // do not come up over the menu.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        NavigationInfo.displayView = NavigationInfo.View.Menu;
        return new Popups.Opening { Anchor = Anchor.Fill, Opened = view => view.StartTask(Play(view, presses)) };
    }

    private static IEnumerator Play(View view, string[] presses)
    {
        var menu = view.Add(new MenuController());
        menu.SwitchOn();
        menu.DidBecomeActive();
        // The menu gets a second to settle, and each press half a second, because the next button
        // may exist only after the previous one has been handled.
        yield return Wait.Seconds(1);
        foreach (var words in presses)
        {
            menu.Press(words);
            yield return Wait.Seconds(.5);
        }
    }

    private static IEnumerator PlayFirstRound(LearnController lesson)
    {
        // Runs once per frame until the page's walk is a NotesMemoryWalk past its first round.
        // Pages without a walk are simply waited out.
        while (lesson.GetCurrentPage() is not LearnInteractivePage { Walk: NotesMemoryWalk { IsFirstRound: false } })
        {
            if (lesson.GetCurrentPage() is LearnInteractivePage { Walk: { } walk })
            {
                var heard = DetectionOutput.Silence();
                // The arrays start at the lowest pitch that can be detected, so a note five above
                // it has index 5. Setting both strike and ringing makes it look like a note that
                // was just played.
                var key = walk.Current.FirstPitch - DetectionOutput.LowestPitch;
                heard.noteStrikes[key] = heard.noteRingings[key] = true;
                lesson.HandleDetectionOutput(heard);
            }
            yield return null;
        }
    }

    private static View Training(LearnType type, int pages = 0, params int[] levels)
    {
        Train();
        // Marks the introductions as seen, so that the lesson is not preceded by them.
        foreach (var seen in (Action<bool>[])[VadPlayerPrefs.SetHasSeenEarSlides, VadPlayerPrefs.SetHasSeenNotesMemorySlides, VadPlayerPrefs.SetHasSeenRhythmImproviseSlides, VadPlayerPrefs.SetHasSeenMelodyImproviseSlides])
            seen(true);
        var learn = new Learn { learnType = type, levels = levels };
        var lesson = new LearnController();
        return new Popups.Opening
        {
            Anchor = Anchor.Fill,
            Opened = _ => lesson.Begin(learn, "", new OnlyLast(new TrainerRun(learn, GameMode.Normal, new Random(2)), isImprovising: pages > 0)),
            Children = [lesson],
        };
    }

    /// <summary>A player who improvises already knows the chords, so only the last slide is shown.</summary>
    private sealed class OnlyLast(TrainerRun run, bool isImprovising) : ITrainer
    {
        public View Sign => run.Sign;

        public View Progress => run.Progress;

        /// <summary>
        /// When improvising, a set of slides is reduced to its last one, so the run must return at
        /// least one. Otherwise the list passes through unchanged, including an empty one.
        /// </summary>
        public IReadOnlyList<LearnSlide> NextSlides() => isImprovising ? [run.NextSlides()[^1]] : run.NextSlides();

        public void PageShown(LearnPage page) => run.PageShown(page);

        public void PageFinished(LearnPage page) => run.PageFinished(page);
    }
}
