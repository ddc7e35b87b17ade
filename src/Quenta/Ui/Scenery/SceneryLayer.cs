using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>
/// A part of the landscape behind a page. Its coordinates are those of a 1280 x 720 screen; a larger window shows more of the
/// landscape. Put the layers of a page into one cached view, so that they are painted once.
/// </summary>
public abstract class SceneryLayer : View
{
    protected SceneryLayer()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>How far the screen extends beyond the left edge of the page.</summary>
    protected float Beyond => (Size.Width - Stage.DesignSize.Width) / 2;

    /// <summary>How much higher the screen is than the page.</summary>
    protected float Extra => Size.Height - Stage.DesignSize.Height;
}
