using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The player's account: who he is, and the ways out.</summary>
public sealed class AccountSettingsController : View
{
    private readonly Column _rows = new() { Anchor = Anchor.Top, Y = Look.SizeBar + Look.SpaceGroup, Width = Look.SizePopup, Gap = Look.SpaceNear, Align = Align.Stretch };

    public AccountSettingsController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Add(_rows);
    }

    public void ReloadData()
    {
    }
}
