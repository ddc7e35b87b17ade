/*
 * Lists the exercises or levels of a finished training and lets the player tick some to train
 * again. TrainingRows holds the selection; a click changes it there, and Refresh then brings the
 * check box, the buttons and the list in line with it. TrainAgain and Leave are the ways out: they
 * set _isLeaving, close the cover, load the next scene and unload this one.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The results of a training, from <see cref="GameInfo.trainingGameOverInfo"/>. The player can select exercises to train again, or continue with the course.</summary>
public sealed class TrainingGameOverController : Scene, IVirtualListDelegate
{
    private const float PictureWidth = 400;
    private const float HeadHeight = 150;
    private const int SecondsAwake = 5;

    // How the rows come in
    private const float Rise = 16;
    private const float TimeToFirst = .2f;
    private const float TimeBetween = .04f;

    private readonly TrainingGameOverInfo _result = GameInfo.trainingGameOverInfo;
    private readonly TrainingRows _rows;
    private readonly UITransitionOverlay _cover = new();
    private readonly CheckBox _all = new();
    private readonly StartButton _again = new("", Icon.Play);

    /// <summary>In the same place, while nothing is selected.</summary>
    private readonly StartButton _next = new(Localized.String("GAME_OVER_NEXT_CHALLENGE", "Next challenge")) { IconAfter = Icon.CaretRight };
    private readonly VirtualList _list;
    /// <summary>
    /// Set by the first way out and not reset, so a second click while the cover closes can't start
    /// another change of scene.
    /// </summary>
    private bool _isLeaving;

    public TrainingGameOverController()
    {
        // Comes before the tree, which reads the trainer, the sum, the level and the time from it.
        _rows = new TrainingRows(_result);
        // The check box doesn't hold the selection. Its mark is worked out again in Refresh.
        _all.Clicked = () =>
        {
            _rows.ToggleAll();
            Refresh();
        };
        _again.Clicked = TrainAgain;
        _next.Clicked = OnLetsGoPressed;
        Children =
        [
            new Night(),
            new TopRow { Back = () => Leave("training_gameover_show_menu") },
            new Row
            {
                Anchor = Anchor.Fill, Margin = new Edges(Look.SpaceEdge, Look.SpaceTop, Look.SpaceEdge, Look.SpaceEdge), Gap = Look.SpaceGroup, Align = Align.Stretch,
                Children =
                [
                    new Column
                    {
                        Width = PictureWidth, Gap = Look.SpaceGroup, Align = Align.Stretch, Padding = new Edges(0, Look.SizeControl + Look.SpaceGroup, 0, 0),
                        Children = [new EmblemView { Grow = 1, Width = float.NaN, Height = float.NaN, Trainer = TrainerLook.Of(_rows.Trainer.Type).Emblem, Tone = Look.Level(Level), ClipRadius = Look.RadiusCard }, _again, _next],
                    },
                    new Column
                    {
                        Grow = 1, Align = Align.Stretch, Background = Surface.Card, Clip = true, ClipRadius = Look.RadiusCard, Overflow = Look.Shadow.Reach,
                        Children =
                        [
                            new Row
                            {
                                Height = HeadHeight, Padding = new Edges(Look.SpaceSection, 0), Gap = Look.SpaceRow, Align = Align.Center,
                                Children =
                                [
                                    new Column
                                    {
                                        Grow = 1, Gap = Look.SpaceTight,
                                        Children =
                                        [
                                            new Label(_rows.Trainer.ResultsTitle?.Invoke() ?? _rows.Trainer.Name, Look.TypeTitle) { MaxLines = 1, SmallestZoom = .6f },
                                            new Label(Time, TrainingClock.Spaced) { Color = Look.TextMuted, Active = Time.Length > 0 },
                                            new Label(Localized.String("TRAINING_AGAIN_HELP", "Select exercises to train them again"), Look.TypeLabel) { Color = Look.TextMuted, MaxLines = 1, SmallestZoom = .7f },
                                        ],
                                    },
                                    new Label(_rows.Sum, Look.TypeHeading),
                                    _all,
                                ],
                            },
                            _list = new VirtualList { Grow = 1, Delegate = this },
                        ],
                    },
                ],
            },
            _cover,
        ];
        _cover.Show();
        // Needs _list, which is assigned inside the tree above. It also gives the two buttons
        // their first state, so that one of them is active from the start.
        Refresh();
    }

    /// <summary>The highest level with a completed entry in the list.</summary>
    private int Level => _rows.Rows.Where(row => row.completed).Select(row => row.level).DefaultIfEmpty(1).Max();

    /// <summary>Empty if the player has only opened the list, without a training.</summary>
    private string Time => _result.resultCellInfo is { timeSeconds: > 0 } run && _rows.Rows.Count > 0 ? TrainingClock.Tell(run.timeSeconds, run.playCount) : "";

    protected override void OnStart() => StartTask(FadeInScene());

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _rows.Rows.Count;

    /// <summary>
    /// All rows have the same height, whatever they show.
    /// </summary>
    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => TrainingTableCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var cell = list.Take<TrainingTableCell>();
        // Handler and contents are set on each call, so a cell doesn't depend on what it showed
        // before. The cell passes its own row to the handler, which therefore needs no index.
        cell.onCheckBoxClicked = row =>
        {
            _rows.Toggle(row);
            // Toggling one row can change others of the same exercise, so the whole list is
            // refreshed.
            Refresh();
        };
        var row = _rows.Rows[dataIndex];
        cell.Configure(row, _rows.IsDone(row), _rows.WayOf(row));
        return cell;
    }

    private void Refresh()
    {
        // An empty list has 0 of 0 rows ticked, which would count as complete without the first
        // condition.
        _all.IsChecked = _rows.Rows.Count > 0 && _rows.Ticked == _rows.Rows.Count;
        _again.Active = _rows.Ticked > 0;
        // The opposite of _again, so the place below the picture holds one button at a time. With
        // two rows ticked, it is the one to train again, with "(2)" in its text.
        _next.Active = !_again.Active;
        _again.Text = $"{Localized.String("TRAINING_AGAIN", "Train again")} ({_rows.Ticked})";
        _list.Refresh();
    }

    /// <summary>
    /// Prepares the rows while the cover still hides them. Their tweens aren't awaited and go on as
    /// it opens.
    /// </summary>
    private IEnumerator FadeInScene()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(SecondsAwake);
        yield return Wait.Seconds(.1);
        // Staggers the rows by index: index 0 starts after .2 seconds, index 5 after .4.
        foreach (var (index, cell) in _list.Cells) cell.ComeUp(Rise, TimeToFirst + index * TimeBetween);
        // The check marks share one delay, counted from the number of cells, so that they bounce
        // together after the rows have come in. Ten cells give .6 seconds plus TimeMove.
        foreach (var (_, cell) in _list.Cells) ((TrainingTableCell)cell).CheckOff(TimeToFirst + _list.Cells.Count() * TimeBetween + Look.TimeMove);
        yield return _cover.AnimateHide(.4f);
    }

    /// <summary>
    /// The button is active just while something is ticked, so Again gets a selection. The choice
    /// is stored in GameInfo before the game scene is loaded, and the mode stays that of the
    /// finished training.
    /// </summary>
    private void TrainAgain()
    {
        if (_isLeaving) return;
        _isLeaving = true;
        VadFirebase.LogEvent("start_training", "source", "go");
        VadFirebase.LogEvent(_rows.Trainer.Event, "source", "home");
        GameInfo.Choose(_rows.Trainer.Chosen(new Choice { Mode = _result.Mode }, _rows.Again()));
        StartTask(LoadGameScene());
    }

    /// <summary>
    /// Closes the cover before the change and unloads this scene after the game has loaded, since
    /// this coroutine belongs to it.
    /// </summary>
    private IEnumerator LoadGameScene()
    {
        yield return _cover.AnimateShow(.4f);
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        yield return VadSceneManager.Instance.LoadGameScene();
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOverTraining);
    }

    /// <summary>Returns to the menu, which starts the next challenge of the course at once.</summary>
    private void OnLetsGoPressed()
    {
        // Leave makes the same check, but too late for the lines below: a click after the back
        // button would still set the automatic start for a menu the player wanted to see.
        if (_isLeaving) return;
        NavigationInfo.LetsGoAutoStart = true;
        UITransitionOverlay.ShowDefaultArt();
        Leave("training_gameover_lets_go");
    }

    /// <summary>
    /// Shared by the back button and the next challenge, which differ in the logged event and in
    /// what is set beforehand.
    /// </summary>
    private void Leave(string eventName)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        VadFirebase.LogEvent(eventName);
        StartTask(ShowMainMenu());
    }

    /// <summary>
    /// The menu is loaded and made active before this scene goes. The sleep timeout needs no change
    /// here, because FadeInScene has already returned it to the system.
    /// </summary>
    private IEnumerator ShowMainMenu()
    {
        yield return _cover.AnimateShow(.4f);
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOverTraining);
    }
}
