using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>How far one string of the guitar is tuned.</summary>
public sealed class TunedString(string name)
{
    /// <summary>From this score on a string is in tune.</summary>
    public const int InTuneScore = 70;

    private double _tunedAt = double.NegativeInfinity;

    /// <summary>E, A, D, G, B or e.</summary>
    public string Name { get; } = name;

    /// <summary>Grows while the string sounds right, and falls otherwise.</summary>
    public int Score { get; internal set; }

    /// <summary>The tuner is at this string now.</summary>
    public bool IsHighlighted { get; internal set; }

    /// <summary>0 to 1: this string is played in place of the chosen one.</summary>
    public float Wrongness { get; internal set; }

    /// <summary>For how long a string counts as in tune after it was last heard so.</summary>
    internal double SecondsInTune { get; set; } = 16;

    public bool IsInTune => FrameTime.Now - _tunedAt <= SecondsInTune;

    internal void SetInTune() => _tunedAt = FrameTime.Now;

    internal void SetOutOfTune() => _tunedAt = double.NegativeInfinity;
}
