using System.Numerics;

namespace Quenta.Platform;

/// <summary>A finger on the screen, or the mouse while its main button is down.</summary>
public sealed class Pointer(int id)
{
    public int Id { get; } = id;

    /// <summary>Position on the stage, in design pixels from the top left corner.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Start { get; internal set; }

    /// <summary>Two for a double click.</summary>
    public int Clicks { get; internal set; } = 1;

    public bool IsCanceled { get; internal set; }

    /// <summary>Set by a view that drags something with the pointer: its parents can't take the pointer anymore.</summary>
    public bool IsHeld { get; set; }

    /// <summary>The view that receives the moves and the release.</summary>
    public View? Target { get; internal set; }
}
