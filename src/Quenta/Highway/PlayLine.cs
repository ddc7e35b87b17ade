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

    /// <summary>A note is on time when it starts here.</summary>
    public float Center => Position + Width / 2;
}
