using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Gallery.Pages;

/// <summary>What can be played on the screen.</summary>
public static class Instruments
{
    /// <summary>To be tried with the mouse and the computer's keys.</summary>
    public static View Piano()
    {
        var keyboard = new Keyboard { Anchor = Anchor.BottomEdge, Height = 300, Keys = new KeyRange(60, 84), Lit = new HashSet<int> { 62, 67, 69, 71, 72, 74, 76 }, IsPlayable = true };
        keyboard.Show(74, 1000);
        return keyboard;
    }

    /// <summary>Six octaves, which the player has at home.</summary>
    public static View RealPiano()
    {
        var keyboard = new Keyboard { Anchor = Anchor.BottomEdge, Height = 107, Keys = new KeyRange(36, 88), Lit = new HashSet<int> { 48, 53, 57, 58, 60, 62, 65, 67, 69, 72 } };
        keyboard.Show(69, 1000);
        keyboard.Show(58, 1000);
        return keyboard;
    }
}
