/*
 * Shows one day as a page: a title, the day's row, and a list with a cell for each step except XP.
 * Show brings in a day with animations, Refresh replaces its data while the page is active, and
 * Hide fades it out. Show and Refresh both call Take first, because it fills the array that the
 * list reads through the delegate methods.
 */
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>The progress steps of one day.</summary>
public sealed class ChallengeItemsController : View, IVirtualListDelegate
{
    private const float DayTop = 88;
    private const float StepsTop = 232;
    private const float Rise = 24;
    private const float TimeBetween = .04f;

    private readonly TopRow _top = new();
    private readonly DailyProgressCell _day = new() { Anchor = Anchor.TopEdge, Y = DayTop, Height = DailyProgressCell.CellHeight, Usable = false };
    private readonly VirtualList _list;
    private DayStep[] _steps = [];
    private VadDate _date = new();
    private string _userName = "";

    public ChallengeItemsController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Active = false;
        _top.Back = Hide;
        _list = new VirtualList
        {
            Anchor = Anchor.Fill, Margin = new Edges(0, StepsTop, 0, 0), Padding = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, Look.SpaceGroup),
            Spacing = Look.SpacePart, Delegate = this,
        };
        Children = [new Night(), _list, _day, _top];
    }

    /// <summary>Shows a day; its row moves from where it was clicked to its place on the page.</summary>
    /// <param name="userName">The friend's name; empty for the player's own days.</param>
    /// <param name="from">The top of the clicked row on the stage.</param>
    public void Show(DailyProgressList day, string userName, float from)
    {
        // Set before Take, which builds the title from it, and kept for later calls of Refresh.
        _userName = userName;
        Take(day);
        Tween.FadeIn(this, Look.TimeQuick);
        TrapsFocus = true;
        _list.Reload();
        // The positions must be up to date before the stage coordinate is converted and the list's
        // cells are animated.
        Stage!.Arrange();
        // Starts the row where it was clicked: a top of 300 on the page gives an offset of 212,
        // which then shrinks to zero.
        _day.Offset = new Vector2(0, FromStage(new Vector2(0, from)).Y - DayTop);
        Tween.Move(_day, Vector2.Zero, Look.TimeMove);
        foreach (var (index, cell) in _list.Cells) cell.ComeUp(Rise, index * TimeBetween);
    }

    /// <summary>Updates the day of the same player.</summary>
    public void Refresh(IEnumerable<DailyProgressList> days)
    {
        // If the shown date is not among the days, the page keeps its present steps.
        if (!Active || days.FirstOrDefault(day => day.dt.IsSameDate(_date)) is not { } day) return;
        Take(day);
        _list.Refresh();
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _steps.Length;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => ChallengeCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var cell = list.Take<ChallengeCell>();
        cell.Configure(_steps[dataIndex]);
        return cell;
    }

    private void Take(DailyProgressList day)
    {
        _date = day.dt;
        _top.Title = _userName == "" ? _date.DayMonthString() : $"{RichText.Escape(_userName)} | {_date.DayMonthString()}";
        _day.Configure(ActivityRow.Of(day));
        // XP already appears in the day's row, so it gets no cell.
        _steps = [.. day.values.Where(step => step.type != AnnotationScoreDetailedType.XP_XP).Select(DayStep.Of)];
    }

    private void Hide()
    {
        TrapsFocus = false;
        Tween.FadeOut(this, Look.TimeQuick);
    }
}
