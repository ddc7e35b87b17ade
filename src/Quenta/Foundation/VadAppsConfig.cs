namespace Quenta.Foundation;

/// <summary>Which editions this build contains.</summary>
public static class VadAppsConfig
{
    public static bool QUENTA_GUITAR { get; } = true;

    public static bool QUENTA_PIANO { get; } = true;

    /// <summary>The piano is only a link to the other edition's page.</summary>
    public static bool DISABLE_QUENTA_PIANO { get; } = false;

    /// <summary>No voice-overs with the piano.</summary>
    public static bool DISABLE_PIANO_VOICE { get; } = false;
}
