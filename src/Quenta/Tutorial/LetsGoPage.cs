/*
 * Builds the tutorial page that asks the player to get ready at a real instrument: a title, a Go
 * moon and a quieter way out, in front of a piano or guitar scene. The constructor picks texts and
 * scenery by instrument, and the owner then sets the two click actions. When the page becomes
 * active, the guitar travels from its far pose to its near one.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>Asks the player to take the guitar. One click starts the first notes.</summary>
public sealed class LetsGoPage : TutorialPage
{
    private static readonly GuitarPose Near = new(740, 360, -90, 2.8f);
    private static readonly GuitarPose Far = new(840, 352, -40, 1.9f);

    /// <summary>
    /// Stays null for the piano, whose scene is built at the near pose right away, so OnActivate
    /// then has nothing to move.
    /// </summary>
    private readonly GuitarScene? _guitar;
    private readonly GoMoon _go;
    private readonly QuietButton _without;

    public LetsGoPage(Instrument instrument)
    {
        var isPiano = instrument == Instrument.Piano;
        Landscape = new View
        {
            Anchor = Anchor.Fill, Overflow = 0,
            Children =
            [
                new Stars(60, 10, 700) { Cached = true },
                isPiano ? new PianoScene(Near.X, Near.Y, GuitarArt.Hole * Near.Scale) { Cached = true } : _guitar = new GuitarScene(Far) { Swings = false },
            ],
        };
        // The moon's X counts from the middle, so half the design width is taken off to put it at
        // the x of the near pose.
        Children =
        [
            Question(isPiano ? Localized.String("ONBOARDING_GO_TITLE_PIANO", "Sit down at your piano") : Localized.String("ONBOARDING_GO_TITLE_GUITAR", "Grab your guitar"), 275, lines: 2),
            _go = new GoMoon { Anchor = Anchor.Middle, X = Near.X - Stage.DesignSize.Width / 2 },
            _without = new QuietButton(isPiano ? Localized.String("ONBOARDING_NO_PIANO", "I don't have a piano") : Localized.String("ONBOARDING_NO_GUITAR", "I don't have a guitar"))
            {
                Anchor = Anchor.BottomLeft, X = Look.SpaceEdge, Y = -Look.SpaceEdge,
            },
        ];
    }

    public Action? Go { set => _go.Clicked = value; }

    public Action? WithoutInstrument { set => _without.Clicked = value; }

    protected override void OnActivate() => _guitar?.MoveTo(Near, Look.TimeScene);
}
