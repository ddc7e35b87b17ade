namespace Quenta.Foundation;

/// <summary>The editions that this build includes.</summary>
public static class VadAppsConfig
{
    public static bool QUENTA_GUITAR { get; } = true;

    public static bool QUENTA_PIANO { get; } = true;

    /// <summary>The piano is only a link to the page of the other edition.</summary>
    public static bool DISABLE_QUENTA_PIANO { get; } = false;

    /// <summary>Turns off voice-overs for the piano.</summary>
    public static bool DISABLE_PIANO_VOICE { get; } = false;
}
