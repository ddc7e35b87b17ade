namespace Quenta.Platform;

/// <summary>
/// A flat world before a camera that moves sideways. y points up, 0 is the middle of the view. In every window between
/// 4:3 and 2:1 it is 18 units wide, so the same things are in sight.
/// </summary>
public abstract class World : SpriteView
{
    private const float Breadth = 18;
    private const float LeastHeight = 9;
    private const float MostHeight = 13.5f;

    /// <summary>Design pixels in a unit, where the view is as large as the smallest stage.</summary>
    public static readonly float Unit = Stage.DesignSize.Width / Breadth;

    protected World()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>What the middle of the view looks at.</summary>
    public float CameraX { get; set; }

    /// <summary>Height of what is in sight, in units.</summary>
    public float SightHeight => Size.IsEmpty ? LeastHeight : Math.Clamp(Breadth * Size.Height / Size.Width, LeastHeight, MostHeight);

    /// <summary>Width of what is in sight, in units.</summary>
    public float SightWidth => Size.IsEmpty ? Breadth : SightHeight * Size.Width / Size.Height;

    /// <inheritdoc/>
    protected sealed override float Zoom => Size.IsEmpty ? 1 : Size.Height / SightHeight / Unit;

    private protected sealed override float Camera => CameraX;
}
