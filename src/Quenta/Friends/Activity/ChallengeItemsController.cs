using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>One day of the activity: what it brought, step by step.</summary>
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

    /// <summary>Shows a day; its row travels from where it was pressed to its place on the page.</summary>
    /// <param name="userName">Whose day it is; empty for the player's own.</param>
    /// <param name="from">Where the row's upper end is on the stage.</param>
    public void Show(DailyProgressList day, string userName, float from)
    {
        _top.Title = userName == "" ? day.dt.DayMonthString() : $"{RichText.Escape(userName)} | {day.dt.DayMonthString()}";
        _day.Configure(ActivityRow.Of(day));
        _steps = [.. day.values.Where(step => step.type != AnnotationScoreDetailedType.XP_XP).Select(DayStep.Of)];
        Tween.FadeIn(this, Look.TimeQuick);
        TrapsFocus = true;
        _list.Reload();
        Stage!.Arrange();
        _day.Offset = new Vector2(0, FromStage(new Vector2(0, from)).Y - DayTop);
        Tween.Move(_day, Vector2.Zero, Look.TimeMove);
        foreach (var (index, cell) in _list.Cells) StartTask(Come(cell, index * TimeBetween));
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _steps.Length;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => ChallengeCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var cell = list.Take<ChallengeCell>();
        cell.Configure(_steps[dataIndex]);
        return cell;
    }

    private static IEnumerator Come(View cell, float delay)
    {
        cell.Offset = new Vector2(0, Rise);
        cell.Alpha = 0;
        yield return Wait.Seconds(delay);
        Tween.Fade(cell, 1, Look.TimeMove);
        yield return Tween.Move(cell, Vector2.Zero, Look.TimeMove);
    }

    private void Hide()
    {
        TrapsFocus = false;
        Tween.FadeOut(this, Look.TimeQuick);
    }
}
