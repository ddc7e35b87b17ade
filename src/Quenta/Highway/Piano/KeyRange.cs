namespace Quenta.Highway;

/// <summary>A part of a piano keyboard, from one white key to another. Keys are identified by their pitch.</summary>
public readonly record struct KeyRange(int First, int Last)
{
    private const int MiddleC = 60;
    private const int TwoOctaves = 24;

    // If the piece spans no more than this, the keys shift toward the side of the hand that plays it.
    private const int OneHand = 18;
    private const int OneHandShift = 4;

    private static readonly int[] WhiteKeysBelow = [0, 1, 1, 2, 2, 3, 4, 4, 5, 5, 6, 6];

    public int WhiteCount => Whites(Last) - Whites(First) + 1;

    public static bool IsBlack(int pitch) => pitch % 12 is 1 or 3 or 6 or 8 or 10;

    /// <summary>The keys of a real piano to show for a piece: four octaves, six, or all of them.</summary>
    public static KeyRange Real(int lowest, int highest) =>
        lowest < 24 || highest > 100 ? new KeyRange(21, 108)
        : lowest < MiddleC - TwoOctaves || highest > MiddleC + TwoOctaves ? new KeyRange(24, 100)
        : new KeyRange(36, 88);

    /// <summary>The keys to play on the screen: two octaves, or as many as the piece needs.</summary>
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

    /// <summary>The number of white keys between the first key and this one; negative if it is lower.</summary>
    public int Place(int pitch) => Whites(pitch) - Whites(First);

    /// <summary>The number of a white key. A black key has that of the white key before it.</summary>
    private static int Whites(int pitch) => pitch / 12 * 7 + WhiteKeysBelow[pitch % 12] - (IsBlack(pitch) ? 1 : 0);
}
