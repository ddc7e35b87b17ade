/*
 * Lays out the trainer tiles in a grid and keeps them in step with the popup that they open. The
 * open trainer isn't stored separately: the tile with IsPicked set is the one, and ContentClosed
 * clears that mark. The popup gets this page as its opener and can pass keys back through
 * KeyPassedOn, so the arrows work the same with and without an open trainer. Show and Refresh both
 * reread the levels of the tiles.
 */
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The trainers. A click on a card opens the trainer's popup beside it.</summary>
public sealed class HomeController : View, IMenuView, IContentOpener
{
    private const float TimeToTop = .2f;

    /// <summary>
    /// The layout of the page, which is also the map for the arrow keys: _tiles has the same rows
    /// and columns.
    /// </summary>
    private static readonly LearnType[][] Rows =
    [
        [LearnType.ChordsTraining, LearnType.ScalesTraining],
        [LearnType.RhythmRiff, LearnType.MelodyRiff],
        [LearnType.ChordIntervals, LearnType.ArpeggioIntervals],
        [LearnType.NotesMemoryTraining, LearnType.EarTraining],
    ];

    private readonly SelectedContentViewPopup _popup;
    private readonly ScrollView _scroller;
    private readonly TrainerTile[][] _tiles;

    public HomeController(SelectedContentViewPopup popup)
    {
        _popup = popup;
        Overflow = 0;
        // The inner ToArray matters: a lazy query would create new tiles on each pass, and those
        // in the column wouldn't be those that get clicks and marks.
        _tiles = [.. Rows.Select(row => row.Select(type => new TrainerTile(TrainerItem.Of(type))).ToArray())];
        foreach (var tile in Tiles) tile.Clicked = () => Open(tile);
        _scroller = Add(new ScrollView
        {
            Anchor = Anchor.Fill,
            Content = new Column
            {
                Gap = Look.SpaceRow, Align = Align.Stretch, Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup, Look.SpaceEdge, Look.SpaceSection),
                Children = [.. _tiles.Select(row => new Row { Gap = Look.SpaceGroup, Align = Align.Stretch, Children = row })],
            },
        });
    }

    private IEnumerable<TrainerTile> Tiles => _tiles.SelectMany(row => row);

    public void Show() => Refresh();

    public void Refresh()
    {
        foreach (var tile in Tiles) tile.Refresh();
    }

    public void ScrollToTop() => _scroller.ScrollTo(0, TimeToTop);

    void IContentOpener.ContentClosed()
    {
        foreach (var tile in Tiles) tile.IsPicked = tile.IsDimmed = false;
    }

    bool IContentOpener.KeyPassedOn(KeyPress key) => OnKey(key);

    /// <summary>The arrow keys move between the cards. If a trainer is open, the next one opens in its place.</summary>
    protected override bool OnKey(KeyPress key)
    {
        // Other keys yield (0, 0) and are left unhandled.
        var (down, right) = key.Key switch { Key.Down => (1, 0), Key.Up => (-1, 0), Key.Right => (0, 1), Key.Left => (0, -1), _ => default };
        if ((down, right) == default) return false;
        var open = Tiles.FirstOrDefault(tile => tile.IsPicked);
        // An open trainer takes precedence over the focus. Without either, any arrow key goes to
        // the first tile.
        var from = open ?? Tiles.FirstOrDefault(tile => tile.HasFocus);
        var next = from is null ? _tiles[0][0] : Beside(from, down, right);
        Stage!.Focus(next, byKeyboard: true);
        // At the edge, Beside returns the same tile, so the open popup isn't opened again.
        if (open is not null && next != open) Open(next);
        return true;
    }

    /// <summary>The tile in this direction; at the edge, the same one.</summary>
    private TrainerTile Beside(TrainerTile tile, int down, int right)
    {
        var row = Array.FindIndex(_tiles, tiles => tiles.Contains(tile));
        var tiles = _tiles[Math.Clamp(row + down, 0, _tiles.Length - 1)];
        // The column is clamped to the length of the target row, so rows may differ in length.
        // Down from RhythmRiff at row 1, column 0 gives ChordIntervals at row 2, column 0; Right
        // from EarTraining stays in column 1.
        return tiles[Math.Clamp(Array.IndexOf(_tiles[row], tile) + right, 0, tiles.Length - 1)];
    }

    private void Open(TrainerTile picked)
    {
        foreach (var tile in Tiles)
        {
            tile.IsPicked = tile == picked;
            tile.IsDimmed = tile != picked;
        }
        _popup.Open(ContentOffer.OfTrainer(picked.Trainer), picked, this);
    }
}
