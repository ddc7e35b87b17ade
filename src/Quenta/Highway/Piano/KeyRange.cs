namespace Quenta.Highway;

/// <summary>A piece of a piano's keyboard, from one white key to another. Keys are named by their pitch.</summary>
public readonly record struct KeyRange(int First, int Last)
{
    private const int MiddleC = 60;
    private const int TwoOctaves = 24;

    // A hand plays the half of two octaves that is its own when the piece needs no more.
    private const int OneHand = 18;
    private const int OneHandShift = 4;

    private static readonly int[] WhiteKeysBelow = [0, 1, 1, 2, 2, 3, 4, 4, 5, 5, 6, 6];

    public int WhiteCount => Whites(Last) - Whites(First) + 1;

    public static bool IsBlack(int pitch) => pitch % 12 is 1 or 3 or 6 or 8 or 10;

    /// <summary>The keys of a real piano that are shown for a piece: four octaves, or six for one that goes far.</summary>
    public static KeyRange Real(int lowest, int highest) =>
        lowest < MiddleC - TwoOctaves || highest > MiddleC + TwoOctaves ? new KeyRange(24, 100) : new KeyRange(36, 88);

    /// <summary>The keys to be played on the screen: two octaves, or as many as the piece needs.</summary>
    public static KeyRange OnScreen(int lowest, int highest, bool isLeftHand, bool isRightHand)
    {
        var first = lowest;
        var last = highest;
        if (highest - lowest <= TwoOctaves)
        {
            var middle = (lowest + highest) / 2;
            if (highest - lowest <= OneHand) middle += isRightHand ? OneHandShift : isLeftHand ? -OneHandShift : 0;
            (first, last) = (middle - TwoOctaves / 2, middle + TwoOctaves / 2);
        }
        if (IsBlack(first)) first--;
        if (IsBlack(last)) last += last > highest ? -1 : 1;
        return new KeyRange(first, last);
    }

    /// <summary>White keys between the first one and this, which may be below it.</summary>
    public int Place(int pitch) => Whites(pitch) - Whites(First);

    /// <summary>Number of the white key, or of the one that a black key follows.</summary>
    private static int Whites(int pitch) => pitch / 12 * 7 + WhiteKeysBelow[pitch % 12] - (IsBlack(pitch) ? 1 : 0);
}
