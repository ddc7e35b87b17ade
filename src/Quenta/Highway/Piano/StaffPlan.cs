namespace Quenta.Highway;

/// <summary>
/// The position of the staves. Heights are measured upward from the lower edge of the sheet, in highway units. Notes are counted in
/// steps from middle C: the lines of the treble staff are 2 to 10, those of the bass staff -2 to -10.
/// </summary>
internal readonly record struct StaffPlan
{
    public const int TopLine = 10;
    public const int LinesOfStaff = 5;

    // In staff spaces: the margins above and below the staves, and the room that notes need beyond their own height.
    private const float RoomAbove = .95f;
    private const float RoomBelow = 3.4f;
    private const float HeadBelow = 1.9f;
    private const float StemAbove = 1.9f;

    /// <summary>Of the remaining height, up to this many spaces go above the staves. The rest is shared.</summary>
    private const float FirstAbove = 2;

    /// <param name="lowest">The lowest note, in steps.</param>
    /// <param name="highest">The highest note, in steps.</param>
    /// <param name="height">The height of the sheet.</param>
    /// <param name="largest">The largest distance between two lines.</param>
    /// <param name="free">The height to keep free above the staves.</param>
    /// <param name="hasBass">The piece goes more than one step below middle C.</param>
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

    /// <summary>The distance between two lines, which is also the height of a note.</summary>
    public float Space { get; private init; }

    public float MiddleC { get; private init; }

    /// <summary>Converts the plan to another unit.</summary>
    public StaffPlan In(float unit) => this with { Space = Space * unit, MiddleC = MiddleC * unit };

    public float HeightOf(float step) => MiddleC + step / 2 * Space;
}
