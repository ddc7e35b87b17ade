namespace Quenta.Foundation;

/// <summary>A range of difficulties, both ends included.</summary>
public record struct SongDifficulty(int min, int max);
