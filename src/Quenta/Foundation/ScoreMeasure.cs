namespace Quenta.Foundation;

/// <summary>What becomes of a measure when there is a new result.</summary>
internal enum Counting
{
    Highest,
    Sum,

    /// <summary>For what is no result, but what others are measured by.</summary>
    Latest,
}

/// <summary>One number of a score. Whatever merges, compares, sends or receives scores does so by the list of them.</summary>
internal sealed record ScoreMeasure(string Name, ScoreMeasure.Field Of, Counting Counts = Counting.Highest)
{
    /// <summary>In the order in which they travel.</summary>
    public static readonly ScoreMeasure[] All =
    [
        new("score", score => ref score.score),
        new("practice", score => ref score.practice),
        new("play", score => ref score.play),
        new("bpm", score => ref score.bpm),
        new("tBpm", score => ref score.tBpm, Counting.Latest),
        new("elvl", score => ref score.elvl),
        new("mem", score => ref score.mem),
        new("memp", score => ref score.memp),
        new("ear", score => ref score.ear),
        new("mst", score => ref score.mst),
        new("mstp", score => ref score.mstp),
        new("ssd", score => ref score.ssd),
        new("spd", score => ref score.spd),
        new("spdp", score => ref score.spdp),
        new("ssdp", score => ref score.ssdp),
        new("ins", score => ref score.ins),
        new("insp", score => ref score.insp),
        new("imp", score => ref score.imp, Counting.Sum),
    ];

    /// <summary>Where a score has it, to be read or written.</summary>
    public delegate ref int Field(ScoreMeasures score);

    /// <summary>A new result joins the older ones.</summary>
    public int Merge(int now, int older) => Counts switch
    {
        Counting.Sum => now + older,
        Counting.Latest => now,
        _ => Math.Max(now, older),
    };

    /// <summary>Two states of one score become one: the same improvisation is in both, so its seconds don't add up again.</summary>
    public int MergeStates(int mine, int other) => Counts == Counting.Latest ? other : Math.Max(mine, other);
}
