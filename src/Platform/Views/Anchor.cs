using System.Numerics;

namespace Quenta.Platform;

/// <summary>
/// The part of its parent that a view is attached to, in fractions of the parent's size. If both edges of an axis are equal, the
/// view has its own size along that axis; otherwise it stretches between them.
/// </summary>
public readonly record struct Anchor(float MinX, float MinY, float MaxX, float MaxY)
{
    public static readonly Anchor TopLeft = new(0, 0, 0, 0);
    public static readonly Anchor Top = new(.5f, 0, .5f, 0);
    public static readonly Anchor TopRight = new(1, 0, 1, 0);
    public static readonly Anchor MiddleLeft = new(0, .5f, 0, .5f);
    public static readonly Anchor Middle = new(.5f, .5f, .5f, .5f);
    public static readonly Anchor MiddleRight = new(1, .5f, 1, .5f);
    public static readonly Anchor BottomLeft = new(0, 1, 0, 1);
    public static readonly Anchor Bottom = new(.5f, 1, .5f, 1);
    public static readonly Anchor BottomRight = new(1, 1, 1, 1);

    /// <summary>The whole parent.</summary>
    public static readonly Anchor Fill = new(0, 0, 1, 1);

    /// <summary>As wide as the parent, along its top edge.</summary>
    public static readonly Anchor TopEdge = new(0, 0, 1, 0);
    public static readonly Anchor MiddleRow = new(0, .5f, 1, .5f);
    public static readonly Anchor BottomEdge = new(0, 1, 1, 1);
    public static readonly Anchor LeftEdge = new(0, 0, 0, 1);
    public static readonly Anchor MiddleColumn = new(.5f, 0, .5f, 1);
    public static readonly Anchor RightEdge = new(1, 0, 1, 1);

    internal bool StretchesX => MinX != MaxX;

    internal bool StretchesY => MinY != MaxY;

    /// <summary>A view anchored to a corner is positioned by that corner, a view anchored to the middle by its middle.</summary>
    internal Vector2 NaturalPivot => new((MinX + MaxX) / 2, (MinY + MaxY) / 2);
}

/// <summary>Distances to the four edges.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all)
    {
    }

    public Edges(float sides, float ends) : this(sides, ends, sides, ends)
    {
    }

    public float Horizontal => Left + Right;

    public float Vertical => Top + Bottom;

    public static implicit operator Edges(float all) => new(all);
}
