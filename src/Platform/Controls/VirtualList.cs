using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Provides the cells of a <see cref="VirtualList"/>.</summary>
public interface IVirtualListDelegate
{
    int GetNumberOfCells(VirtualList list);

    /// <summary>Height of a cell, or its width in a horizontal list.</summary>
    float GetCellViewSize(VirtualList list, int dataIndex);

    /// <summary>Returns a cell that shows the data: take one with <see cref="VirtualList.Take{T}()"/> and fill it.</summary>
    View GetCellView(VirtualList list, int dataIndex);
}

/// <summary>
/// A list of any length that creates views only for the visible cells, and reuses them. On a reload it asks the delegate for all
/// sizes; it asks for a cell when that becomes visible. The Tab key reaches one cell; the arrow keys move from there to other
/// cells.
/// </summary>
public class VirtualList : Scroller
{
    private const float SecondsToEnd = .2f;

    private readonly Dictionary<Type, Stack<View>> _pool = [];
    private readonly List<View> _cells = [];
    private int _first;
    private float[] _starts = [0];
    private bool _isStale;

    /// <summary>The cell that is being refilled.</summary>
    private View? _kept;

    /// <summary>The cells appear in the next frame.</summary>
    public IVirtualListDelegate? Delegate
    {
        get;
        set
        {
            field = value;
            _isStale = true;
        }
    }

    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Space before the first cell, after the last one, and at the sides.</summary>
    public Edges Padding { get; set => Change(ref field, value); }

    public int NumberOfCells => _starts.Length - 1;

    /// <summary>0 at the start, 1 at the end.</summary>
    public float NormalizedPosition
    {
        get => Range > 0 ? Position / Range : 0;
        set => Position = value * Range;
    }

    /// <summary>The visible cells, with the index of their data.</summary>
    public IEnumerable<(int DataIndex, View Cell)> Cells => _cells.Select((cell, i) => (_first + i, cell));

    /// <summary>Asks the delegate for everything again, and scrolls to a position between 0, the start, and 1, the end.</summary>
    public void Reload(float normalizedPosition = 0)
    {
        Load();
        NormalizedPosition = normalizedPosition;
    }

    /// <summary>Asks the delegate for everything again, but keeps the scroll position, the visible cells and the focus.</summary>
    public void Refresh()
    {
        MeasureCells();
        while (_first + _cells.Count > NumberOfCells && _cells.Count > 0) PutBack(_cells.Count - 1);
        for (var i = 0; i < _cells.Count; i++)
        {
            _kept = _cells[i];
            _cells[i] = Show(_first + i);
            if (_kept is not null) Keep(_kept);
            _kept = null;
        }
        InvalidateLayout();
    }

    /// <summary>Asks the delegate for the sizes again but keeps the visible cells, for a cell that grows.</summary>
    public void ResizeCells()
    {
        MeasureCells();
        for (var i = 0; i < _cells.Count; i++) Stand(_cells[i], _first + i);
        InvalidateLayout();
    }

    /// <summary>For the delegate: returns an unused cell, or a new one. It is already on the stage, so it may start tasks.</summary>
    public T Take<T>() where T : View, new() => Take(static () => new T());

    /// <inheritdoc cref="Take{T}()"/>
    public T Take<T>(Func<T> make) where T : View
    {
        if (_kept is T same && same.GetType() == typeof(T))
        {
            _kept = null;
            return same;
        }
        var cell = _pool.TryGetValue(typeof(T), out var free) && free.TryPop(out var old) ? (T)old : Pane.Add(make());
        cell.Active = true;
        return cell;
    }

    /// <summary>The cell that shows this data, if it is visible.</summary>
    public View? CellAt(int dataIndex) =>
        dataIndex >= _first && dataIndex < _first + _cells.Count ? _cells[dataIndex - _first] : null;

    /// <summary>
    /// The scroll position that aligns a point of the cell (0 its start, .5 its middle, 1 its end) with a point of the view.
    /// </summary>
    public float PositionOf(int dataIndex, float inView = 0, float inCell = 0)
    {
        if (NumberOfCells == 0) return 0;
        var index = Math.Clamp(dataIndex, 0, NumberOfCells - 1);
        return Math.Clamp(StartOf(index) + SizeOf(index) * inCell - Length * inView, 0, Range);
    }

    /// <summary>Scrolls to a cell, at once or smoothly; see <see cref="PositionOf"/>.</summary>
    public void JumpTo(int dataIndex, float inView = 0, float inCell = 0) => Position = PositionOf(dataIndex, inView, inCell);

    /// <inheritdoc cref="JumpTo(int, float, float)"/>
    public Tween JumpTo(int dataIndex, float inView, float inCell, float seconds) =>
        ScrollTo(PositionOf(dataIndex, inView, inCell), seconds);

