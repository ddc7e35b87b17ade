/*
 * Shows a graph of the player's last seven weeks in a panel with a close button. The graph gets
 * its data in the constructor and plays its entrance whenever the popup is shown.
 */
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Shows how well the player has kept the goal in recent weeks.</summary>
internal sealed class DailyGoalEncouragePopup : VadPopup
{
    private const int Weeks = 7;
    private const float GraphHeight = 240;

    private readonly DailyGoalGraph _graph = new() { Height = GraphHeight, Margin = new Edges(DailyGoalGraph.Left, 0, Look.SpacePart, Look.SpaceSection) };

    public DailyGoalEncouragePopup()
    {
        // The history is read once, here. Showing the same popup again repeats these numbers, so
        // newer ones need a new popup.
        _graph.Show(XPHistory.Of(XPDurationType.Weeks, Weeks));
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = 2 * Look.SizePopupSmall, Padding = Look.SpaceSection, Gap = Look.SpaceGroup, Align = Align.Stretch, Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children =
            [
                new Row
                {
                    Align = Align.Center,
                    Children = [new Label("Your last weeks", Look.TypeTitle) { Grow = 1 }, new IconButton(Icon.X) { Ground = Ground.Panel, Name = "Close", Clicked = OnCloseButtonPressed }],
                },
                _graph,
            ],
        };
    }

    public override void ShowAnimated()
    {
        // The base method comes first, so that the popup's own showing has begun when the graph
        // makes its entrance.
        base.ShowAnimated();
        _graph.Arrive();
    }
}
