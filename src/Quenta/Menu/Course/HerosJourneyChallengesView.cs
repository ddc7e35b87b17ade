using System.Collections;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The challenges of a stop, one below the other along the course. One card is open, at first that of the next challenge; a press
/// opens another, and its popup comes to start it. Back from the game, the player finds here what he has won.
/// </summary>
public sealed class HerosJourneyChallengesView : VadPopup, IContentOpener, IVirtualListDelegate
{
    private const float ListWidth = 828;

    /// <summary>From one closed card to the next.</summary>
    private const float Step = Look.SizeTile + HerosJourneyChallengeCell.Gap;
    private const float TimeToArrive = 1;
    private const float TimeToPopup = .3f;
    private const float Volume = .6f;

    private readonly SelectedContentViewPopup _popup;
    private readonly PlayFlow _flow;
    private readonly AudioSource _sound;
    private readonly AudioClip? _success = Sounds.Read("sounds/effects/success.ogg");

    /// <summary>A press beside the cards closes what is open.</summary>
    private readonly Button _ground = new() { Anchor = Anchor.Fill, Overflow = 0, Yields = false, Focusable = false };
    private readonly VirtualList _list;

    private Course _course = new(new HJ(), "");
    private CourseStop? _stop;

    /// <summary>Place of a challenge that is done, but has yet to be celebrated.</summary>
    private int _fresh = -1;
    private int _open = -1;
    private int _closing = -1;
    private float _growth = 1;
    private Tween? _growing;
    private FrameTask? _leading;
    private bool _isOffering;

    public HerosJourneyChallengesView(SelectedContentViewPopup popup, PlayFlow flow)
    {
        (_popup, _flow) = (popup, flow);
        _sound = Own(new AudioSource());
        _ground.Clicked = popup.CloseButtonPressed;
        animationMode = VadPopupAnimationMode.Alpha;
        hideDuration = .3f;
        Backdrop = new View();
        ContentView = new View
        {
            Anchor = Anchor.Fill, Overflow = 0,
            Children =
            [
                _ground,
                _list = new VirtualList
                {
                    Anchor = Anchor.RightEdge, Width = ListWidth + Look.SpaceEdge, Spacing = HerosJourneyChallengeCell.Gap,
                    Padding = new Edges(0, Look.SpaceSection, Look.SpaceEdge, Look.SpaceSection), Delegate = this,
                },
                new TopRow { Back = OnCloseButtonPressed },
            ],
        };
    }

    private HJChallenge? OpenChallenge => _stop?.Challenges.ElementAtOrDefault(_open);

    /// <summary>Shows a stop, and offers its next challenge.</summary>
    public void Open(Course course, CourseStop stop)
    {
        Configure(course, stop, stop.PlaceOf(course.Next?.id ?? "") is >= 0 and var next ? next : stop.OpenFrom(0));
        if (!isShowing) ShowAnimated();
        Lead(Offer());
    }

    /// <summary>The player is back from a challenge that he has played on his way. When he has won it, the way leads on.</summary>
    public void Return(Course course, CourseStop stop, string challengeId)
    {
        var played = stop.PlaceOf(challengeId);
        Configure(course, stop, played, fresh: stop.IsDone(played) ? played : -1);
        Show();
        if (stop.IsDone(played)) Lead(Celebrate(played));
    }

    /// <summary>Shows the latest progress, if it is open and the player isn't about to start something.</summary>
    /// <param name="left">The challenge that he has left, which the results of another one may have started. None when he has only looked round.</param>
    public void Refresh(Course course, string left)
    {
        if (!isShowing || _stop is null || _isOffering || _leading is { IsDone: false }) return;
        if (course.StopOf(left) is { } there) Configure(course, there, there.PlaceOf(left));
        else if (Array.Find(course.Stops, stop => (stop.Level, stop.Section) == (_stop.Level, _stop.Section)) is { } stop) Configure(course, stop, _open);
        else Hide();
    }

    /// <summary>More was done elsewhere: shows it where the list stands.</summary>
    public void Refresh(Course course)
    {
        if (!isShowing || Array.Find(course.Stops, stop => (stop.Level, stop.Section) == (_stop?.Level, _stop?.Section)) is not { } stop) return;
        (_course, _stop) = (course, stop);
        ShowStop();
        _list.Refresh();
    }

    public override void OnCloseButtonPressed()
    {
        _leading?.Stop();
        _popup.CloseButtonPressed();
        HideAnimated();
    }

