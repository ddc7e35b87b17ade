namespace Quenta.Highway;

/// <summary>Something that lies along the highway.</summary>
public interface IHighwayObject
{
    float startPosition { get; }

    float endPosition { get; }
}

/// <summary>A stretch of the highway from top to bottom: a beat, the place where notes begin, or a pedal.</summary>
public sealed record BeatIndicatorObject(float startPosition, float width) : IHighwayObject
{
    public float endPosition => startPosition + width;

    /// <summary>1 dark to 3 bright; 0 for what is no beat.</summary>
    public int shade { get; init; }

    /// <summary>First of a pass.</summary>
    public bool isFirstBeat { get; init; }

    public bool isFirstBeatInMeasure { get; init; }
}

/// <summary>A chord's name above the strings, with tags for raised parts.</summary>
public sealed record ChordObject(string text, float startPosition) : IHighwayObject
{
    /// <summary>Room that a name may take.</summary>
    private const float Width = 3;

    public float endPosition => startPosition + Width;
}
