using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Helps beginners who haven't played for a while: darkens everything except the next notes, and shows these on a small neck.</summary>
internal sealed class WaitingHelp(NotesController notes)
{
    private const double Patience = 5;
    private const float BrightestLine = .8f;
    private const float DarkestNight = 1;
    private const float Fall = 2;
    private const float Rise = 6;

    /// <summary>Call it once a frame while the player is playing.</summary>
    public void Step()
    {
        var state = notes.State;
        state.PlayLineAlpha = Math.Min(BrightestLine, state.PlayLineAlpha + FrameTime.Delta * 4);
        var isStuck = VadGameTime.TimeWithoutPause() - notes.RunState.lastNotePlayTime > Patience && notes.GetNextUnplayedNoteXPosition(mustBeWithinPlayLineRange: true) is not null;
        if (isStuck && !notes.Help.IsShowing) Show();
        else if (!isStuck && notes.Help.IsShowing) Hide();
        state.Darkness = Math.Clamp(state.Darkness + FrameTime.Delta * (isStuck ? Fall : -Rise), 0, DarkestNight);
    }

    private void Show()
    {
        var due = notes.GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true);
        if (due.Count == 0) return;
        foreach (var note in due) note.isBroughtToFront = true;
        notes.Help.ShowAnimated(due);
        notes.RunState.isLateWithInstantPauseMode = true;
    }

    private void Hide()
    {
        notes.Help.HideAnimated();
        notes.RunState.isLateWithInstantPauseMode = false;
        // The strip returns with the next note.
        notes.State.PlayLineAlpha = 0;
    }
}
