using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>What the game says about the run. The highway only reads it.</summary>
public sealed class RunState
{
    /// <summary>Speed of the play line in percent of the sheet's tempo.</summary>
    public float actualGameSpeedPercentage = 100;

    /// <summary>The piece is heard, and the player's notes don't count.</summary>
    public bool isShowingPrehear;

    /// <summary>The camera moved in the last frame.</summary>
    public bool isMoving = true;

    /// <summary>The game has waited so long for a note that it helps; the note counts as late.</summary>
    public bool isLateWithInstantPauseMode;

    /// <summary>Holds judging while a trainer's page gives way to the highway.</summary>
    public bool waitForTransition;

    /// <summary>Nothing is played before the player was offered the latency test.</summary>
    public bool hasSeenTimingTest;

    /// <summary>Frame time of the last judged note.</summary>
    public double lastNotePlayTime;

    /// <summary>Notes are looked for ahead of the next one too: the highway does not wait for the player.</summary>
    internal static bool RunsOn => GameInfo.playMode == PlayMode.Play || GameInfo.isRiffMode;
}
