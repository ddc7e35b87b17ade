namespace Quenta.Foundation;

/// <summary>Special rules for some pieces, mostly first lessons.</summary>
public sealed record SongRules
{
    public static readonly SongRules None = new();

    /// <summary>The charge fills faster, and is hard to lose.</summary>
    public bool HasEasyCharge { get; init; }

    /// <summary>The piece starts at its full tempo.</summary>
    public bool HasFullTempo { get; init; }

    public bool HasFastCharge { get; init; }

    /// <summary>The player can't choose the tempo.</summary>
    public bool HasFixedSpeed { get; init; }

    /// <summary>The notes wait for the player, although the piece has a rhythm.</summary>
    public bool Waits { get; init; }

    public static SongRules Of(string annotationId)
    {
        var song = SongNumber(annotationId);
        var hasFullTempo = HasFullTempoFrom(song);
        return new SongRules
        {
            HasFullTempo = hasFullTempo,
            HasEasyCharge = hasFullTempo || IsEasilyCharged(song),
            HasFastCharge = song == 2818,
            HasFixedSpeed = song is 534 or 2267 or 2657 or 2818,
            Waits = song is 2540 or 2542 && annotationId.Contains(".annotation.0.drill.0"),
        };
    }

    private static bool HasFullTempoFrom(int song) => song is 84 or 534 or 1922 or 1923 or 2006 or 2016 or 2108 or 2111
        or 2266 or 2267 or 2640 or 2642 or (>= 2646 and <= 2653) or 2657 or (>= 2661 and <= 2667) or 2673
        or (>= 2686 and <= 2694) or (>= 2720 and <= 2753) or 2755 or (>= 2767 and <= 2769) or 2793 or 2797 or 2798 or 2818;

    private static bool IsEasilyCharged(int song) => song is 86 or 500 or 656 or 1987 or 1997 or 2110
        or (>= 2128 and <= 2132) or 2540 or 2542 or 2544 or 2636 or (>= 2757 and <= 2762) or (>= 2770 and <= 2773)
        or 2794 or 2795;

    /// <summary>The number in an id such as "song.534.annotation.0.drill.2"; -1 for other ids.</summary>
    private static int SongNumber(string id) =>
        id.Split('.') is ["song", var number, ..] && int.TryParse(number, out var song) ? song : -1;
}