    /// <summary>What was about to take its place isn't wanted either.</summary>
    void IContentOpener.ContentClosed()
    {
        _isOffering = false;
        _leading?.Stop();
    }

    bool IContentOpener.KeyPassedOn(KeyPress key) => OnKey(key);

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _stop is null ? 0 : _stop.Total + (_stop.IsComplete ? 1 : 0);

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) =>
        dataIndex == _stop!.Total ? Look.SizeStart : ChallengeCard.HeightOf(OpennessOf(dataIndex));

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        if (dataIndex == _stop!.Total)
        {
            var end = list.Take<EndOfStopCell>();
            end.Configure(_course.After(_stop), GoOn);
            return end;
        }
        var cell = list.Take<HerosJourneyChallengeCell>();
        cell.Configure(_stop.Challenges[dataIndex], dataIndex + 1, _stop.Total, _stop.IsDone(dataIndex) && dataIndex != _fresh, OpennessOf(dataIndex));
        cell.Card.IsOffered = !_stop.IsDone(dataIndex);
        cell.Card.Clicked = () => Select(dataIndex);
        cell.Card.Started = () => _flow.Step(_stop.Challenges[dataIndex]);
        return cell;
    }

    protected override bool IsStill => true;

    protected override bool OnKey(KeyPress key)
    {
        if (!isShowing || _stop is null || key.Key is not (Key.Up or Key.Down)) return base.OnKey(key);
        Select(Math.Clamp(_open + (key.Key == Key.Up ? -1 : 1), 0, _stop.Total - 1));
        return true;
    }

    protected override void OnStep()
    {
        // Who scrolls on has done with the open card.
        if (_isOffering && _leading is not { IsDone: false } && _list.CellAt(_open) is null) _popup.CloseButtonPressed();
    }

    private float OpennessOf(int place) => place == _open ? _growth : place == _closing ? 1 - _growth : 0;

    private void Configure(Course course, CourseStop stop, int open, int fresh = -1)
    {
        (_course, _stop, _open, _closing, _fresh, _isOffering) = (course, stop, open, -1, fresh, false);
        _growing?.Stop();
        _growth = 1;
        ShowStop();
        _list.Reload();
        _list.Position = RestOf(open);
    }

    private void ShowStop() => _ground.Children = [new StopScenery(_stop!.Level), new AboutStop(_stop)];

    /// <summary>The open card rests below another one.</summary>
    private static float RestOf(int place) => Math.Max(0, (place - 1) * Step);

    private void Lead(IEnumerator routine)
    {
        _leading?.Stop();
        _leading = StartTask(routine);
    }

    private void Select(int place)
    {
        OpenCard(place);
        Lead(Offer());
    }

    private void OpenCard(int place)
    {
        if (place == _open) return;
        (_closing, _open, _growth) = (_open, place, 0);
        _growing?.Stop();
        _growing = Tween.Run(Look.TimeMove, t =>
        {
            _growth = t;
            _list.ResizeCells();
            foreach (var (index, view) in _list.Cells)
                if (view is HerosJourneyChallengeCell cell) cell.Openness = OpennessOf(index);
        }, Ease.SmoothStep, this);
        _list.ScrollTo(RestOf(place), Look.TimeScene);
    }

    private IEnumerator Celebrate(int place)
    {
        yield return Wait.Seconds(TimeToArrive);
        _fresh = -1;
        _sound.PlayOneShot(_success, Volume);
        if (_list.CellAt(place) is HerosJourneyChallengeCell cell) yield return cell.Celebrate();
        if (_stop!.OpenFrom(place) is >= 0 and var next)
        {
            OpenCard(next);
            yield return Wait.Seconds(Look.TimeScene);
            yield return Offer();
        }
        else _list.ScrollTo(_list.Range, Look.TimeScene);
    }

    /// <summary>Opens the popup of the open card.</summary>
    private IEnumerator Offer()
    {
        yield return Wait.Seconds(TimeToPopup);
        if (!isShowing || OpenChallenge is not { } challenge || _list.CellAt(_open) is not HerosJourneyChallengeCell cell) yield break;
        _isOffering = true;
        _popup.Open(ContentOffer.OfChallenge(challenge) with { Step = challenge }, cell.Card, this);
    }

    private void GoOn()
    {
        if (_course.After(_stop!) is { } next) Open(_course, next);
        else OnCloseButtonPressed();
    }
}
