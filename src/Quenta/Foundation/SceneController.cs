using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// A scene that is loaded once and then switched on and off, as the menu and the game are. It starts switched off.
/// All its views belong into <see cref="canvas"/>; frame tasks that must outlast a switch belong to the scene itself.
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

    /// <summary>The menu only: it is about to be switched off, while the game is on already.</summary>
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
