using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Which keys of the computer play the piano. They count by their place: the lower row of letters has white keys, the row
/// above it the black ones between them; the upper row of letters goes on, with the digits above it.
/// </summary>
public sealed class ComputerKeys
{
    // An octave lies under seven keys, unless the piece needs more than these rows have then.
    private const int LowerRow = 7;

    private static readonly Key[] Lower = [Key.Z, Key.X, Key.C, Key.V, Key.B, Key.N, Key.M, Key.Comma, Key.Period, Key.Slash];
    private static readonly Key[] AboveLower = [Key.S, Key.D, Key.F, Key.G, Key.H, Key.J, Key.K, Key.L, Key.Semicolon, Key.Quote];
    private static readonly Key[] Upper = [Key.Q, Key.W, Key.E, Key.R, Key.T, Key.Y, Key.U, Key.I, Key.O, Key.P, Key.LeftBracket, Key.RightBracket];
    private static readonly Key[] AboveUpper = [Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8, Key.D9, Key.D0, Key.Minus, Key.Equals];

    private readonly Dictionary<Key, int> _pitches = [];
    private readonly Dictionary<int, Key> _keys = [];

    /// <param name="range">The piano's keys.</param>
    /// <param name="needed">Those that the piece needs. Where there are not enough letters for all, the others go without.</param>
    public ComputerKeys(KeyRange range, IReadOnlySet<int> needed)
    {
        List<int> whites = [.. Enumerable.Range(range.First, range.Last - range.First + 1).Where(pitch => !KeyRange.IsBlack(pitch))];
        if (whites.Count > Lower.Length + Upper.Length) whites = [.. needed.Select(pitch => KeyRange.IsBlack(pitch) ? pitch - 1 : pitch).Distinct().Order()];
        var lower = whites.Count <= LowerRow + Upper.Length - 2 ? LowerRow : Lower.Length;
        foreach (var (key, white) in ((Key[])[.. Lower[..lower], .. Upper]).Zip(whites)) Give(key, white);
        foreach (var (key, white) in ((Key[])[.. AboveLower[..lower], .. AboveUpper]).Zip(whites))
            if (KeyRange.IsBlack(white + 1) && white < range.Last) Give(key, white + 1);

        void Give(Key key, int pitch)
        {
            _pitches[key] = pitch;
            _keys[pitch] = key;
        }
    }

    /// <summary>The pitch that a key plays; null for all others.</summary>
    public int? PitchOf(Key place) => _pitches.TryGetValue(place, out var pitch) ? pitch : null;

    /// <summary>The key that plays a pitch, when there is one.</summary>
    public Key? KeyOf(int pitch) => _keys.TryGetValue(pitch, out var key) ? key : null;
}
