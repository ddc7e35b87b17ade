namespace Quenta.Highway;

/// <summary>
/// Where the lines of the staves lie. Heights go up from the lower edge of the sheet, in the units of the highway. Notes are
/// counted in steps from the middle C: the lines of the treble staff are 2 to 10, those of the bass staff -2 to -10.
/// </summary>
internal readonly record struct StaffPlan
{
    public const int TopLine = 10;
    public const int LinesOfStaff = 5;

    // In spaces between two lines: what stands free above the staff and below it, and how far a note needs room beyond it.
    private const float RoomAbove = .95f;
    private const float RoomBelow = 3.4f;
    private const float HeadBelow = 1.9f;
    private const float StemAbove = 1.9f;

    /// <summary>Of what is left over, so much stands above the staves before the rest is shared.</summary>
    private const float FirstAbove = 2;

    /// <param name="lowest">Lowest note, in steps.</param>
    /// <param name="highest">Highest note, in steps.</param>
    /// <param name="height">Height of the sheet.</param>
    /// <param name="largest">Most that may lie between two lines.</param>
    /// <param name="free">What has to stay free above the staves.</param>
    /// <param name="hasBass">The piece goes below the middle C by more than its neighbour.</param>
    public StaffPlan(int lowest, int highest, float height, float largest, float free, bool hasBass)
    {
        HasBass = hasBass;
        var lowLine = hasBass ? -TopLine : 0;
        var below = Math.Max(RoomBelow, (lowLine - lowest) / 2f + HeadBelow);
        var above = Math.Max(RoomAbove, (highest - TopLine) / 2f + StemAbove);
        var lines = (TopLine - lowLine) / 2f;
        Space = Math.Min(largest, height / (below + lines + above));
        if (above * Space < free)
        {
            Space = Math.Min(largest, (height - free) / (below + lines));
            above = free / Space;
        }
        var rest = height - (below + lines + above) * Space;
        var restAbove = Math.Min(rest, FirstAbove * Space);
        MiddleC = (below - lowLine / 2f) * Space + (rest - restAbove) / 2;
    }

    public bool HasBass { get; }

    /// <summary>Between two lines: the height of a note.</summary>
    public float Space { get; private init; }

    public float MiddleC { get; private init; }

    /// <summary>The same with another measure, of which a unit has so many.</summary>
    public StaffPlan In(float unit) => this with { Space = Space * unit, MiddleC = MiddleC * unit };

    public float HeightOf(float step) => MiddleC + step / 2 * Space;
}
