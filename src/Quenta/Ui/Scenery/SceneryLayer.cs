using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>
/// A piece of the landscape behind a page. Its numbers are those of a screen of 1280 x 720; where the window shows
/// more, the landscape goes on. Gather the layers of a page in one cached view, so that they are painted once.
/// </summary>
public abstract class SceneryLayer : View
{
    protected SceneryLayer()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>How far the screen reaches beyond the left edge of the page.</summary>
    protected float Beyond => (Size.Width - Stage.DesignSize.Width) / 2;

    /// <summary>How much higher the screen is than the page.</summary>
    protected float Extra => Size.Height - Stage.DesignSize.Height;
}
