/*
 * Shows a guitar card and a piano card side by side in front of three hills, and reports the
 * clicked one through Selected. The page keeps no choice itself; what follows is up to whoever
 * sets Selected.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>Asks for the instrument: guitar or piano.</summary>
public sealed class SelectInstrumentPage : TutorialPage
{
    private const float CardWidth = 320;
    private const float CardHeight = 388;

    public SelectInstrumentPage()
    {
        Landscape = new View
        {
            Anchor = Anchor.Fill, Overflow = 0, Cached = true,
            Children =
            [
                new Stars(80, 16, 520),
                new Hill(Hill.Crest(580, 24, .0052f, 5.2f), Look.GroundHillFar, Look.GroundSky),
                new Hill(Hill.Crest(622, 20, .0071f, 2.2f), Look.GroundHillMid, Look.GroundSky),
                new Hill(Hill.Crest(656, 14, .0049f, .4f), Look.GroundHillNear, Look.GroundSky),
            ],
        };
        Add(new Row
        {
            Anchor = Anchor.Middle, Gap = Look.SpaceGroup,
            Children = [Card(Instrument.Guitar, Localized.String("GUITAR", "Guitar")), Card(Instrument.Piano, Localized.String("PIANO", "Piano"))],
        });
    }

    /// <summary>
    /// Read at the moment of a click, not when the cards are built, so an object initializer can
    /// still set it after the constructor. While it is null, a click does nothing.
    /// </summary>
    public Action<Instrument>? Selected { get; set; }

    private InstrumentCard Card(Instrument instrument, string name) =>
        new(instrument, isOnScreen: false, name) { Width = CardWidth, Height = CardHeight, Clicked = () => Selected?.Invoke(instrument) };
}
