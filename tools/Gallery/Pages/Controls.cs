using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Gallery.Pages;

public static class Controls
{
    public static View LongList() => new Row
    {
        Anchor = Anchor.Fill, Background = new Surface(Look.GroundSky), Align = Align.Stretch,
        Children = [new VirtualList { Grow = 1, Spacing = Look.SpaceRow, Padding = new Edges(Look.SpaceEdge), Delegate = new Rows() }],
    };

    private sealed class Rows : IVirtualListDelegate
    {
        public int GetNumberOfCells(VirtualList list) => 10_000;

        public float GetCellViewSize(VirtualList list, int dataIndex) => Look.SizeTile;

        public View GetCellView(VirtualList list, int dataIndex)
        {
            var cell = list.Take<Cell>();
            cell.Title.Text = $"Row {dataIndex}";
            return cell;
        }
    }

    private sealed class Cell : Button
    {
        public readonly Label Title = new("", new TextStyle(22, 800)) { Anchor = Anchor.MiddleLeft, X = 24 };

        public Cell()
        {
            Background = Surface.Card;
            FocusRadius = Look.RadiusCard;
            Children = [Title];
        }

        protected override void OnStateChanged() => Background = IsOver ? Surface.CardLit : Surface.Card;
    }
}
