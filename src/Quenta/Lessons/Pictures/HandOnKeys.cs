/*
 * Shows a resting hand above a keyboard of 24 pitches, with only the thumb's key lit. The
 * constructor picks the range for the left or right hand, and the nested view leaves the drawing
 * to KeyHand.
 */
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A hand on five neighboring keys.</summary>
internal sealed class HandOnKeys : View
{
    private const int MiddleC = 60;

    public HandOnKeys(bool isLeft)
    {
        // The little finger of the left hand is on the C below.
        var thumb = isLeft ? MiddleC - 5 : MiddleC;
        // The left hand has its thumb on 55 in a range of 41 to 64, the right on 60 in 53 to 76.
        var first = isLeft ? MiddleC - 19 : MiddleC - 7;
        var keyboard = new Keyboard { Anchor = Anchor.Fill, Keys = new KeyRange(first, first + 23), Lit = new HashSet<int> { thumb } };
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children = [new Halo(640, 380, 620, Look.String, .35f), new View { Anchor = Anchor.Middle, Y = -50, Width = 1080, Height = 260, Overflow = 300, Children = [keyboard, new Hand(keyboard, thumb, isLeft) { Anchor = Anchor.Fill, Overflow = 300 }] }];
    }

    private sealed class Hand(Keyboard keyboard, int thumb, bool isLeft) : View
    {
        /// <summary>
        /// An array of zeros means that no finger presses.
        /// </summary>
        protected override void Draw(SKCanvas canvas) => KeyHand.Draw(canvas, keyboard, keyboard.AreaOf(thumb).MidX, isLeft, new int[KeyHand.Fingers]);
    }
}
