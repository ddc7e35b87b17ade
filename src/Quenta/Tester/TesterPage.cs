using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Shows one view in the whole window, with a way back.</summary>
internal sealed class TesterPage : VadPopup
{
    private readonly TopRow _top;

    public TesterPage(string title, View shown)
    {
        _top = new TopRow(title) { Back = HideIfNotAnimating };
        animationMode = VadPopupAnimationMode.Alpha;
        // The view may have popups, which must cover the way back and get Escape first.
        ContentView = new View { Anchor = Anchor.Fill, Overflow = 0, Children = [new Night(), _top, shown] };
    }

    /// <summary>Views beside the title.</summary>
    public IReadOnlyList<View> Right { init => _top.Right = value; }
}
