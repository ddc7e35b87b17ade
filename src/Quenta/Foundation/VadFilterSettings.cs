using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The filter of the song lists.</summary>
public sealed class VadFilterSettings
{
    public static VadFilterSettings Instance { get; } = new();

    public GuitarPlaystyle playstyle { get; set; }

    public SongDifficulty difficulty { get; set; } = new(1, 9);

    public SongsListFilter songsListFilter { get; private set; } =
        Device.Settings.GetInt("SongsListFilter") == 1 ? SongsListFilter.HerosJourney : SongsListFilter.Songs;

    public void SetSongsListFilter(SongsListFilter filter)
    {
        songsListFilter = filter;
        Device.Settings.SetInt("SongsListFilter", (int)filter);
    }
}
