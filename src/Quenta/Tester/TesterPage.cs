using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Fills the window with something to look at, and leads back.</summary>
internal sealed class TesterPage : VadPopup
{
    public TesterPage(string title, View shown)
    {
        animationMode = VadPopupAnimationMode.Alpha;
        ContentView = new View { Anchor = Anchor.Fill, Overflow = 0, Children = [new Night(), shown, new TopRow(title) { Back = HideIfNotAnimating }] };
    }
}
