/*
 * Puts a button in the corner and a popup with a grid of further buttons above it. Fill builds the
 * grid from TesterActions or TesterViews, whichever segment is picked, and runs on creation, at
 * each ShowMenu and when the segment changes. ButtonOf makes each TesterAction into a button that
 * runs it and then renews its own text.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>A menu for testers, on top of the program's own. Each button does one thing.</summary>
public sealed class TesterMenu : View
{
    private const float RowHeight = 50;
    private const int Columns = 3;

    /// <summary>Switches between actions and views.</summary>
    private readonly Segments _kind = new("Actions", "Views");

    /// <summary>
    /// Stays in the popup for good. Fill replaces only its children, so the header with the
    /// segments is left alone.
    /// </summary>
    private readonly Column _rows = new() { Gap = Look.SpaceNear, Align = Align.Stretch };
    private readonly VadPopup _list = new() { animationMode = VadPopupAnimationMode.Alpha };

    public TesterMenu()
    {
        Name = "Tester's menu";
        Anchor = Anchor.Fill;
        Overflow = 0;
        _kind.Changed = _ => Fill();
        _list.ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = 2 * Look.SizePopup, Padding = Look.SpaceGroup, Gap = Look.SpacePart, Align = Align.Stretch,
            Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children =
            [
                new Row
                {
                    Gap = Look.SpacePart, Align = Align.Center,
                    Children = [new Label("Tester's menu", Look.TypeTitle) { Grow = 1 }, _kind, new IconButton(Icon.X) { Ground = Ground.Panel, Name = "Close", Clicked = HideMenu }],
                },
                _rows,
            ],
        };
        Children =
        [
            new QuietButton("Tester", Icon.GearSix) { Anchor = Anchor.BottomLeft, X = Look.SpaceNear, Y = -Look.SpaceNear, Ground = Ground.Art, Clicked = ShowMenu },
            _list,
        ];
    }

    public void ShowMenu()
    {
        // Filled again before it appears, since a state shown as on or off may have changed while
        // the menu was hidden.
        Fill();
        _list.ShowAnimated();
    }

    public void HideMenu() => _list.HideIfNotAnimating();

    protected override void OnCreate()
    {
        Fill();
        // Not animated, so the list is open as soon as the menu is created.
        _list.Show();
    }

    private void Fill()
    {
        var actions = _kind.Picked == 0 ? new TesterActions(this).All : new TesterViews(this).All;
        // Chunk leaves a shorter last row: 16 actions in threes give five full rows and one with a
        // single button.
        _rows.Children = [.. actions.Chunk(Columns).Select(line => new Row { Gap = Look.SpaceTight, Align = Align.Stretch, Height = RowHeight, Children = [.. line.Select(ButtonOf)] })];
    }

    private static QuietButton ButtonOf(TesterAction action)
    {
        var button = new QuietButton { Ground = Ground.Panel, Grow = 1, Width = 0 };
        ShowState();
        button.Clicked = () =>
        {
            action.Do();
            // The action may have switched what IsOn reports, so the text is made again; no other
            // button is renewed.
            ShowState();
        };
        return button;

        void ShowState() => button.Text = action.IsOn is null ? action.Title : $"{action.Title}: {(action.IsOn() ? "on" : "off")}";
    }
}
