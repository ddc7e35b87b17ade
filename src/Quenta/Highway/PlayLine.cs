namespace Quenta.Highway;

/// <summary>Where notes are due. It stands still before the camera, so it travels along the highway with it.</summary>
public sealed class PlayLine
{
    public const float Width = 1.4f;

    /// <summary>Place of the camera on the highway.</summary>
    public float Camera;

    /// <summary>From the camera to the left edge of the line.</summary>
    public float Offset;

    /// <summary>Its left edge on the highway.</summary>
    public float Position => Camera + Offset;

    /// <summary>A note is on time when it starts here at the moment it is heard.</summary>
    public float Center => Position + Width / 2;

    /// <summary>Units that it moves in a second, unless it waits.</summary>
    public float Speed = 1;

    /// <summary>How far the highway moves while a sound makes its way to the detector.</summary>
    public float Delay;

    /// <summary>A note is due when it starts here, so this is where the line is shown.</summary>
    public float VisibleCenter => Center + Delay;
}
