using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>A player's days, the newest first: the player's own, or a friend's.</summary>
public sealed class ActivityDays : View, IVirtualListDelegate
{
    private const float TimeToTop = .5f;
    private const float TimeBetween = .04f;

    private readonly VirtualList _list;
    private DailyProgressList[] _days = [];
    private List<ActivityRow> _rows = [];

    public ActivityDays()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _list = Add(new VirtualList { Anchor = Anchor.Fill, Padding = new Edges(0, Look.SpaceGroup, 0, Look.SpaceGroup), Delegate = this });
    }

    /// <summary>A day was clicked; the number is the top of its row on the stage.</summary>
    public Action<DailyProgressList, float>? Selected { get; set; }

    public void Configure(IEnumerable<DailyProgressList> days)
    {
        Take(days);
        _list.Reload();
    }

    /// <summary>Updates the days of the same player.</summary>
    public void Refresh(IEnumerable<DailyProgressList> days)
    {
        // New days come first, so keep the distance to the end: then the visible days stay in place.
        var (isAtTop, toEnd) = (_list.Position == 0, _list.Range - _list.Position);
        Take(days);
        _list.Refresh();
        Stage!.Arrange();
        if (!isAtTop) _list.Position = _list.Range - toEnd;
    }

    /// <summary>Animates the visible days one after the other.</summary>
    public void Arrive()
    {
        Stage!.Arrange();
        foreach (var (index, cell) in _list.Cells) (cell as DailyProgressCell)?.GrowTail(index * TimeBetween);
    }

    public void ScrollToTop() => _list.ScrollTo(0, TimeToTop);

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _rows.Count;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) =>
        _rows[dataIndex].Month is null ? DailyProgressCell.CellHeight : dataIndex == 0 ? Look.SizeChip : Look.SizeChip + Look.SpaceGroup;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var row = _rows[dataIndex];
        if (row.Month is { } month)
        {
            var name = list.Take<MonthCell>();
            name.Name = month;
            return name;
        }
        var day = list.Take<DailyProgressCell>();
        day.Clicked = () => Selected?.Invoke(_days.First(list => list.dt.IsSameDate(row.Date)), day.ToStage(default).Y);
        day.Configure(row);
        return day;
    }

    private void Take(IEnumerable<DailyProgressList> days)
    {
        _days = [.. days];
        _rows = ActivityRow.Of(_days);
    }

    private sealed class MonthCell : View
    {
        private readonly Label _name = new("", Look.TypeHeading) { Anchor = Anchor.BottomLeft, X = Look.SpaceEdge, Height = Look.SizeChip };

        public MonthCell() => Add(_name);

        public new string Name { set => _name.Text = value; }
    }
}
