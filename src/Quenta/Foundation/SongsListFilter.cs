namespace Quenta.Foundation;

/// <summary>Which list the filter applies to.</summary>
public enum SongsListFilter
{
    Songs = 0,
    HerosJourney = 1,
}
