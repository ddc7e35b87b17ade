namespace Quenta.Audio;

/// <summary>The state of one guitar string in the tuner.</summary>
public sealed class TunedString(string name)
{
    /// <summary>With at least this score, a string is in tune.</summary>
    public const int InTuneScore = 70;

    /// <summary>E, A, D, G, B or e.</summary>
    public string Name { get; } = name;

    /// <summary>Rises while the string has the right pitch, and otherwise falls.</summary>
    public int Score { get; internal set; }

    /// <summary>The tuner is working on this string.</summary>
    public bool IsHighlighted { get; internal set; }

    /// <summary>From 0 to 1. Rises when this string is played instead of the selected one.</summary>
    public float Wrongness { get; internal set; }

    /// <summary>The string was in tune when it was last heard.</summary>
    public bool IsInTune { get; internal set; }
}
