/*
 * Builds a card whose picture takes the height left over by a name and an optional description.
 * The shorter constructor looks up the localized texts and hands them to the longer one, which
 * creates the views. Picking, glow and dimming come from CardButton, while Picture leaves the
 * painting to InstrumentArt.
 */
using Quenta.Foundation;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A card with an instrument to choose.</summary>
public sealed class InstrumentCard : CardButton
{
    public InstrumentCard(Instrument instrument, bool isOnScreen) : this(instrument, isOnScreen, NameOf(instrument, isOnScreen), isOnScreen
        ? Localized.String("VIRTUAL_GUITAR_DESCRIPTION", "You play it on the screen")
        : Localized.String("REAL_GUITAR_DESCRIPTION", "Quenta listens to your playing"))
    {
    }

    /// <summary>
    /// With an empty description its label is still added, but inactive.
    /// </summary>
    public InstrumentCard(Instrument instrument, bool isOnScreen, string name, string about = "")
    {
        Tone = Look.String;
        Add(new Column
        {
            Anchor = Anchor.Fill, Align = Align.Stretch,
            Children =
            [
                new Picture(instrument, isOnScreen) { Grow = 1 },
                new Column
                {
                    Gap = Look.SpaceHair, Padding = Look.SpacePart, Align = Align.Center,
                    Children =
                    [
                        new Label(name, Look.TypeHeading) { MaxLines = 1, SmallestZoom = .7f },
                        new Label(about, Look.TypeLabel) { Color = Look.TextSoft, MaxLines = 1, SmallestZoom = .7f, Active = about.Length > 0 },
                    ],
                },
            ],
        });
    }

    /// <summary>
    /// Every instrument but the piano gets a guitar's name, just as InstrumentArt paints a guitar
    /// for it. The piano cases come first, because the third one matches any instrument on the
    /// screen.
    /// </summary>
    public static string NameOf(Instrument instrument, bool isOnScreen) => (instrument, isOnScreen) switch
    {
        (Instrument.Piano, false) => Localized.String("REAL_PIANO", "Real Piano"),
        (Instrument.Piano, true) => Localized.String("VIRTUAL_PIANO", "Virtual Piano"),
        (_, true) => Localized.String("VIRTUAL_GUITAR", "Virtual Guitar"),
        _ => Localized.String("REAL_GUITAR", "Real Guitar"),
    };

    private sealed class Picture : View
    {
        private readonly Instrument _instrument;
        private readonly bool _isOnScreen;

        public Picture(Instrument instrument, bool isOnScreen)
        {
            (_instrument, _isOnScreen) = (instrument, isOnScreen);
            // The painting depends on the size and two read-only fields, so no change of
            // instrument can make a cached picture outdated.
            Cached = Clip = true;
            Overflow = 0;
        }

        protected override void Draw(SKCanvas canvas)
        {
            // Only the top corners are round, because the text continues below.
            using var corners = new SKRoundRect();
            // The radii run clockwise from the top left. The clip also cuts off what InstrumentArt
            // paints beyond the area.
            var radius = new SKPoint(Look.RadiusCard, Look.RadiusCard);
            corners.SetRectRadii(SKRect.Create(Size), [radius, radius, default, default]);
            canvas.ClipRoundRect(corners, antialias: true);
            InstrumentArt.Paint(canvas, Size, _instrument, _isOnScreen);
        }
    }
}
