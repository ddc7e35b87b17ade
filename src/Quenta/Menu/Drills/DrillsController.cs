/*
 * Lets the player pick one drill from a DrillList and hands it to the callback given to Show. Show
 * fills the head and starts Rise, which selects the first open drill, reloads the list and slides
 * the sheet in. The list asks this class for its cells, while clicks and arrow keys go through
 * Pick, which keeps the cells, the foot and the scroll position in step with _picked. The start
 * button reads _picked when it is clicked, so it starts the drill that the foot names.
 */
using System.Collections;
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The sheet to choose a drill of a piece. It slides up from the lower edge, and shows the selected drill at the bottom.</summary>
public sealed class DrillsController : VadPopup, IVirtualListDelegate, IShowsPlayerData
{
    private const float HeadHeight = 96;
    /// <summary>
    /// Titles and drills share this height, which lets Show compute the list's height from the
    /// number of rows alone.
    /// </summary>
    private const float RowHeight = 84;
    private const float FootHeight = 120;
    private const int RowsInSight = 4;
    private const float TimeOfFoot = .2f;

    private readonly Spotlight _light;
    private readonly Head _level = new("");
    private readonly Label _title = new("", Look.TypeHeading) { MaxLines = 1 };
    private readonly Label _pickedPiece = new("", Look.TypeLabel) { Color = Look.TextSoft, MaxLines = 1, MaxWidth = 220 };
    private readonly Label _pickedDrill = new("", Look.TypeHeading) { Wrap = false };
    private readonly VirtualList _list;
    private readonly Row _foot;
    /// <summary>
    /// Empty until the first Show, so that the list and Refresh have something to read before then.
    /// </summary>
    private DrillList _drills = new("", 0, GameMode.Normal, []);
    private Action<DrillInfo>? _chosen;
    /// <summary>
    /// An index into _drills.Rows, which counts the titles too. It must point at a drill, because
    /// the start button passes on that row as it is.
    /// </summary>
    private int _picked;

    public DrillsController(Spotlight light)
    {
        _light = light;
        Backdrop = new View { TakesPointer = true };
        animationMode = VadPopupAnimationMode.DownToUp;
        ContentView = new Column
        {
            // The lower corners are hidden below the edge of the screen.
            Anchor = Anchor.BottomRight, Y = Look.RadiusPopup, Width = Look.SizePopup, Align = Align.Stretch,
            Background = Surface.Panel, Clip = true, ClipRadius = Look.RadiusPopup,
            Children =
            [
                new Row
                {
                    Height = HeadHeight - Look.SpaceTight, Padding = new Edges(Look.SpaceSection, Look.SpaceTight, Look.SpaceSection, 0), Gap = Look.SpacePart, Align = Align.Center,
                    Children =
                    [
                        _level,
                        new Column { Grow = 1, Children = [_title, new Label(Localized.String("ACTION_DRILLS", "Drills"), Look.TypeLabel) { Color = Look.TextSoft }] },
                        new IconButton(Icon.X) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
                    ],
                },
                _list = new VirtualList { Spacing = Look.SpaceNear, Padding = new Edges(Look.SpaceSection, Look.SpaceTight, Look.SpaceSection, Look.SpaceNear), Delegate = this },
                _foot = new Row
                {
                    Height = FootHeight + Look.RadiusPopup, Padding = new Edges(Look.SpaceSection, 0, Look.SpaceSection, Look.RadiusPopup), Gap = Look.SpaceGroup, Align = Align.Center,
                    Background = new Surface(Look.SurfaceCard, Look.SurfaceCardFoot) { Edge = Look.Edge },
                    Children =
                    [
                        new Column { Children = [_pickedPiece, _pickedDrill] },
                        new StartButton(Localized.String("ACTION_GO", "Go"), Icon.Play) { Grow = 1, Tone = Look.WayDrills, Clicked = () => _chosen?.Invoke(_drills.Rows[_picked]) },
                    ],
                },
            ],
        };
    }

    /// <summary>Called with true when the sheet opens, and with false when it starts to close.</summary>
    public Action<bool>? Shown { get; set; }

