namespace Quenta.Audio;

/// <summary>The results of the last ten seconds, and the selected note.</summary>
internal sealed class HeardPast
{
    public const int Length = 320;

    private readonly HeardMoment[] _moments = [.. Enumerable.Range(0, Length).Select(_ => new HeardMoment())];
    private int _count;

    /// <summary>The index of the note whose strength is shown over time.</summary>
    public int Note { get; set; } = 40 - DetectionOutput.LowestPitch;

    /// <summary>From the oldest to the newest.</summary>
    public HeardMoment this[int index] => _moments[(_count + index) % Length];

    public HeardMoment Newest => this[Length - 1];

    public void Add(DetectionOutput heard) => _moments[_count++ % Length].Copy(heard);
}
