using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// A scene that is loaded once and then switched on and off, such as the menu and the game. It starts switched off. Put all its
/// views into <see cref="canvas"/>; the scene itself must own frame tasks that continue while it is off.
/// </summary>
public abstract class SceneController : Scene
{
    protected SceneController()
    {
        Enabled = false;
        canvas = Add(new View { Name = "Canvas", Anchor = Anchor.Fill, Overflow = 0, Active = false });
    }

    public View canvas { get; }

    /// <summary>The scene was switched on, for the first time or again.</summary>
    public virtual void DidBecomeActive()
    {
    }

    /// <summary>Only for the menu: it is about to be switched off, and the game is already on.</summary>
    public virtual void WillBecomeInactive()
    {
    }

    public virtual void SwitchOn()
    {
        Enabled = true;
        canvas.Active = true;
    }

    public virtual void SwitchOff()
    {
        canvas.Active = false;
        canvas.ForgetPictures();
        Enabled = false;
    }
}
