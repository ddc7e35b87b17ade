namespace Quenta.Audio;

/// <summary>The last ten seconds of hearing, and the note that is looked at more closely.</summary>
internal sealed class HeardPast
{
    public const int Length = 320;

    private readonly HeardMoment[] _moments = [.. Enumerable.Range(0, Length).Select(_ => new HeardMoment())];
    private int _count;

    /// <summary>Index of the note whose strength is drawn over time.</summary>
    public int Note { get; set; } = 40 - DetectionOutput.LowestPitch;

    /// <summary>The moments from the oldest to the newest.</summary>
    public HeardMoment this[int index] => _moments[(_count + index) % Length];

    public HeardMoment Newest => this[Length - 1];

    public void Add(DetectionOutput heard) => _moments[_count++ % Length].Copy(heard);
}
