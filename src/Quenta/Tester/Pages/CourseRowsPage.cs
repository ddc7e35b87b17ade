/*
 * Lists all stops of the course in one virtual list, with a card above it for the picked
 * challenge. On activation the course is read again and flattened into _rows, and the list then
 * asks for the size and view of a row by its index there. A click in a row ends up in Pick, which
 * updates the card and the marks in the rows; the card's start button hands the challenge to the
 * flow.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>The whole course as a list. A click on a challenge shows its card, which can start it.</summary>
internal sealed class CourseRowsPage : View, IVirtualListDelegate
{
    private const float TitleHeight = 56;
    private const float CardWidth = 560;

    private readonly PlayFlow _flow;
    private readonly VirtualList _list;
    /// <summary>
    /// Lies over the bottom of the list, whose padding includes the card's height so that the last
    /// rows can be scrolled clear of it.
    /// </summary>
    private readonly ChallengeCard _card = new() { Anchor = Anchor.Bottom, Y = -Look.SpaceGroup, Width = CardWidth, Height = ChallengeCard.OpenHeight, Openness = 1, Active = false };

    /// <summary>The name of a stop, or a row of its challenges from this index on; each level ends with a button to the next.</summary>
    private (CourseStop Stop, int From)[] _rows = [];
    private Course _course = null!;
    /// <summary>
    /// Kept here and not just in the cells, because a row that is built later has to know it too.
    /// </summary>
    private HJChallenge? _picked;

    public CourseRowsPage(PlayFlow flow)
    {
        _flow = flow;
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children =
        [
            _list = new VirtualList { Anchor = Anchor.Fill, Margin = new Edges(0, Look.SizeBar, 0, 0), Padding = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, Look.SpaceEdge + ChallengeCard.OpenHeight), Spacing = Look.SpaceNear, Delegate = this },
            _card,
        ];
    }

    /// <summary>This also runs when the player returns from a challenge.</summary>
    protected override void OnActivate()
    {
        _course = new Course(APIClientSingleton.Instance.HJList(), VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        // From is -1 for the title, a multiple of 8 for challenges and the stop's total for the
        // button. The last stop of a level with 19 challenges gives -1, 0, 8, 16, 19. Row starts
        // stay below the total, so the values can't clash. After the very last stop there is no
        // next level; the comparison with null is false and no button is added.
        _rows =
        [
            .. from stop in _course.Stops
               let rows = Enumerable.Range(0, (stop.Total + ChallengeRow.Places - 1) / ChallengeRow.Places).Select(row => row * ChallengeRow.Places)
               let end = _course.After(stop)?.Level > stop.Level ? new[] { stop.Total } : []
               from row in rows.Prepend(-1).Concat(end)
               select (stop, row),
        ];
        // Passes the current position back in, so that the player returns to the same place in the
        // list.
        _list.Reload(_list.NormalizedPosition);
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _rows.Length;

    /// <summary>
    /// Has to tell the three kinds of rows apart by the same tests as GetCellView, or cells would
    /// get the height of another kind.
    /// </summary>
    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) =>
        _rows[dataIndex].From < 0 ? TitleHeight : _rows[dataIndex].From == _rows[dataIndex].Stop.Total ? Look.SizeStart : ChallengeRow.RowHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var (stop, from) = _rows[dataIndex];
        if (from < 0)
        {
            var title = list.Take<Label>();
            (title.Style, title.VerticalAlign) = (Look.TypeHeading, Align.Center);
            title.Text = $"{stop.Level}. {LevelSections.NameOf(stop.Level)}  <color=#{VadColorUtility.Hex(Look.TextSoft)}>{LevelSections.NameOf(stop.Section)}  {stop.Completed} / {stop.Total}";
            return title;
        }
        if (from == stop.Total)
        {
            var end = list.Take<EndOfStopCell>();
            // The row after the button is the title of the next stop, which begins the next level.
            end.Configure(_course.After(stop), () => list.JumpTo(dataIndex + 1, 0, 0, Look.TimeScene));
            return end;
        }
        var row = list.Take<ChallengeRow>();
        row.Configure(stop, from, Pick);
        // Has to follow Configure, because the setter compares with the challenges of the row's
        // current stop.
        row.Picked = _picked;
        return row;
    }

    /// <summary>A second click hides the card.</summary>
    private void Pick(HJChallenge challenge)
    {
        // Null when the same challenge is clicked again, which hides the card and clears the marks
        // below.
        _picked = challenge == _picked ? null : challenge;
        _card.Active = _picked is not null;
        _card.Configure(challenge, challenge.IsCompleted());
        _card.Started = () => _flow.Step(challenge);
        // Updates the cells that the list has now. Others get the pick in GetCellView.
        foreach (var (_, cell) in _list.Cells)
            if (cell is ChallengeRow row) row.Picked = _picked;
    }
}
