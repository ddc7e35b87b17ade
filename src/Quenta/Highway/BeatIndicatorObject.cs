namespace Quenta.Highway;

/// <summary>Something with a position on the highway.</summary>
public interface IHighwayObject
{
    float startPosition { get; }

    float endPosition { get; }
}

/// <summary>A vertical stripe of the highway: a beat, the start of notes, or a held pedal.</summary>
public sealed record BeatIndicatorObject(float startPosition, float width) : IHighwayObject
{
    public float endPosition => startPosition + width;

    /// <summary>From 1 for dark to 3 for bright; 0 if it isn't a beat.</summary>
    public int shade { get; init; }

    /// <summary>The first beat of a pass.</summary>
    public bool isFirstBeat { get; init; }

    public bool isFirstBeatInMeasure { get; init; }
}

/// <summary>The name of a chord above the strings. Tags mark raised parts.</summary>
public sealed record ChordObject(string text, float startPosition) : IHighwayObject
{
    /// <summary>The room reserved for a name.</summary>
    private const float Width = 3;

    public float endPosition => startPosition + Width;
}
