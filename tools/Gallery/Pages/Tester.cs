/*
 * Shows the tester's menu and the views that can be reached from it. Nearly all entries are a list
 * of button texts handed to Over, which opens the program's menu at HerosJourney, adds a
 * TesterMenu and has the buttons pressed in that order. The texts must match what the buttons say,
 * so renaming a button in the menu means changing it here too. SeldomNotices does without the menu
 * and starts its notices directly.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Tester;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>The tester's menu, above the program's own.</summary>
public static class Tester
{
    /// <summary>
    /// With no presses the menu stays as it first opens.
    /// </summary>
    public static View Actions() => Over();

    public static View Views() => Over("Views");

    public static View AllInstruments() => Over("Views", "All instruments");

    public static View MelodyOrRhythm() => Over("Views", "Melody or rhythm");

    /// <summary>
    /// The last text is put together from the number and the localized words, so that it matches
    /// the button in whichever language is set.
    /// </summary>
    public static View DailyGoal() => Over("Views", "Daily goal", $"40 {Localized.String("DAILY_GOAL_EXERCISES_PER_DAY")}");

    public static View WeeklyGoal() => Over("Views", "Weekly goal");

    public static View Stars() => Over("Views", "Stars for the program");

    public static View CreateAccount() => Over("Views", "Invitation to have an account");

    public static View Introduction() => Over("Views", "Introduction");

    public static View Genres() => Over("Views", "Which music do you like?", "Blues", "Jazz");

    /// <summary>
    /// Next is pressed twice, which leads two steps past the first mode.
    /// </summary>
    public static View LetsGoModes() => Over("Views", "Modes of Let's Go", "Next", "Next");

    public static View Necks() => Over("Views", "Necks of the lessons");

    public static View CourseInRows() => Over("Views", "Course in rows");

    public static View PickedChallenge() => Over("Views", "Course in rows", "Down the Stairs");

    public static View Chords() => Over("Views", "Songs with chords");

    public static View SongWithChords() => Over("Views", "Songs with chords", "When the Saints Go Marching In");

    public static View GoalsOfDays() => Over("Views", "Goals of the last days");

    public static View GoalsOfWeeks() => Over("Views", "Goals of the last weeks");

    /// <summary>In the program they appear one at a time.</summary>
    public static View SeldomNotices()
    {
        // Each notice is its own object because all four run at the same time, one task each. They
        // are placed 300 apart, from 48 to 948, and are already children of the page when their
        // tasks start.
        SeldomNotice speed = new(), mastered = new(), insanity = new();
        SpecialModeTransition rhythm = new();
        return new Popups.Opening
        {
            Anchor = Anchor.Fill,
            Opened = view =>
            {
                view.StartTask(speed.ShowSpeed(80, 85));
                view.StartTask(mastered.ShowAchievement("Traditional — Greensleeves", GameMode.Mastery));
                view.StartTask(insanity.ShowAchievement("Traditional — Greensleeves", GameMode.Insanity));
                view.StartTask(rhythm.ShowRhythmTransition());
            },
            Children = [new Night(), Game.Place(48, speed), Game.Place(348, mastered), Game.Place(648, insanity), Game.Place(948, rhythm)],
        };
    }

    /// <param name="presses">The buttons to click, one after the other.</param>
    private static View Over(params string[] presses) => Menu.Open(NavigationInfo.View.HerosJourney, menu => menu.Add(new TesterMenu()), presses);
}
