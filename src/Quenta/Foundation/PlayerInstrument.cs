namespace Quenta.Foundation;

/// <summary>What the player plays on.</summary>
/// <param name="Kind">Which sounds it has, and which notes.</param>
/// <param name="IsOnScreen">It is played on the screen, and nothing has to be heard.</param>
public sealed record PlayerInstrument(Instrument Kind = Instrument.Guitar, bool IsOnScreen = false)
{
    /// <summary>Notes on staves instead of tablature.</summary>
    public bool IsStandardNotation { get; init; } = Kind == Instrument.Piano;

    public bool IsVirtualGuitar => IsOnScreen && Kind == Instrument.Guitar;
}