    protected internal override void OnStep()
    {
        if (_isStale) Load();
        base.OnStep();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        var (down, right) = key.Key switch { Key.Down => (1, 0), Key.Up => (-1, 0), Key.Right => (0, 1), Key.Left => (0, -1), _ => default };
        var (along, across) = Horizontal ? (right, down) : (down, right);
        if ((along == 0 && across == 0) || FocusedCell is not { } cell) return base.OnKey(key);
        var stops = cell.TabStops();
        var column = stops.IndexOf(Stage!.Focused!) + across;
        if (along != 0) stops = StopsBeyond(_first + _cells.IndexOf(cell), along);
        if (column >= 0 && stops.Count > 0) Stage.Focus(stops[Math.Min(column, stops.Count - 1)], byKeyboard: true);
        return true;
    }

    private protected override IReadOnlyList<View> TabChildren =>
        (FocusedCell ?? _cells.Find(cell => (Horizontal ? cell.Bounds.MidX : cell.Bounds.MidY) > Position && cell.TabStops().Count > 0)) is { } cell ? [cell] : [];

    private View? FocusedCell => Stage?.Focused is { } focused ? _cells.Find(focused.IsWithin) : null;

    protected override float MeasureLength(SKSize size) =>
        NumberOfCells == 0 ? 0 : StartOf(NumberOfCells - 1) + SizeOf(NumberOfCells - 1) + (Horizontal ? Padding.Right : Padding.Bottom);

    protected override void OnMoved()
    {
        var (first, end) = InSight();
        while (_cells.Count > 0 && _first + _cells.Count > end) PutBack(_cells.Count - 1);
        while (_cells.Count > 0 && _first < first)
        {
            PutBack(0);
            _first++;
        }
        if (_cells.Count == 0) _first = first;
        while (_first > first) _cells.Insert(0, Pane.Insert(0, Show(--_first)));
        while (_first + _cells.Count < end) _cells.Add(Pane.Insert(Pane.Children.Count, Show(_first + _cells.Count)));
    }

    /// <summary>The tab stops of the next cell that has any; titles have none.</summary>
    private List<View> StopsBeyond(int index, int step)
    {
        while ((index += step) >= 0 && index < NumberOfCells)
        {
            if (CellAt(index) is null)
            {
                var end = step > 0 ? 1 : 0;
                JumpTo(index, end, end);
                Stage!.Arrange();
            }
            if (CellAt(index)?.TabStops() is { Count: > 0 } stops) return stops;
        }
        ScrollTo(step > 0 ? Range : 0, SecondsToEnd);
        return [];
    }

    private void Load()
    {
        _isStale = false;
        while (_cells.Count > 0) PutBack(_cells.Count - 1);
        MeasureCells();
        InvalidateLayout();
        LayoutChildren();
    }

    private void MeasureCells()
    {
        var count = Delegate?.GetNumberOfCells(this) ?? 0;
        _starts = new float[count + 1];
        for (var i = 0; i < count; i++) _starts[i + 1] = _starts[i] + Delegate!.GetCellViewSize(this, i);
    }

    private (int First, int End) InSight()
    {
        if (NumberOfCells == 0 || Length <= 0) return (0, 0);
        int first = IndexAt(Position - Reach), end = IndexAt(Position + Length + Reach) + 1;
        return (first, end);
    }

    private int IndexAt(float place)
    {
        int low = 0, high = NumberOfCells - 1;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (StartOf(middle) <= place) low = middle;
            else high = middle - 1;
        }
        return low;
    }

    private float StartOf(int index) => (Horizontal ? Padding.Left : Padding.Top) + _starts[index] + index * Spacing;

    private float SizeOf(int index) => _starts[index + 1] - _starts[index];

    private View Show(int index)
    {
        View cell;
        try
        {
            cell = Delegate!.GetCellView(this, index);
        }
        catch (Exception error)
        {
            // A broken cell leaves a gap in the list; it must not end the program.
            ErrorLog.Write($"Cell {index} of {Name} can't be shown", error);
            cell = Take<View>();
        }
        Stand(cell, index);
        return cell;
    }

    private void Stand(View cell, int index)
    {
        if (Horizontal)
        {
            cell.Anchor = Anchor.LeftEdge;
            cell.Margin = new Edges(0, Padding.Top, 0, Padding.Bottom);
            cell.X = StartOf(index);
            cell.Width = SizeOf(index);
        }
        else
        {
            cell.Anchor = Anchor.TopEdge;
            cell.Margin = new Edges(Padding.Left, 0, Padding.Right, 0);
            cell.Y = StartOf(index);
            cell.Height = SizeOf(index);
        }
    }

    private void PutBack(int at)
    {
        var cell = _cells[at];
        _cells.RemoveAt(at);
        Keep(cell);
    }

    /// <summary>Puts a cell aside for reuse.</summary>
    private void Keep(View cell)
    {
        if (cell.IsDestroyed) return;
        cell.Active = false;
        if (!_pool.TryGetValue(cell.GetType(), out var free)) _pool[cell.GetType()] = free = [];
        free.Push(cell);
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        while (_cells.Count > 0) PutBack(_cells.Count - 1);
        InvalidateLayout();
    }
}
