using Quenta.Foundation;
using Quenta.Lessons;

namespace Quenta.Content;

/// <summary>A course map: levels of challenges.</summary>
public sealed class HJ
{
    /// <summary>"piano" on the map of the real piano, else empty.</summary>
    public string instrument = "";

    public HJLevel[] levels = [];
}

/// <summary>One level of a course map.</summary>
public sealed class HJLevel
{
    /// <summary>From 1.</summary>
    public int level;

    public HJChallenge[] tutorial = [];
    public HJChallenge[] melody = [];
    public HJChallenge[] rhythm = [];
    public HJChallenge[] theory = [];
    public HJChallenge[] plus = [];
}

/// <summary>One step of a course: a song, an exercise, a lesson or a trainer.</summary>
public sealed partial class HJChallenge
{
    /// <summary>The player's progress is stored under it.</summary>
    public string id = "";

    public int level;

    /// <summary>A word such as "lesson" or "melody_song"; its ending may name the way to play.</summary>
    public string challengeType = "";

    public string displayName = "";

    /// <summary>The place of its list in the level: 0 tutorial to 4 plus.</summary>
    public int cidx;

    /// <summary>What is played; empty for a trainer.</summary>
    public HJChallengePart[] parts = [];

    public Learn? learn;
    public bool skipPrehear;
}

public sealed class HJChallengePart
{
    public bool startSlow;
    public ChallengeType challengeType;

    /// <summary>The item to play comes first in it.</summary>
    public Song song = new();

    public AnnotationInfo info = new();
    public SongDisplayType songDisplayType;
}
