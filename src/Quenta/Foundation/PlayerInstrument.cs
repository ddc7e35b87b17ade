namespace Quenta.Foundation;

/// <summary>The player's instrument.</summary>
/// <param name="Kind">Sets the sounds and the range of notes.</param>
/// <param name="IsOnScreen">It is played on the screen, so the microphone isn't needed.</param>
public sealed record PlayerInstrument(Instrument Kind = Instrument.Guitar, bool IsOnScreen = false)
{
    /// <summary>All of them, by the names that the command line uses.</summary>
    public static readonly IReadOnlyDictionary<string, PlayerInstrument> Named = new Dictionary<string, PlayerInstrument>(StringComparer.OrdinalIgnoreCase)
    {
        ["guitar"] = new(),
        ["piano"] = new(Instrument.Piano),
        ["screen-guitar"] = new(IsOnScreen: true),
        ["screen-piano"] = new(Instrument.Piano, IsOnScreen: true),
    };

    /// <summary>Shows notes on staves instead of tablature.</summary>
    public bool IsStandardNotation => Kind == Instrument.Piano;

    public bool IsVirtualGuitar => IsOnScreen && Kind == Instrument.Guitar;
}
