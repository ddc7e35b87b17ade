namespace Quenta.Highway;

/// <summary>Information from the game about the current run. The highway only reads it.</summary>
public sealed class RunState
{
    public RunSetup Setup { get; set; } = new();

    /// <summary>The speed of the play line, in percent of the written tempo.</summary>
    public float actualGameSpeedPercentage = 100;

    /// <summary>The player is listening to the piece, so played notes don't count.</summary>
    public bool isShowingPrehear;

    /// <summary>The camera has moved in the last frame.</summary>
    public bool isMoving = true;

    /// <summary>The game has waited so long for a note that it offers help, and the note counts as late.</summary>
    public bool isLateWithInstantPauseMode;

    /// <summary>The player has given up playing by ear. The notes are visible, but no longer count.</summary>
    public bool isRetired;

    /// <summary>The game time of the last judged note.</summary>
    public double lastNotePlayTime;
}
