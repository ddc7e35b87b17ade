namespace Quenta.Foundation;

/// <summary>How a new result changes a value.</summary>
internal enum Counting
{
    Highest,
    Sum,

    /// <summary>For values that aren't results, such as a target.</summary>
    Latest,
}

/// <summary>One value of a score. All code that merges, compares, sends or receives scores goes through the list of these.</summary>
internal sealed record ScoreMeasure(string Name, ScoreMeasure.Field Of, Counting Counts = Counting.Highest)
{
    /// <summary>In the order in which they are sent.</summary>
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

    /// <summary>The field of a score, to read or write.</summary>
    public delegate ref int Field(ScoreMeasures score);

    /// <summary>Combines a new result with older ones.</summary>
    public int Merge(int now, int older) => Counts switch
    {
        Counting.Sum => now + older,
        Counting.Latest => now,
        _ => Math.Max(now, older),
    };

    /// <summary>Combines two versions of the same score. Both contain the same improvised seconds, so these aren't added up.</summary>
    public int MergeStates(int mine, int other) => Counts == Counting.Latest ? other : Math.Max(mine, other);
}
