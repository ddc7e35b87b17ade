namespace Quenta.Platform;

/// <summary>What the loudspeakers were given: one channel of 16,000 samples a second, in step with the microphone.</summary>
public interface IPlayedSound
{
    /// <summary>
    /// Copies as many samples as the microphone has brought meanwhile. False when they don't follow on those before, so that all
    /// that is played from now on is heard earlier or later than it was.
    /// </summary>
    bool Read(Span<float> samples);
}
