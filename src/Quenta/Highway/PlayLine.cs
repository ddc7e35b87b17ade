namespace Quenta.Highway;

/// <summary>The line where notes are due. It has a fixed place on the screen, so it moves along the highway with the camera.</summary>
public sealed class PlayLine
{
    public const float Width = 1.4f;

    /// <summary>The position of the camera on the highway.</summary>
    public float Camera;

    /// <summary>The distance from the camera to the left edge of the line.</summary>
    public float Offset;

    /// <summary>The left edge of the line on the highway.</summary>
    public float Position => Camera + Offset;

    /// <summary>A note is on time if it starts here at the moment of its detection.</summary>
    public float Center => Position + Width / 2;

    /// <summary>The speed in units per second when it isn't waiting.</summary>
    public float Speed = 1;

    /// <summary>How far the highway moves until a sound is detected.</summary>
    public float Delay;

    /// <summary>A note is due when it starts here, so the line is painted here.</summary>
    public float VisibleCenter => Center + Delay;
}
