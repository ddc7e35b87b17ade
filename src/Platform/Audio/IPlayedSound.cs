namespace Quenta.Platform;

/// <summary>The loudspeakers' sound: one channel at 16,000 samples a second, in step with the microphone.</summary>
public interface IPlayedSound
{
    /// <summary>
    /// Copies as many samples as the microphone has recorded since the last call. False if they don't continue the previous ones:
    /// from then on, the delay between playing and hearing is a different one.
    /// </summary>
    bool Read(Span<float> samples);
}
