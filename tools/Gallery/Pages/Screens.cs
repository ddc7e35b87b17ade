/*
 * Composes whole screens from the program's own parts, with every title, number and progress value
 * written in place instead of read from a player's data. Songs is the base: SongDetail,
 * TrainerDetail and Notices each call it for their backdrop and lay a popup or a row of notices
 * over it. Each call builds a new tree, so the screens share no views, only the two static arrays.
 * The private methods at the end make the repeated pieces: Level groups the tiles that Song makes,
 * and Named heads the two popups.
 */
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

/// <summary>Whole screens put together from the parts, as they are drawn, to see that the parts fit.</summary>
public static class Screens
{
    /// <summary>
    /// SongDetail pairs these with its names array by index, so both must keep the same order, and
    /// an icon added here without a name there would throw.
    /// </summary>
    private static readonly Icon[] Modes = [Icon.MusicNote, Icon.CrownSimple, Icon.Brain, Icon.Lightning, Icon.RocketLaunch, Icon.Skull];
    /// <summary>
    /// Song shows the first few of these, so their order decides which ones a tile with one or two
    /// gets: one gives Completed alone, two add Mastered.
    /// </summary>
    private static readonly Achievement[] Achievements = [Achievement.Completed, Achievement.Mastered, Achievement.Memory];

