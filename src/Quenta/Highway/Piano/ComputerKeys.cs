using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Assigns computer keys to the piano. Only their position counts, not the keyboard's language: the lower letter row plays white keys,
/// and the row above it the black keys in between. The upper letter row continues, with the digits above it. Each row starts with a C,
/// the upper one with middle C if the piece allows it, so that keys keep their letters from piece to piece.
/// </summary>
public sealed class ComputerKeys
{
    // Seven letters of the lower row make an octave. If the piece needs more keys, the whole row is used.
    private const int LowerRow = 7;

    /// <summary>The number of white keys on an octave of the lower row and the letters of the upper row.</summary>
    private const int TwoRows = 17;

    /// <summary>Possible notes for the lowest letter, in order of preference: first the C below middle C, then its neighbors.</summary>
    private static readonly int[] Beginnings = [48, 60, 36, 72, 24];

    private static readonly Key[] Lower = [Key.Z, Key.X, Key.C, Key.V, Key.B, Key.N, Key.M, Key.Comma, Key.Period, Key.Slash];
    private static readonly Key[] AboveLower = [Key.S, Key.D, Key.F, Key.G, Key.H, Key.J, Key.K, Key.L, Key.Semicolon, Key.Quote];
    private static readonly Key[] Upper = [Key.Q, Key.W, Key.E, Key.R, Key.T, Key.Y, Key.U, Key.I, Key.O, Key.P, Key.LeftBracket, Key.RightBracket];
    private static readonly Key[] AboveUpper = [Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8, Key.D9, Key.D0, Key.Minus, Key.Equals];

    private readonly Dictionary<Key, int> _pitches = [];
    private readonly Dictionary<int, Key> _keys = [];

    /// <param name="range">The keys of the on-screen piano.</param>
    /// <param name="needed">The keys that the piece needs. If there aren't enough letters, only these get one.</param>
    public ComputerKeys(KeyRange range, IReadOnlySet<int> needed)
    {
        List<int> whites = FromC(needed) ?? [.. Enumerable.Range(range.First, range.Last - range.First + 1).Where(IsWhite)];
        if (whites.Count > Lower.Length + Upper.Length) whites = [.. needed.Select(pitch => KeyRange.IsBlack(pitch) ? pitch - 1 : pitch).Distinct().Order()];
        var lower = whites.Count <= TwoRows ? LowerRow : Lower.Length;
        foreach (var (key, white) in ((Key[])[.. Lower[..lower], .. Upper]).Zip(whites)) Give(key, white);
        foreach (var (key, white) in ((Key[])[.. AboveLower[..lower], .. AboveUpper]).Zip(whites))
            if (KeyRange.IsBlack(white + 1)) Give(key, white + 1);

        void Give(Key key, int pitch)
        {
            if (pitch < range.First || pitch > range.Last) return;
            _pitches[key] = pitch;
            _keys[pitch] = key;
        }
    }

    /// <summary>The pitch that a computer key plays; null if it has none.</summary>
    public int? PitchOf(Key place) => _pitches.TryGetValue(place, out var pitch) ? pitch : null;

    /// <summary>The computer key for a pitch; null if it has none.</summary>
    public Key? KeyOf(int pitch) => _keys.TryGetValue(pitch, out var key) ? key : null;

    private static bool IsWhite(int pitch) => !KeyRange.IsBlack(pitch);

    /// <summary>The white keys of both rows, starting with a C; null if the piece needs others, too.</summary>
    private static List<int>? FromC(IReadOnlySet<int> needed) =>
        Beginnings.Select(first => Enumerable.Range(first, 48).Where(IsWhite).Take(TwoRows).ToList())
            .FirstOrDefault(whites => needed.All(pitch => pitch >= whites[0] && pitch <= whites[^1]));
}
