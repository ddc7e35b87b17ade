using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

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

    /// <summary>To be tried with the mouse, and any letter of the keyboard.</summary>
    public static View Guitar()
    {
        var neck = new ScreenNeck { Anchor = Anchor.BottomEdge, Height = 544, IsPlayable = true };
        neck.Marks.AddRange(
        [
            new(4, 2, "1") { Wait = .6f }, new(2, 4, "3") { Wait = .6f }, new(4, 0, "0") { Wait = .35f }, new(1, 3, "2") { Wait = .12f },
            new(2, 2, "1") { Tone = Look.TimingMiss, Fall = 1 }, new(1, 5, "4") { Tone = Look.TimingGreat, Shine = 1 },
        ]);
        return new Popups.Opening
        {
            Anchor = Anchor.Fill, Children = [neck], After = 2.8,
            Opened = _ =>
            {
                neck.Show(1, 5, 1000);
                neck.Show(3, 0, 1000);
            },
        };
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
