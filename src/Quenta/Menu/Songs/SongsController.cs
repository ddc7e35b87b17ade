using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>All songs, level by level. A pressed tile opens its song beside the list; the arrow keys walk from tile to tile.</summary>
public sealed class SongsController : View, IMenuView, IVirtualListDelegate
{
    private const float TimeToTop = .2f;

    private readonly SelectedContentViewPopup _popup;
    private readonly ContentPreview _preview;
    private readonly Spotlight _light;
    private readonly SongList _list;
    private SongViewsCellInfo[] _rows = [];
    private SongView? _highlighted;
    private Tween? _revealing;
    private bool _isRevealing;

    public SongsController(SelectedContentViewPopup popup, ContentPreview preview, Spotlight light)
    {
        (_popup, _preview, _light) = (popup, preview, light);
        popup.onClosed = OnContentViewClosed;
        popup.KeyPassedOn = OnKey;
        Anchor = Anchor.Fill;
        Margin = new Edges(0, Look.SizeBar, 0, 0);
        Overflow = 0;
        _list = Add(new SongList
        {
            Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceEdge, Look.SpaceNear, Look.SpaceEdge, 0), Delegate = this, GroundPressed = popup.CloseButtonPressed,
        });
    }

    public void Show() => Active = true;

    public void Hide() => Active = false;

    public void ScrollToTop() => _list.ScrollTo(0, TimeToTop);

    /// <summary>Shows the songs with the latest progress, in the place where the list stood.</summary>
    public void PopulateList(IEnumerable<Song> songs)
    {
        Highlight(null);
        _rows = SongRows.Of(songs);
        var position = _list.Position;
        _list.Reload();
        _list.Position = position;
    }

    /// <summary>Brings a song into sight, unless it is there already.</summary>
    public void ScrollToAnnotationIfPossible(Annotation? annotation)
    {
        var row = Array.FindIndex(_rows, row => row.songInfos.Any(song => song.annotation.Id == annotation?.Id));
        if (row < 0) return;
        Stage!.Arrange();
        // What lies above it can be seen too.
        if (PositionWith(row) != _list.Position) _list.JumpTo(row, inView: 0, inCell: -1);
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _rows.Length;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) =>
        _rows[dataIndex].isTitle ? SongViewsTitleCell.CellHeight : SongViewsCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var row = _rows[dataIndex];
        if (row.title is { } name)
        {
            var title = list.Take<SongViewsTitleCell>();
            title.SetTitle(name);
            return title;
        }
        // Who scrolls on has done with the open song.
        if (_highlighted is not null && !_isRevealing && _revealing is null or { IsDone: true }) Stage!.Post(_popup.CloseButtonPressed);
        var cell = list.Take<SongViewsCell>();
        cell.Configure(row.songInfos);
        foreach (var tile in cell.songViews) tile.darkened = _highlighted is not null;
        cell.onSelectedSongView = Open;
        return cell;
    }

    protected override void OnStep()
    {
        if (_highlighted is { IsActive: false }) _popup.CloseButtonPressed();
        if (_highlighted is null || !_preview.IsPlaying) return;
        var (seconds, length) = _preview.Time;
        _highlighted.ShowPreview(seconds, length);
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right or Key.Up or Key.Down)) return false;
        if (Next(key.Key) is not var (row, column)) return true;
        // The next row may not be there yet.
        if (_list.CellAt(row) is null) Reveal(row, 0);
        Stage!.Arrange();
        var tile = ((SongViewsCell)_list.CellAt(row)!).songViews[column];
        if (_highlighted is null)
        {
            Stage.Focus(tile, byKeyboard: true);
            Reveal(row);
        }
        else Open(tile);
        return true;
    }

    private void OnContentViewClosed()
    {
        var tile = _highlighted;
        Highlight(null);
        // The arrows go on from there.
        if (Stage!.ShowsFocus) Stage.Focus(tile, byKeyboard: true);
    }

    private void Open(SongView tile)
    {
        Reveal(PlaceOf(tile).Row);
        Highlight(tile);
        _popup.Open(ContentOffer.OfSong(tile.songViewInfo!));
    }

    private void Highlight(SongView? tile)
    {
        if (_highlighted is not null) _highlighted.highlighted = false;
        _highlighted = tile;
        if (tile is not null) tile.highlighted = true;
        foreach (var other in _list.Cells.Select(cell => cell.Cell).OfType<SongViewsCell>().SelectMany(cell => cell.songViews))
            other.darkened = tile is not null && other != tile;
        _light.PointAt(tile);
    }

    /// <summary>Where an arrow leads from the tile that is open or in focus. From nowhere it leads to the first in sight.</summary>
    private (int Row, int Column)? Next(Key arrow)
    {
        var (row, column) = PlaceOf(_highlighted ?? Stage!.Focused as SongView);
        if (column < 0) (row, column, arrow) = (_list.Cells.First().DataIndex - 1, 0, Key.Down);
        if (arrow is Key.Left or Key.Right) column += arrow == Key.Left ? -1 : 1;
        else
        {
            var step = arrow == Key.Up ? -1 : 1;
            do row += step;
            while (row >= 0 && row < _rows.Length && _rows[row].isTitle);
        }
        return row >= 0 && row < _rows.Length ? (row, Math.Clamp(column, 0, _rows[row].songInfos.Length - 1)) : null;
    }

    /// <summary>Column -1 when the tile is not in sight.</summary>
    private (int Row, int Column) PlaceOf(SongView? tile)
    {
        var (row, cell) = _list.Cells.FirstOrDefault(cell => tile is not null && cell.Cell == tile.Parent);
        return (row, cell is SongViewsCell tiles ? Array.IndexOf(tiles.songViews, tile) : -1);
    }

    /// <summary>Scrolls as far as it takes to see a row, and the title above it.</summary>
    private void Reveal(int row, float seconds = Look.TimeQuick)
    {
        _isRevealing = true;
        if (seconds == 0) _list.Position = PositionWith(row);
        else _revealing = _list.ScrollTo(PositionWith(row), seconds);
        _isRevealing = false;
    }

    private float PositionWith(int row) => Math.Clamp(_list.Position, _list.PositionOf(row, 1, 1), _list.PositionOf(row > 0 && _rows[row - 1].isTitle ? row - 1 : row));

    /// <summary>Says when the player presses beside the tiles.</summary>
    private sealed class SongList : VirtualList
    {
        public Action? GroundPressed { get; init; }

        protected override void OnPointerUp(Pointer pointer)
        {
            if (pointer is { IsCancelled: false, IsHeld: false }) GroundPressed?.Invoke();
            base.OnPointerUp(pointer);
        }
    }
}
