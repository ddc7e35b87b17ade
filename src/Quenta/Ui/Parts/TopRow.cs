using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>The top of a page without tabs: a back button at the left, always in the same place, and a title.</summary>
public sealed class TopRow : View
{
    private readonly IconButton _back = new(Icon.CaretLeft) { Shortcut = Key.Escape };
    private readonly Label _title;
    private readonly Row _right = new() { Gap = Look.SpacePart, Align = Align.Center };

    public TopRow(string title = "")
    {
        Anchor = Anchor.TopEdge;
        Margin = new Edges(Look.SpaceEdge, Look.SpaceTop, Look.SpaceEdge, 0);
        Height = Look.SizeControl;
        _title = new Label(title, Look.TypeHeading) { Grow = 1, MaxLines = 1 };
        Add(new Row
        {
            Anchor = Anchor.Fill, Gap = Look.SpacePart, Align = Align.Center,
            Children = [_back, _title, _right],
        });
    }

    public string Title { set => _title.Text = value; }

    /// <summary>Called by the back button and the Escape key.</summary>
    public Action? Back { get => _back.Clicked; set => _back.Clicked = value; }

    /// <summary>Off while the page is leaving, so that Escape reaches the page below.</summary>
    public bool HasShortcut { set => _back.Shortcut = value ? Key.Escape : Key.Other; }

    public IReadOnlyList<View> Right { get => _right.Children; set => _right.Children = value; }
}
