namespace Quenta.Audio;

/// <summary>Receives the detector's result for each window.</summary>
public interface IHandler
{
    void Handle(DetectionOutput detectionOutput);
}
