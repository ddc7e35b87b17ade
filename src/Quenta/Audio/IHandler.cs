namespace Quenta.Audio;

/// <summary>Receives what the detector hears, window by window.</summary>
public interface IHandler
{
    void Handle(DetectionOutput detectionOutput);
}
