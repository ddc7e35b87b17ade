using Quenta.Platform;

namespace Quenta.Friends;

/// <summary>A page about other players, on top of the page from which it was opened.</summary>
public abstract class PlayerPage : View
{
    protected PlayerPage()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        TrapsFocus = true;
    }

    /// <summary>Returns to the page below.</summary>
    public Action? Back { get; set; }

    /// <summary>The page has opened, or is on top again.</summary>
    public virtual void DidShow()
    {
    }
}
