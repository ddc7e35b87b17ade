namespace Quenta.CourseMap;

/// <summary>A course map: levels of challenges.</summary>
public sealed class HJ
{
    /// <summary>"piano" for the map of the real piano, otherwise empty.</summary>
    public string instrument = "";

    public HJLevel[] levels = [];

    /// <summary>In course order.</summary>
    public IEnumerable<HJChallenge> Challenges => levels.SelectMany(level => level.Categories).SelectMany(category => category);
}

/// <summary>One level of a course map.</summary>
public sealed class HJLevel
{
    /// <summary>Starts at 1.</summary>
    public int level;

    public HJChallenge[] tutorial = [];
    public HJChallenge[] melody = [];
    public HJChallenge[] rhythm = [];
    public HJChallenge[] theory = [];
    public HJChallenge[] plus = [];

    /// <summary>The five lists, in the order of <see cref="HJChallenge.cidx"/>.</summary>
    public HJChallenge[][] Categories => [tutorial, melody, rhythm, theory, plus];
}
