/*
 * Tests scrolling on a headless stage: a virtual list that reuses its cells, keyboard focus in
 * such a list, and a scroll view moved by drag, wheel, bar or code. A test adds its view to the
 * stage, lets a frame pass so that the layout gives it sizes and a range, then feeds input or sets
 * positions and looks at the result. Two delegates supply the lists: `Rows` gives cells of two
 * heights that remember their index, `Songs` gives rows of named buttons between titles.
 */
using System.Numerics;

namespace Quenta.Platform.Tests;

public class ScrollTests
{
    private sealed class Cell : View
    {
        public static int Made;

        public int Shows;

        public Cell() => Made++;
    }

    private sealed class Rows(int count) : IVirtualListDelegate
    {
        public int Count = count;

        public int GetNumberOfCells(VirtualList list) => Count;

        public float GetCellViewSize(VirtualList list, int dataIndex) => dataIndex % 2 == 0 ? 40 : 60;

        public View GetCellView(VirtualList list, int dataIndex)
        {
            var cell = list.Take<Cell>();
            cell.Shows = dataIndex;
            return cell;
        }
    }

    [Fact]
    public void A_long_list_creates_only_visible_cells()
    {
        using var headless = new Headless();
        // The counter is static and outlives a test, so it starts from zero here.
        Cell.Made = 0;
        var list = new VirtualList { Width = 300, Height = 500, Spacing = 10, Padding = new Edges(20, 30), Delegate = new Rows(10_000) };
        headless.Stage.Scenes.Add(list);
        headless.Run(.1);
        // Padding above and below, 5000 pairs of 40 and 60, and 9999 gaps, less the visible 500,
        // make 599550.
        Assert.Equal(30 * 2 + 5_000 * 100 + 9_999 * 10 - 500, list.Range);
        for (var position = 0f; position < 20_000; position += 137)
        {
            list.Position = position;
            headless.Step();
            foreach (var (index, cell) in list.Cells)
            {
                Assert.Equal(index, ((Cell)cell).Shows);
                Assert.Equal((20, 260), (cell.Bounds.Left, cell.Bounds.Width));
                // Two cells with their gaps take 120, so cell 3 begins at 30 + 120 + 50 = 200; the
                // division has to drop its remainder.
                Assert.Equal(30 + index / 2 * 120 + index % 2 * 50, cell.Bounds.Top);
            }
        }
        // The loop passes over more than 300 cells, so a count this low needs cells that `Take`
        // hands out again.
        Assert.InRange(Cell.Made, 8, 14);

        // The middle of the cell moves to the middle of the list.
        list.JumpTo(5_001, .5f, .5f);
        // Cell 5001 begins at 300080 and is 60 high; its middle, 300110, less half the height of
        // the list gives 299860.
        Assert.Equal(30 + 2_500 * 120 + 50 + 30 - 250, list.Position);
        headless.Step();

        // A refresh keeps the scroll position and the focus.
        var (place, cells, made) = (list.Position, list.Cells.ToArray(), Cell.Made);
        ((Rows)list.Delegate!).Count++;
        list.Refresh();
        headless.Step();
        Assert.Equal((place, made), (list.Position, Cell.Made));
        // The same views must stay at the same indexes, not just equally many of them.
        Assert.Equal(cells, list.Cells);
        Assert.Equal(10_001, list.NumberOfCells);
        ((Rows)list.Delegate).Count--;
        list.Refresh();
        headless.Step();
        // Cell 0 is far above the visible part, so no view exists for it.
        Assert.Null(list.CellAt(0));

        var glide = list.JumpTo(9_999, 1, 1, .5f);
        headless.Run(.3);
        Assert.False(glide.IsDone);
        headless.Run(.3);
        // The end of the last cell meets the end of the list, which leaves the bottom padding of
        // 30 out of view.
        Assert.Equal(list.Range - 30, list.Position, 1f);

        ((Rows)list.Delegate!).Count = 3;
        list.Reload();
        headless.Step();
        // Three cells need 220 of the 500 pixels with gaps and padding, so there is nothing to
        // scroll and the position falls back to 0.
        Assert.Equal((0f, 0f, 3), (list.Position, list.Range, list.Cells.Count()));
    }

    /// <summary>Two buttons in each row, and a title above every fifth row.</summary>
    private sealed class Songs : IVirtualListDelegate
    {
        public int GetNumberOfCells(VirtualList list) => 100;

        public float GetCellViewSize(VirtualList list, int dataIndex) => 100;

        public View GetCellView(VirtualList list, int dataIndex)
        {
            if (dataIndex % 5 == 0) return list.Take<Label>();
            var row = list.Take(static () => new Row { Children = [new Button { Width = 50, Height = 50 }, new Button { Width = 50, Height = 50 }] });
            // A row may come back from earlier use with its old names, so both are set on each
            // call.
            for (var i = 0; i < 2; i++) row.Children[i].Name = $"{dataIndex}.{i}";
            return row;
        }
    }

