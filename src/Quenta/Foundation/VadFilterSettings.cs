namespace Quenta.Foundation;

/// <summary>The filter of the song lists.</summary>
public sealed class VadFilterSettings
{
    public static VadFilterSettings Instance { get; } = new();

    public GuitarPlaystyle playstyle { get; set; }

    public SongDifficulty difficulty { get; set; } = new(1, 9);
}
