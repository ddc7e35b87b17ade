/*
 * Lets the player try out the on-screen guitar over an empty sheet. The game controller runs Begin
 * as a task, which lays out the guitar behind the cover and then uncovers it, and afterward passes
 * pauses on to Pause. There is no run, so Step, Hear and Go have nothing to do, and the only way
 * on is Exit, which leads to the menu.
 */
using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The on-screen guitar without a piece. The player tries it out until leaving.</summary>
internal sealed class FreePlay(GameController game) : IPerformance
{
    /// <summary>
    /// Set by Exit and not cleared again: CanPause stays false from then on, so no pause can start
    /// on the way to the menu.
    /// </summary>
    private bool _isLeaving;

    public RunSetup Setup { get; set; } = new()
    {
        Instrument = new PlayerInstrument(IsOnScreen: true), Song = new Annotation { DisplyName = Localized.String("FREE_PLAY", "Free play") },
    };

    public bool CanPause => !_isLeaving;

    public bool CanRestart => false;

    /// <summary>
    /// The controller takes a performance that doesn't listen for a still picture, and would no
    /// longer ask for quick frames.
    /// </summary>
    public bool Listens => true;

    /// <summary>Trying out the guitar doesn't count as playing time.</summary>
    public bool IsGoingOn => false;

    public bool HasEarned => false;

    private NotesController Notes => game.Screen.Notes;

    public IEnumerator Begin()
    {
        game.EndPause();
        Notes.resetAllVariablesForReloadScene();
        Notes.Delegate = null;
        Notes.LayoutGuitar(new MusicSheet(), Setup);
        game.Screen.ShowWithoutRun();
        game.Screen.Bar.FitTo(Setup.Instrument);
        game.Screen.Bar.ShowWithTitle(Setup.Song.DisplyName, tgActive: false);
        game.Screen.Bar.SetHint(Localized.String("FREE_PLAY_HINT", "Press a fret, or strum on the right. Any letter key works like a click."));
        game.Screen.Bar.SetActiceGoButton(false);
        yield return game.Cover.AnimateHide(.4f);
        Pause(false);
    }

    public void Step()
    {
    }

    public void Hear(DetectionOutput heard)
    {
    }

    public void Pause(bool isPaused) => Notes.Prehear.pausePrehear = isPaused;

    public void Go()
    {
    }

    public void ChooseTempo(int percentage)
    {
    }

    public void Restart()
    {
    }

    public void Exit()
    {
        _isLeaving = true;
        game.StayOutOfFocus();
        game.StartTask(game.LoadMenu());
    }

    public void Close()
    {
    }
}
