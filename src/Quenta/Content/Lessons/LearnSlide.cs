namespace Quenta.Content;

/// <summary>One page of a lesson. Each kind of page derives from this.</summary>
public abstract class LearnSlide
{
    /// <summary>All derived types.</summary>
    internal static IEnumerable<Type> Kinds => typeof(LearnSlide).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(LearnSlide)));

    public int index;
    public bool instantTransition;

    /// <summary>The page detects notes the way the tuner does.</summary>
    public bool tunerDetectionAlgo;

    /// <summary>Skipped for players with some skill.</summary>
    public bool skipHighLevel;

    public string voiceHref = "";
}
