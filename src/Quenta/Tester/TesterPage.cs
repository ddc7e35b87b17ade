using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Fills the window with something to look at, and leads back.</summary>
internal sealed class TesterPage : VadPopup
{
    private readonly TopRow _top;

    public TesterPage(string title, View shown)
    {
        _top = new TopRow(title) { Back = HideIfNotAnimating };
        animationMode = VadPopupAnimationMode.Alpha;
        ContentView = new View { Anchor = Anchor.Fill, Overflow = 0, Children = [new Night(), shown, _top] };
    }

    /// <summary>What stands beside the title.</summary>
    public IReadOnlyList<View> Right { init => _top.Right = value; }
}