    /// <summary>
    /// The column's top padding is the height of the bar plus a gap, which keeps the first heading
    /// clear of the TabBar that lies over the same area. A bar of another height needs no change
    /// here as long as Look.SizeBar follows it.
    /// </summary>
    public static View Songs() => new View
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Night(),
            new Column
            {
                Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceEdge, Look.SizeBar + Look.SpaceGroup, Look.SpaceEdge, 0), Gap = Look.SpaceSection, Align = Align.Stretch,
                Children =
                [
                    Level(1, "Newcomer",
                        Song("Au Clair de la Lune", "Traditional", "0:48", Icon.HandPointing, 1, 3, 1),
                        Song("Amazing Grace", "John Newton", "1:12", Icon.HandPointing, .64f, 1, 1),
                        Song("Scarborough Fair", "Traditional", "1:36", Icon.Plectrum, .38f, 1, 1),
                        Song("Frère Jacques", "Traditional", "0:40", Icon.Plectrum, 0, 0, 1)),
                    Level(2, "Beginner",
                        Song("Greensleeves", "Traditional", "1:54", Icon.HandPointing, .71f, 2, 2),
                        Song("Ode to Joy", "Ludwig van Beethoven", "0:32", Icon.Plectrum, .46f, 1, 2)),
                ],
            },
            new TabBar("Home", "Songs", "Level Up")
            {
                Open = 1,
                Left = Goals(),
                Right = new Row
                {
                    Gap = Look.SpaceNear,
                    Children = [new IconButton(Icon.BellSimple) { Corner = new CountBadge(3) }, new IconButton(Icon.TuningFork), new IconButton(Icon.GearSix)],
                },
            },
        ],
    };

    /// <summary>
    /// Shows three states of the mode buttons at once: the first two are done, the third is picked
    /// and the other three are plain.
    /// </summary>
    public static View SongDetail()
    {
        string[] names = ["Normal", "Mastery", "Memory", "Speed", "Super speed", "Insanity"];
        // The id is the one that Song derives from the title "Greensleeves", so the popup and the
        // tile behind it ask for the same art.
        var popup = new DetailPopup(new SongArtView { Id = "greensleeves", Tone = Look.Level(2), ClipRadius = 0 })
        {
            Heading = Named(2, "Greensleeves", "Traditional"),
            Body =
            [
                new Row
                {
                    // The bar's .71 and the label's 71% are separate literals, as is the .71 on
                    // the Greensleeves tile in Songs, so a change to one has to be made in all
                    // three.
                    Gap = Look.SpaceNear, Align = Align.Center,
                    Children = [new IconView(Icon.HandPointing), new Label("Melody", Look.TypeStrong), new Tail { Grow = 1, Value = .71f, Tone = Look.Level(2) }, new Label("71%", Look.TypeStrong)],
                },
                new Row { Justify = Justify.Between, Children = [.. Modes.Select((icon, i) => new ModeButton(names[i], icon) { IsDone = i < 2, IsPicked = i == 2 })] },
                new Row
                {
                    Gap = Look.SpaceNear,
                    Children =
                    [
                        new WayButton("Drills", Icon.Target, Look.WayDrills), new WayButton("Practice", Icon.Metronome, Look.WayPractice),
                        new WayButton("Play", Icon.Guitar, Look.WayPlay) { IsPicked = true },
                    ],
                },
                new StartButton("Go", Icon.Play) { Tone = Look.WayPlay },
            ],
        };
        // The popup is a child from the start, listed after Songs so that it lies on top, but it
        // is told to show itself only once the Opening has opened.
        return new Popups.Opening { Anchor = Anchor.Fill, Opened = _ => popup.ShowAnimated(), Children = [Songs(), popup] };
    }

    /// <summary>
    /// Unlike SongDetail, each mode carries its own level as the third item of its tuple, so name,
    /// icon and level cannot drift apart. The third mode, Hearing, is the picked one, and the
    /// sentence below the buttons describes that mode; picking another index means rewriting the
    /// sentence.
    /// </summary>
    public static View TrainerDetail()
    {
        (string, Icon, int)[] modes = [("Normal", Icon.MusicNote, 3), ("Memory", Icon.Brain, 3), ("Hearing", Icon.Ear, 3), ("Improvise", Icon.MagicWand, 2)];
        var popup = new DetailPopup(new EmblemView { Trainer = Trainer.ChordProgressions, Tone = Look.Level(3), ClipRadius = 0 }, Look.SizeEmblem, nameIsBelow: true)
        {
            Heading = Named(3, "Chord progressions", "Play chords by key"),
            Body =
            [
                new Row { Gap = Look.SpaceNear, Children = [.. modes.Select((mode, i) => new ModeButton(mode.Item1, mode.Item2) { Level = mode.Item3, IsPicked = i == 2 })] },
                new Label("All notes will be hidden, you have to listen.", Look.TypeBody) { Color = Look.TextSoft },
                new Row { Gap = Look.SpaceNear, Children = [new QuietButton("Results", Icon.ListChecks) { IsTall = true }, new StartButton("Go", Icon.Play) { Grow = 1 }] },
            ],
        };
        // Songs stands in as the backdrop here too, and the popup again waits for Opened before it
        // animates.
        return new Popups.Opening { Anchor = Anchor.Fill, Opened = _ => popup.ShowAnimated(), Children = [Songs(), popup] };
    }

    /// <summary>
    /// Puts four notices side by side over a dimmed Songs screen, for comparing their pictures. The
    /// first draws a ring that grows from .4 to .75 with a matching 75% label; the other three use
    /// On to write a number over a shining icon. The scrim has to stay between Songs and the row,
    /// or it would dim the notices as well.
    /// </summary>
    public static View Notices() => new View
    {
        Anchor = Anchor.Fill,
        Children =
        [
            Songs(),
            new View { Anchor = Anchor.Fill, Background = Surface.Scrim },
            new Row
            {
                Anchor = Anchor.TopEdge, Margin = new Edges(Look.SpaceEdge, 116, Look.SpaceEdge, 0), Justify = Justify.Between,
                Children =
                [
                    new Notice(Look.Level(2), new GainRing(Look.SizeNoticePicture, 16)
                    {
                        Before = .4f, Value = .75f, Tone = Look.Level(2),
                        Children =
                        [
                            new Label("75%", Look.TypeTitle) { Anchor = Anchor.Middle },
                            new View { Anchor = Anchor.Bottom, Y = 17, Width = 40, Height = 50, Background = new Surface(Look.SurfaceLit) { Radius = Look.RadiusHead }, Children = [new Head("2", Look.SizeHeadSmall) { Anchor = Anchor.Middle, Tone = Look.Level(2), TextColor = Look.TextInk }] },
                        ],
                    }, "Greensleeves", "Melody"),
                    new Notice(Look.Streak, On(new ShiningIcon(Icon.Flame, Look.Streak) { HasHeart = true }, "10", 27), "Daily goal completed!", "You're on a 10 day streak!"),
                    new Notice(Look.Gold, On(new ShiningIcon(Icon.Trophy, Look.Gold), "253", -20), "New record!", "Most XP in one day"),
                    new Notice(Look.Gold, On(new ShiningIcon(Icon.Star, Look.Gold), "250", 4), "Nice!", "250 xp today!"),
                ],
            },
        ],
    };

    /// <summary>
    /// Adds the number to the picture it is given and returns that same view, so a picture must not
    /// be passed twice. The offset moves the number from the middle to where the icon has room for
    /// it: 27 down for the flame, 20 up for the trophy, 4 down for the star.
    /// </summary>
    private static View On(View picture, string number, float down)
    {
        picture.Add(new Label(number, Look.TypeTitle) { Anchor = Anchor.Middle, Y = down, Color = Look.TextInk });
        return picture;
    }

    /// <summary>
    /// Returns two separate views, the level's head and a column with both lines of text, because
    /// the popup's Heading takes a list.
    /// </summary>
    private static View[] Named(int level, string title, string about) =>
        [Head.Level(level), new Column { Children = [new Label(title, Look.TypeTitle), new Label(about, Look.TypeLabel) { Color = Look.TextSoft }] }];

    /// <summary>
    /// Nests the rings by making the second a centred child of the first: 42 inside 60 leaves 9 on
    /// each side, and the flame sits in the middle of both. The escape in the XP label is a thin
    /// space between the thousands, written as a code because it would look like an ordinary space
    /// in the source.
    /// </summary>
    private static Row Goals() => new()
    {
        Gap = Look.SpacePart, Align = Align.Center,
        Children =
        [
            new Ring(60, 6)
            {
                Value = .8f, Tone = Look.Success,
                Children = [new Ring(42, 6) { Anchor = Anchor.Middle, Value = .6f, Tone = Look.String, Children = [new IconView(Icon.Flame, Look.SizeIconSmall) { Anchor = Anchor.Middle, Tone = Look.Streak }] }],
            },
            new Column { Children = [new Label("9 days", Look.TypeStrong), new Label("1\u2009240 XP", Look.TypeLabel) { Color = Look.TextMuted }] },
        ],
    };

    /// <summary>
    /// Chunk cuts the songs into rows of two, so four songs give two rows and an odd last song gets
    /// a row of its own. Only rows after the first have a top margin, since the heading already
    /// leaves its own space below.
    /// </summary>
    private static View Level(int level, string name, params Tile[] songs) => new Column
    {
        Align = Align.Stretch,
        Children =
        [
            new Row
            {
                Gap = Look.SpaceNear, Align = Align.Center, Margin = new Edges(0, 0, 0, Look.SpacePart),
                Children = [Head.Level(level), new Column { Children = [new Label("Level " + level, Look.TypeLabel) { Color = Look.TextMuted }, new Label(name, Look.TypeHeading)] }],
            },
            .. songs.Chunk(2).Select((pair, i) => new Row { Gap = Look.SpaceGroup, Margin = new Edges(0, i == 0 ? 0 : Look.SpaceRow, 0, 0), Children = pair }),
        ],
    };

    /// <summary>
    /// Takes done as the number of achievements to show, from 0 to 3. Zero gives an empty row, and
    /// anything above the length of Achievements throws when the range is cut.
    /// </summary>
    private static Tile Song(string title, string artist, string length, Icon style, float progress, int done, int level)
    {
        var tone = Look.Level(level);
        // The art id is the title in lower case with hyphens for spaces, so "Ode to Joy" becomes
        // "ode-to-joy". Other characters stay as they are: "Frère Jacques" keeps its accent.
        return new Tile(new SongArtView { Id = title.ToLowerInvariant().Replace(' ', '-'), Tone = tone })
        {
            // Grow lets the tiles of one row share its width. Inside, the empty growing view after
            // the artist takes up the spare height and so pushes the progress row to the bottom of
            // the tile.
            Grow = 1, Tone = tone,
            Lines =
            [
                new Row
                {
                    Gap = Look.SpaceNear, Align = Align.Center,
                    Children =
                    [
                        new Label(title, Look.TypeHeading) { Grow = 1, MaxLines = 1 },
                        new Row { Gap = Look.SpaceTight, Align = Align.Center, Children = [new Label(length, Look.TypeLabel) { Color = Look.TextMuted }, new IconView(style, Look.SizeIconSmall) { Tone = Look.TextMuted }] },
                    ],
                },
                new Label(artist, Look.TypeLabel) { Color = Look.TextMuted, Balanced = true },
                new View { Grow = 1 },
                new Row
                {
                    Gap = Look.SpaceNear, Align = Align.Center,
                    Children = [new Tail { Grow = 1, Value = progress, Tone = tone }, new AchievementRow { Achieved = Achievements[..done], Tone = tone }],
                },
            ],
        };
    }
}
