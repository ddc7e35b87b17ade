/*
 * Shows nine genres as tiles that the player can switch on and off, in three lines of three. Each
 * tile keeps its own picked state, and nothing is stored until the button is clicked. The click
 * first logs one event for every picked tile and then calls the action from the constructor, so
 * with no tile picked it just moves on.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tutorial;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Asks which music the player likes. Any number of answers is fine, even none. They are used only in statistics.</summary>
internal sealed class TutorialGenresController : TutorialPage
{
    private const int Columns = 3;
    private const float ColumnWidth = 300;

    private static readonly string[] Genres = ["Rock", "Pop", "Blues", "Folk", "Country", "Jazz", "Classical", "Metal", "Latin"];

    private readonly Tile[] _genres;

    /// <param name="next">Called when the player has answered.</param>
    public TutorialGenresController(Action next)
    {
        // Select passes the position along with the name, so _genres has the same order as Genres.
        // The logging relies on this.
        _genres = [.. Genres.Select(Genre)];
        Children =
        [
            new Label("Which music do you like?", Look.TypeTitle) { Anchor = Anchor.Top, Y = Look.SizeBar + Look.SpaceNear },
            new Column
            {
                Anchor = Anchor.Middle, Y = Look.SpaceGroup, Gap = Look.SpaceRow,
                Children = [.. _genres.Chunk(Columns).Select(line => new Row { Gap = Look.SpaceRow, Children = line })],
            },
            new StartButton(Localized.String("NEXT", "Next"))
            {
                Anchor = Anchor.BottomRight, X = -Look.SpaceEdge, Y = -Look.SpaceGroup,
                Clicked = () =>
                {
                    SetFirebaseUserProperties();
                    next();
                },
            },
        ];
    }

    private static Tile Genre(string name, int index)
    {
        // The click handler refers to the tile itself, so the variable has to exist before the
        // tile is built. The handler reads it at the click, when it's no longer null.
        Tile tile = null!;
        tile = new Tile(new SongArtView { Id = name, Tone = Look.Level(index + 1) })
        {
            Width = ColumnWidth, Rest = 0, Lines = [new Label(name, Look.TypeHeading) { Grow = 1, VerticalAlign = Align.Center }], Clicked = () => tile.IsPicked = !tile.IsPicked,
        };
        return tile;
    }

    private void SetFirebaseUserProperties()
    {
        // The name comes from Genres by the tile's index, as "Rock" at index 0 gives
        // tutorial_selected_genre_rock.
        foreach (var (index, genre) in _genres.Index())
            if (genre.IsPicked) VadFirebase.LogEvent("tutorial_selected_genre_" + Genres[index].ToLowerInvariant());
    }
}
