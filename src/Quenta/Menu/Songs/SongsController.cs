using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The songs by level, of all levels or those that the player has chosen. A click on a tile opens its song beside the list, and the
/// arrow keys move from tile to tile.
/// </summary>
public sealed class SongsController : View, IMenuView, IContentOpener, IVirtualListDelegate
{
    private const float TimeToTop = .2f;

    /// <summary>From this width on, the page has a third column.</summary>
    private const float WidthOfThree = 1900;

    private readonly SelectedContentViewPopup _popup;
    private readonly ContentPreview _preview;
    private readonly SongList _list;
    private readonly SongsFilterPopup _filter;
    private Song[] _songs = [];
    private SongViewsCellInfo[] _rows = [];
    private int _columns = 2;
    private SongDifficulty _levels;
    private SongView? _highlighted;
    private SongViewInfo? _latest;
    private Tween? _revealing;
    private bool _isRevealing;
    private bool _isRefreshing;

    public SongsController(SelectedContentViewPopup popup, ContentPreview preview)
    {
        (_popup, _preview) = (popup, preview);
        _filter = new SongsFilterPopup
        {
            Count = levels => SongRows.Of(_songs, levels: levels).Sum(static row => row.songInfos.Length),
            filterDone = levels =>
            {
                SongsListInfo.difficulty = levels;
                _list!.Position = 0;
            },
        };
        Overflow = 0;
        _list = Add(new SongList
        {
            Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceEdge, Look.SpaceNear, Look.SpaceEdge, 0), Delegate = this, GroundPressed = popup.CloseButtonPressed,
        });
    }

    /// <summary>Returns the songs to list. Called whenever the page is shown.</summary>
    public Func<Song[]> Songs { get; init; } = static () => SongsListInfo.songs;

    public IReadOnlyList<VadPopup> Popups => [_filter];

    private IEnumerable<SongViewsCell> TileRows => _list.Cells.Select(cell => cell.Cell).OfType<SongViewsCell>();

    private IEnumerable<SongView> Tiles => TileRows.SelectMany(row => row.songViews).Where(tile => tile.Visible);

    /// <summary>Where the arrow keys start: at the song that was open last, or else at the first one in sight.</summary>
    private SongView? FirstStop =>
        Tiles.FirstOrDefault(tile => tile.songViewInfo!.songDisplayType == _latest?.songDisplayType && tile.songViewInfo.annotation.Id == _latest.annotation.Id)
        ?? FirstInSight;

    private SongView? FirstInSight => TileRows.FirstOrDefault(row => row.Bounds.Top >= _list.Position)?.songViews[0];

    /// <summary>Keeps the scroll position, unless another song was played in the meantime.</summary>
    public void Show()
    {
        var songs = Songs();
        if (_songs != songs) PopulateList(songs);
        else Refresh();
        if (SongsListInfo.lastSelectedAnnotation is not { } played) return;
        SongsListInfo.lastSelectedAnnotation = null;
        // The list may lack it: pieces of the course aren't songs, and a song's level may not be listed.
        if (_rows.SelectMany(row => row.songInfos).FirstOrDefault(song => song.annotation.Id == played.Id) is not { } listed) return;
        ScrollToAnnotationIfPossible(played);
        // Enter and the arrow keys continue from this song, even if it was started on another page.
        if (_latest?.annotation.Id != played.Id) _latest = listed;
        Stage!.Arrange();
        Stage.Focus(FirstStop, Stage.ShowsFocus);
    }

    public void Refresh()
    {
        _isRefreshing = true;
        _list.Refresh();
        _isRefreshing = false;
    }

    public void ScrollToTop() => _list.ScrollTo(0, TimeToTop);

    /// <summary>Lists the songs, and keeps the scroll position.</summary>
    private void PopulateList(Song[] songs)
    {
        (_songs, _levels) = (songs, SongsListInfo.difficulty);
        _rows = SongRows.Of(songs, _columns, _levels);
        var position = _list.Position;
        _list.Reload();
        _list.Position = position;
    }

    /// <summary>Scrolls to a song, unless one of its tiles is already in sight.</summary>
    private void ScrollToAnnotationIfPossible(Annotation? annotation)
    {
        int[] rows = [.. _rows.Index().Where(row => row.Item.songInfos.Any(song => song.annotation.Id == annotation?.Id)).Select(row => row.Index)];
        if (rows.Length == 0) return;
        Stage!.Arrange();
        // Leave the row above in sight, too.
        if (!rows.Any(row => PositionWith(row) == _list.Position)) _list.JumpTo(rows[0], inView: 0, inCell: -1);
    }

    void IContentOpener.ContentClosed() => Highlight(null);

    bool IContentOpener.KeyPassedOn(KeyPress key) => OnKey(key);

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _rows.Length;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) =>
        _rows[dataIndex].isTitle ? SongViewsTitleCell.CellHeight : SongViewsCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var row = _rows[dataIndex];
        if (row.title is { } name)
        {
            var title = dataIndex == 0 ? TakeFirstTitle() : list.Take<SongViewsTitleCell>();
            title.SetTitle(name);
            return title;
        }
        // A player who scrolls on is done with the open song.
        if (_highlighted is not null && !_isRefreshing && !_isRevealing && !_list.IsResizing && _revealing is null or { IsDone: true }) Stage!.Post(_popup.CloseButtonPressed);
        var cell = list.Take<SongViewsCell>();
        cell.Configure(row.songInfos, _columns);
        foreach (var tile in cell.songViews) tile.darkened = _highlighted is not null && tile != _highlighted;
        cell.onSelectedSongView = Open;
        return cell;
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (_columns != (Size.Width < WidthOfThree ? 2 : 3)) ChangeColumns();
        // The player has chosen other levels, here or on another page with songs.
        if (_levels != SongsListInfo.difficulty) PopulateList(_songs);
        if (_highlighted is { IsActive: false }) _popup.CloseButtonPressed();
        if (_highlighted is null || !_preview.IsPlaying) return;
        var (seconds, length) = _preview.Time;
        // Show nothing before the first note.
        if (seconds > 0) _highlighted.ShowPreview(seconds, length);
    }

    /// <summary>Handles arrow keys that the list doesn't get: no tile has the focus, or a popup has it.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right or Key.Up or Key.Down)) return false;
        _isRevealing = true;
        Stage!.Focus(_highlighted ?? FirstStop, byKeyboard: true);
        if (_highlighted is not null) _list.Walk(key);
        _isRevealing = false;
        if (_highlighted is null || Stage.Focused == _highlighted) return true;
        if (Stage.Focused is SongView next) Open(next);
        // The way up ends at the filter's button, which is out of reach while a song is open.
        else Stage.Focus(_highlighted, byKeyboard: true);
        return true;
    }

    private SongViewsFirstTitleCell TakeFirstTitle()
    {
        var title = _list.Take<SongViewsFirstTitleCell>();
        title.SetLevels(_levels);
        title.FilterPressed = () =>
        {
            _popup.CloseButtonPressed();
            _filter.Ask(_levels);
        };
        return title;
    }

    private void ChangeColumns()
    {
        _popup.CloseButtonPressed();
        var inSight = FirstInSight?.songViewInfo?.annotation;
        _columns = 5 - _columns;
        PopulateList(_songs);
        ScrollToAnnotationIfPossible(inSight);
    }

    private void Open(SongView tile)
    {
        Reveal(tile);
        Highlight(tile);
        _latest = tile.songViewInfo!;
        _popup.Open(ContentOffer.OfSong(_latest), tile, this);
    }

    private void Highlight(SongView? tile)
    {
        if (_highlighted is not null) _highlighted.highlighted = false;
        _highlighted = tile;
        if (tile is not null) tile.highlighted = true;
        foreach (var other in Tiles) other.darkened = tile is not null && other != tile;
    }

    /// <summary>Scrolls just far enough to show a tile, and the title above it.</summary>
    private void Reveal(SongView tile)
    {
        var row = _list.Cells.First(cell => cell.Cell == tile.Parent).DataIndex;
        _revealing = _list.ScrollTo(PositionWith(row), Look.TimeQuick);
    }

    private float PositionWith(int row) => Math.Clamp(_list.Position, _list.PositionOf(row, 1, 1), _list.PositionOf(row > 0 && _rows[row - 1].isTitle ? row - 1 : row));

    private sealed class SongList : VirtualList
    {
        /// <summary>The player has clicked beside the tiles.</summary>
        public Action? GroundPressed { get; init; }

        /// <summary>New rows appear because the window grows, not because the player scrolls.</summary>
        public bool IsResizing { get; private set; }

        public void Walk(KeyPress arrow) => OnKey(arrow);

        protected override void LayoutChildren()
        {
            IsResizing = true;
            base.LayoutChildren();
            IsResizing = false;
        }

        protected override void OnPointerUp(Pointer pointer)
        {
            if (pointer is { IsCanceled: false, IsHeld: false }) GroundPressed?.Invoke();
            base.OnPointerUp(pointer);
        }
    }
}
