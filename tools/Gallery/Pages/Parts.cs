/*
 * Lays out the interface parts with fixed values, so that their different states can be compared
 * at a glance. Most pages pass rows made by Line to Page, which stacks them in a column over the
 * night background. Tabs builds its own view, and the two popup pages go through Popups.Open,
 * which shows them over the menu.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>The parts in all their states.</summary>
public static class Parts
{
    /// <summary>
    /// Plain, disabled, picked and dimmed variants stand next to each other. The German label has a
    /// fixed width of 190 to show how a long text copes with little room.
    /// </summary>
    public static View Buttons() => Page(
        Line(new PushButton("Allow"), new PushButton("Next") { IconAfter = Icon.CaretRight }, new PushButton("Play", Icon.Guitar) { Tone = Look.WayPlay }, new PushButton("Not now") { Usable = false }, new PushButton("Zurück zur Gitarrenübung", Icon.Guitar) { Width = 190 }),
        Line(new QuietButton("Listen again", Icon.Ear), new IconButton(Icon.BellSimple) { Corner = new NewsDot() }, new QuietButton("On a picture") { Ground = Ground.Art }),
        Line(new StartButton("Go", Icon.Play) { Width = 400 }, new QuietButton("Results", Icon.ListChecks) { IsTall = true }),
        Line(Head.Level(1), Head.Level(5), Head.Level(10), new Head("7", Look.SizeHeadSmall), new Head("e", Look.SizeHeadLarge) { Corner = new Mark() }, new Head("9") { Tone = Look.Level(9), IsFar = true }, new Chip("440 Hz"), new Chip("Memory", Icon.Brain)),
        Line(new Segments("Days", "Weeks", "Months") { Picked = 1 }, new UISwitch(), new UISwitch { IsOn = true }, new UISwitch { IsOn = true, Usable = false }),
        Line(new CardButton { Width = 200, Height = 100 }, new CardButton { Width = 200, Height = 100, IsPicked = true, Tone = Look.Level(2) }, new CardButton { Width = 200, Height = 100, IsDimmed = true }));

    public static View Tabs() => new View
    {
        Anchor = Anchor.Fill,
        Children = [new Night(), new TabBar("Home", "Songs", "Level Up") { Open = 1, Right = new Row { Gap = Look.SpaceNear, Children = [new IconButton(Icon.BellSimple) { Corner = new NewsDot() }, new IconButton(Icon.GearSix)] } }],
    };

    public static View Small()
    {
        var pages = new PageControl(5);
        pages.SetActivePage(2);
        // The first three of five stars are selected. The language names are cut into rows of
        // eight, so a new language needs no change here, and the last row may be shorter.
        return Page(
            Line(pages),
            Line([.. Enumerable.Range(0, 5).Select(i => new RateAppStar { selected = i < 3 })]),
            Line(new LanguageButton(), new LoadingView { Active = true }),
            new Column { Children = [.. Enum.GetValues<PreferredLocalization>().Chunk(8).Select(row => Line([.. row.Select(language => new Label(Languages.Name(language), Look.TypeBody))]))] });
    }

    public static View Progress()
    {
        UIProgressBar value = new() { Width = 378 }, reached = new() { Width = 378 };
        // Seven of ten shows a bar on its way. Twelve of ten goes past the goal, to show what the
        // bar does with more than it needs.
        value.SetValueProgress(7, 10);
        reached.SetValueProgress(12, 10);
        // The values cover the ends as well as the middle: tails and rings with no value set, a
        // tail at .01, where little is left to draw, and a full ring at 1. The gain ring has both
        // an earlier value, .3, and a new one, .7.
        return Page(
            Line(value, reached),
            Line(new Tail { Width = 300 }, new Tail { Width = 300, Value = .01f }, new Tail { Width = 300, Value = .6f, Tone = Look.Success }),
            Line(new Ring(78, 6), new Ring(78, 6) { Value = .32f }, new Ring(78, 6) { Value = 1, Tone = Look.Gold }, new GainRing(120, 12) { Before = .3f, Value = .7f, Tone = Look.Level(4) }),
            Line(new StringSlider { Width = 400, Value = .3f }));
    }

    /// <summary>
    /// Shows a normal field, a password and one with an error. The last needs the Wrong wrapper,
    /// because its message is set when the view starts and not while the page is built.
    /// </summary>
    public static View Fields() => Page(
        new StringField("Email") { Width = 480, Text = "ann@example.org", SpansScreen = true },
        new StringField("Password") { Width = 480, Text = "secret words", IsPassword = true, Margin = new Edges(0, 40, 0, 0) },
        new Wrong { Width = 480, Text = "ann", Margin = new Edges(0, 40, 0, 0) });

    public static View Points() => Popups.Open(new ExercisePointsInputPopup(), popup => popup.ShowAnimated());

    public static View LevelStar() => Popups.Open(new UserLevelStar(), popup =>
    {
        // The texts are set before the animation starts, so that it shows level data from its
        // first frame.
        popup.SetTransitionTexts(new UserLevel { total = 4 });
        popup.ShowAnimated();
    });

    /// <summary>
    /// The column fills the whole view and keeps its lines apart with one shared gap, so the lines
    /// need no positions of their own.
    /// </summary>
    private static View Page(params View[] lines) => new View
    {
        Anchor = Anchor.Fill, Children = [new Night(), new Column { Anchor = Anchor.Fill, Padding = Look.SpaceEdge, Gap = Look.SpaceSection, Children = lines }],
    };

    /// <summary>
    /// Centres the parts across the row, so that parts of different heights share one middle line.
    /// </summary>
    private static Row Line(params View[] parts) => new() { Gap = Look.SpaceGroup, Align = Align.Center, Children = parts };

    private sealed class Wrong : View
    {
        private readonly StringField _field = new("Username") { Anchor = Anchor.TopEdge };

        public Wrong() => Add(_field);

        /// <summary>
        /// Passes the text on to the inner field, so the page can fill it in an initializer like an
        /// ordinary field. It can't be read back.
        /// </summary>
        public string Text { set => _field.Text = value; }

        /// <summary>
        /// Runs after the initializer has set Text, so the error is put on a field that already has
        /// its content.
        /// </summary>
        protected override void OnStart() => _field.Wrong = "This name is taken already. Try another one.";

        /// <summary>
        /// The empty override keeps the base class's own step from running for this view.
        /// </summary>
        protected override void OnStep()
        {
        }
    }
}
