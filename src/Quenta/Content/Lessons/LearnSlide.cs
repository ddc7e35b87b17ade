namespace Quenta.Content;

/// <summary>One page of a lesson; what it shows depends on its kind.</summary>
public abstract class LearnSlide
{
    /// <summary>Whatever derives from it.</summary>
    internal static IEnumerable<Type> Kinds => typeof(LearnSlide).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(LearnSlide)));

    public int index;
    public bool instantTransition;

    /// <summary>The page listens like a tuner.</summary>
    public bool tunerDetectionAlgo;

    /// <summary>Left out for players with some skill.</summary>
    public bool skipHighLevel;

    public string voiceHref = "";
}
