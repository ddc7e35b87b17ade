namespace Quenta.Audio;

/// <summary>Decides which notes were struck and which ring.</summary>
public sealed class DetectionAlgorithm
{
    /// <summary>Only the strongest note can be struck or ring. Lessons on single notes switch it on.</summary>
    public static bool useTunerAlgoForDetection;
}