    /// <summary>
    /// The list must contain at least one drill: FirstPicked is -1 for a list without any, and Rise
    /// uses it as an index.
    /// </summary>
    public void Show(DrillList drills, Action<DrillInfo> chosen)
    {
        (_drills, _chosen) = (drills, chosen);
        _title.Text = _pickedPiece.Text = RichText.Escape(drills.Title);
        _level.Text = drills.Level.ToString();
        _level.Tone = Look.Level(drills.Level);
        _level.TextColor = Look.On(_level.Tone);
        // Up to four rows are in sight, and the rest is reached by scrolling. Each row counts with
        // one SpaceNear, the last one for the lower padding; ten rows give SpaceTight + 4 * (84 +
        // SpaceNear).
        _list.Height = Look.SpaceTight + Math.Min(drills.Rows.Length, RowsInSight) * (RowHeight + Look.SpaceNear);
        // The sheet takes the side opposite the spotlight, and the sign of X moves it inward from
        // that edge.
        ContentView!.Anchor = _light.IsOnRight ? Anchor.BottomLeft : Anchor.BottomRight;
        ContentView.X = _light.IsOnRight ? Look.SpaceEdge : -Look.SpaceEdge;
        Shown?.Invoke(true);
        StartTask(Rise());
    }

    public override void OnCloseButtonPressed()
    {
        // Leaving before Shown is called keeps a close request during the animation from reporting
        // a closing that doesn't happen.
        if (isAnimating) return;
        Shown?.Invoke(false);
        HideAnimated();
    }

    void IShowsPlayerData.Refresh()
    {
        // Latest keeps the number and order of the rows, so _picked stays valid. The selection
        // doesn't move on, even if its drill is now completed.
        _drills = _drills.Latest();
        _list.Refresh();
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _drills.Rows.Length;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => RowHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var row = _drills.Rows[dataIndex];
        if (row.title.Length > 0)
        {
            var title = list.Take<ChallengeTitleCell>();
            title.Configure(row.title);
            return title;
        }
        var cell = list.Take<DrillCell>();
        // Configure must come before isSelected, whose setter chooses the color of the notes from
        // the tone and the completed mark that Configure stores.
        cell.Configure(row, Look.Level(_drills.Level), row.IsCompletedIn(_drills.Mode));
        // This also marks a selected row that had no cell when Pick ran.
        cell.isSelected = dataIndex == _picked;
        cell.Clicked = () => Pick(dataIndex);
        return cell;
    }

    protected override bool OnKey(KeyPress key)
    {
        var step = key.Key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
        if (step == 0 || !isShowing) return base.OnKey(key);
        // Titles are stepped over in the direction of the key. With the rows title, drill, drill,
        // title, drill, Down goes from 2 past 3 to 4. Up from 1 passes 0 and ends at -1, so the
        // selection stays, but the key still counts as handled.
        var next = _picked + step;
        while (next >= 0 && next < _drills.Rows.Length && _drills.Rows[next].title.Length > 0) next += step;
        if (next >= 0 && next < _drills.Rows.Length) Pick(next);
        return true;
    }

    private IEnumerator Rise()
    {
        // The selection has to be set before Reload, because GetCellView compares each row with
        // _picked.
        _picked = _drills.FirstPicked;
        _pickedDrill.Text = DrillCell.NameOf(_drills.Rows[_picked]);
        _list.Reload();
        ContentView!.Active = true;
        // The content is switched on and arranged first, so that the list has its size when the
        // position of the middle row is computed.
        Stage!.Arrange();
        _list.Position = InTheMiddle(_picked);
        // The foot starts lower by its visible height and slides up after the sheet has arrived.
        _foot.Offset = new Vector2(0, FootHeight);
        yield return ShowAnimatedCoroutine();
        yield return Tween.Move(_foot, Vector2.Zero, TimeOfFoot);
    }

    private void Pick(int row)
    {
        // CellAt may yield no drill cell, for example for a row out of sight; GetCellView then
        // sets the mark when the row gets a cell. The old cell is cleared while _picked still
        // holds its row.
        if (_list.CellAt(_picked) is DrillCell before) before.isSelected = false;
        _picked = row;
        _pickedDrill.Text = DrillCell.NameOf(_drills.Rows[row]);
        if (_list.CellAt(row) is DrillCell now) now.isSelected = true;
        _list.ScrollTo(InTheMiddle(row), Look.TimeQuick);
    }

    /// <summary>Centers the selected drill, so that its neighbors are in sight too.</summary>
    private float InTheMiddle(int row) => _list.PositionOf(row, .5f, .5f);
}
