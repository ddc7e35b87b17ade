namespace Quenta.Highway;

/// <summary>What the game says about the run. The highway only reads it.</summary>
public sealed class RunState
{
    public RunSetup Setup { get; set; } = new();

    /// <summary>Speed of the play line in percent of the sheet's tempo.</summary>
    public float actualGameSpeedPercentage = 100;

    /// <summary>The piece is heard, and the player's notes don't count.</summary>
    public bool isShowingPrehear;

    /// <summary>The camera moved in the last frame.</summary>
    public bool isMoving = true;

    /// <summary>The game has waited so long for a note that it helps; the note counts as late.</summary>
    public bool isLateWithInstantPauseMode;

    /// <summary>Whoever played by ear has given up: he sees the notes, and they no longer count.</summary>
    public bool isRetired;

    /// <summary>Frame time of the last judged note.</summary>
    public double lastNotePlayTime;
}
