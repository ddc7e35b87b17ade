namespace Quenta.Platform;

/// <summary>
/// A flat world seen by a camera that moves sideways. y points up, and 0 is the middle of the view. In every window between 4:3 and
/// 2:1 it is 18 units wide, so that the same things are visible.
/// </summary>
public abstract class World : SpriteView
{
    private const float Breadth = 18;
    private const float LeastHeight = 9;
    private const float MostHeight = 13.5f;

    /// <summary>Design pixels per unit, when the view has the size of the smallest stage.</summary>
    public static readonly float Unit = Stage.DesignSize.Width / Breadth;

    protected World()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>The x coordinate at the middle of the view.</summary>
    public float CameraX { get; set; }

    /// <summary>Height of the visible part, in units.</summary>
    public float SightHeight => Size.IsEmpty ? LeastHeight : Math.Clamp(Breadth * Size.Height / Size.Width, LeastHeight, MostHeight);

    /// <summary>Width of the visible part, in units.</summary>
    public float SightWidth => Size.IsEmpty ? Breadth : SightHeight * Size.Width / Size.Height;

    /// <inheritdoc/>
    protected sealed override float Zoom => Size.IsEmpty ? 1 : Size.Height / SightHeight / Unit;

    private protected sealed override float Camera => CameraX;
}