    [Fact]
    public void Tab_leaves_a_list_and_arrow_keys_move_within_it()
    {
        using var headless = new Headless();
        headless.Stage.Scenes.Add(new Column
        {
            Anchor = Anchor.Fill, Align = Align.Stretch,
            Children = [new Button { Name = "before", Height = 50 }, new VirtualList { Grow = 1, Delegate = new Songs() }, new Button { Name = "after", Height = 50 }],
        });
        headless.Step();
        // Row 0 is a title without a button, so the focus enters at row 1. Tab visits the buttons
        // of that row, then leaves the list and wraps around.
        Assert.Equal("before 1.0 1.1 after before", Press(Key.Tab, 5));
        Assert.Equal("1.0", Press(Key.Tab, 1));
        // Down skips the titles in rows 5 and 10; Up later skips row 10 as well and stays in the
        // right column.
        Assert.Equal("2.0 3.0 4.0 6.0 7.0 8.0 9.0 11.0", Press(Key.Down, 8));
        Assert.Equal("11.1 11.1", Press(Key.Right, 2));
        Assert.Equal("9.1", Press(Key.Up, 1));
        Assert.Equal("after", Press(Key.Tab, 1));

        // `string.Join` pulls the lazy sequence in order, so a name is read after its own key
        // press and half a second of frames, in which the list can scroll.
        string Press(Key key, int times) => string.Join(' ', Enumerable.Range(0, times).Select(_ =>
        {
            headless.Press(key);
            headless.Run(.5);
            return headless.Stage.Focused?.Name;
        }));
    }

    [Fact]
    public void A_drag_scrolls_instead_of_clicking_and_then_glides()
    {
        using var headless = new Headless();
        var clicks = 0;
        var scroll = headless.Stage.Scenes.Add(new ScrollView
        {
            Width = 200, Height = 200,
            Content = new Column { Children = [new Button { Width = 200, Height = 2_000, Rest = 0, Clicked = () => clicks++ }] },
        });
        headless.Step();
        var input = headless.Stage.Input;
        Assert.Equal(1_800, scroll.Range);

        input.Down(new Vector2(50, 150));
        for (var y = 150; y >= 50; y -= 10)
        {
            input.Move(new Vector2(50, y));
            headless.Step();
        }
        var dragged = scroll.Position;
        // The pointer moves 100 pixels, but up to 20 may pass before the press counts as a drag.
        Assert.InRange(dragged, 80, 100);
        input.Up(new Vector2(50, 50));
        headless.Run(.1);
        Assert.InRange(scroll.Position, dragged + 20, dragged + 100);

        // A touch stops the gliding and clicks nothing; the next one clicks.
        input.Down(new Vector2(50, 50));
        var stopped = scroll.Position;
        input.Up(new Vector2(50, 50));
        headless.Run(.2);
        Assert.Equal((stopped, 0), (scroll.Position, clicks));
        input.Down(new Vector2(50, 50));
        input.Up(new Vector2(50, 50));
        Assert.Equal(1, clicks);

        // The window loses the focus during a drag.
        input.Down(new Vector2(50, 150));
        input.Move(new Vector2(50, 100));
        headless.Stage.SendFocus(false);
        // Read after the focus is lost: the drag up to here may count, the move to 20 below must
        // not.
        stopped = scroll.Position;
        input.Move(new Vector2(50, 20));
        headless.Run(.2);
        Assert.Equal(stopped, scroll.Position);

        scroll.Position = 1e6f;
        // No frame runs in between, so the setter itself has to limit the position.
        Assert.Equal(scroll.Range, scroll.Position);
        input.Move(new Vector2(50, 50));
        input.Wheel(new Vector2(0, -80));
        headless.Run(1);
        Assert.Equal(scroll.Range - 80, scroll.Position);
    }

    [Fact]
    public void The_mouse_can_drag_the_bar_from_start_to_end()
    {
        using var headless = new Headless();
        var scroll = headless.Stage.Scenes.Add(new ScrollView { Width = 200, Height = 232, Content = new View { Height = 10_232 } });
        headless.Step();
        var input = headless.Stage.Input;
        // The bar is 32 pixels long, so each pixel scrolls by 50.
        input.Down(new Vector2(190, 10));
        Assert.Equal(0, scroll.Position);
        // The pointer leaves the bar sideways, yet the drag goes on: 100 pixels down make 5000.
        input.Move(new Vector2(150, 110));
        headless.Step();
        Assert.Equal(5_000, scroll.Position);
        input.Up(new Vector2(150, 110));
        headless.Run(.5);
        Assert.Equal(5_000, scroll.Position);

        // A press beside the bar centers it on the pointer: its start moves to 216 - 16 = 200, and
        // 200 * 50 is the whole range.
        input.Down(new Vector2(190, 216));
        Assert.Equal(10_000, scroll.Position);
    }

    [Fact]
    public void A_position_set_before_the_first_layout_is_kept()
    {
        using var headless = new Headless();
        var scroll = headless.Stage.Scenes.Add(new ScrollView { Width = 200, Height = 200, Content = new View { Height = 1_000 } });
        // Without a layout the range isn't known yet, and the position must not be cut to 0 for
        // that.
        scroll.Position = 300;
        headless.Step();
        Assert.Equal(300, scroll.Position);
    }
}
