namespace Quenta.Audio;

/// <summary>How far one string of the guitar is tuned.</summary>
public sealed class TunedString(string name)
{
    /// <summary>From this score on a string is in tune.</summary>
    public const int InTuneScore = 70;

    /// <summary>E, A, D, G, B or e.</summary>
    public string Name { get; } = name;

    /// <summary>Grows while the string sounds right, and falls otherwise.</summary>
    public int Score { get; internal set; }

    /// <summary>The tuner is at this string now.</summary>
    public bool IsHighlighted { get; internal set; }

    /// <summary>0 to 1: this string is played in place of the chosen one.</summary>
    public float Wrongness { get; internal set; }

    /// <summary>It was when it was last heard.</summary>
    public bool IsInTune { get; internal set; }
}
