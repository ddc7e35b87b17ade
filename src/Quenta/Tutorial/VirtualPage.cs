/*
 * Offers to play on the screen: a title, a picture of the on-screen instrument and a Go moon in
 * front of two hills. The instrument passed to the constructor decides the title, the picture and
 * whether a hint is shown. The nested view only paints the picture; the one action is the click on
 * the moon, which the owner sets through Go.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tutorial;

/// <summary>For a player without an instrument at hand: offers the on-screen one.</summary>
public sealed class VirtualPage : TutorialPage
{
    private readonly GoMoon _go;

    public VirtualPage(Instrument instrument)
    {
        Landscape = new View
        {
            Anchor = Anchor.Fill, Overflow = 0, Cached = true,
            Children =
            [
                new Stars(60, 10, 700),
                new Hill(Hill.Crest(610, 24, .0052f, 5.2f), Look.GroundHillMid, Look.GroundSky),
                new Hill(Hill.Crest(656, 14, .0049f, .4f), Look.GroundHillNear, Look.GroundSky),
            ],
        };
        // The hint shares the picture's X and width, so it is centered on it. Only the guitar has
        // one; for the piano the label stays in place with an empty text.
        Children =
        [
            Question(instrument == Instrument.Piano
                ? Localized.String("ONBOARDING_VIRTUAL_TITLE_PIANO", "Then play it on the screen")
                : Localized.String("ONBOARDING_VIRTUAL_TITLE_GUITAR", "Then play it on the screen"), 320),
            new Screen(instrument) { Anchor = Anchor.Middle, X = 180, Width = 560, Height = 560 },
            new Label(instrument == Instrument.Guitar ? Localized.String("FREE_PLAY_HINT") : "", Look.TypeBody) { Anchor = Anchor.Middle, X = 180, Y = 202, Width = 560, TextAlign = Align.Center, Balanced = true, Color = Look.TextSoft },
            _go = new GoMoon { Anchor = Anchor.BottomLeft, X = Look.SpaceEdge, Y = -Look.SpaceEdge },
        ];
    }

    /// <summary>
    /// Goes straight to the moon and isn't kept here, so setting it again replaces the earlier
    /// action.
    /// </summary>
    public Action? Go { set => _go.Clicked = value; }

    private sealed class Screen : View
    {
        private readonly Instrument _instrument;

        public Screen(Instrument instrument)
        {
            _instrument = instrument;
            Cached = true;
        }

        /// <summary>
        /// Paints to the view's current size, so the picture follows the width and height set by
        /// the page.
        /// </summary>
        protected override void Draw(SKCanvas canvas) => InstrumentArt.PaintScreen(canvas, Size, _instrument);
    }
}
