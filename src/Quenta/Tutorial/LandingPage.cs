/*
 * Lays out the first page: a landscape behind, and on the left a column with the name, the
 * instrument and the buttons. The constructor builds it for one instrument, so offering the other
 * one takes a new page. The page decides nothing on a click itself; its owner sets Start, Login,
 * Other and Language, which go straight to the buttons.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>The very first page: the program's name, and a button to start.</summary>
public sealed class LandingPage : TutorialPage
{
    private const float Left = 96;

    /// <summary>
    /// The buttons are kept because their actions arrive through the setters, after the constructor
    /// has placed them.
    /// </summary>
    private readonly StartButton _start;
    private readonly QuietButton _login;
    private readonly QuietButton _other;
    private readonly LanguageButton _language;

    /// <param name="instrument">What Start leads to. Another button offers the other one.</param>
    public LandingPage(Instrument instrument = Instrument.Guitar)
    {
        // Both names are needed in either case. For the piano, the line under the title says
        // Piano, and the other button says Guitar and has the guitar's icon.
        var (guitar, piano) = (Localized.String("GUITAR", "Guitar"), Localized.String("PIANO", "Piano"));
        var isPiano = instrument == Instrument.Piano;
        var near = Hill.Crest(700, 14, .0052f, 4.4f);
        // Goes from back to front: stars, two distant hills, the guitar and the near hill, which
        // can cover the guitar's lower end. The distant hills share one cached view, while the
        // stars and the guitar stay outside it. The stars spare the area between x 84 and 516
        // below y 140, because the text column stands there, from 96 to 416.
        Landscape = new View
        {
            Anchor = Anchor.Fill, Overflow = 0,
            Children =
            [
                new BreathingStars(120, 16, 520) { Hidden = (x, y) => x is > 84 and < 516 && y > 140 },
                new View
                {
                    Anchor = Anchor.Fill, Overflow = 0, Cached = true,
                    Children =
                    [
                        new Hill(Hill.Crest(566, 44, .0046f, 3.6f), Look.GroundHillFar, Look.GroundSky),
                        new Hill(Hill.Crest(622, 26, .0062f, 1.9f), Look.GroundHillMid, Look.GroundSky),
                    ],
                },
                new GuitarScene(new GuitarPose(886, 344, 24, 1.66f)) { Volume = .2f },
                new Hill(near, Look.GroundHillNear, Look.GroundSky) { Rim = Look.StringStill, Cached = true },
            ],
        };
        // The login button starts inactive and stays so until Login is given an action, so an
        // owner without a server can leave it unset.
        Children =
        [
            new Column
            {
                Anchor = Anchor.MiddleLeft, X = Left, Width = 320, Gap = Look.SpaceNear, Align = Align.Stretch,
                Children =
                [
                    new Label(Localized.String("APP_NAME_TUTORIAL", "Quenta"), Look.TypeTitle with { Size = 120, LineHeight = 1, LetterSpacing = -.045f }) { Wrap = false },
                    new Label(isPiano ? piano : guitar, Look.TypeTitle) { Color = Look.TextSoft, Margin = new Edges(0, -Look.SpaceNear, 0, 64) },
                    _start = new StartButton(Localized.String("LANDING_PAGE_START", "Start")),
                    _login = new QuietButton(Localized.String("LANDING_PAGE_LOGIN", "Login")) { Active = false },
                    new Row
                    {
                        Gap = Look.SpaceNear,
                        Children =
                        [
                            _other = new QuietButton(isPiano ? guitar : piano, isPiano ? Icon.Guitar : Icon.PianoKeys) { Grow = 1 },
                            _language = new LanguageButton { Grow = 1, SidePadding = Look.SpaceNear },
                        ],
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// Replaces an earlier action and doesn't add to it, as do the setters below.
    /// </summary>
    public Action? Start { set => _start.Clicked = value; }

    /// <summary>Null if there is no server to log in to.</summary>
    public Action? Login
    {
        set
        {
            _login.Clicked = value;
            // Tied to the action, so that the button is never active without something to do;
            // setting null later turns it off again.
            _login.Active = value is not null;
        }
    }

    public Action? Other { set => _other.Clicked = value; }

    public Action? Language { set => _language.Clicked = value; }
}
