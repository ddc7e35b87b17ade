using Quenta.Platform;

namespace Quenta.Friends;

/// <summary>A page about other players. It lies over the one from which it was opened.</summary>
public abstract class PlayerPage : View
{
    protected PlayerPage()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        TrapsFocus = true;
    }

    /// <summary>Leads back to the page below.</summary>
    public Action? Back { get; set; }

    /// <summary>The page has arrived, or those above it have gone.</summary>
    public virtual void DidShow()
    {
    }
}
