using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The challenges of a stop, in a list along the course. One card is open, at first that of the next challenge, and its popup offers
/// to start it. A click opens another card. A player who returns from a completed challenge sees it celebrated here.
/// </summary>
public sealed class HerosJourneyChallengesView : VadPopup, IContentOpener, IVirtualListDelegate
{
    private const float ListWidth = 828;

    /// <summary>The distance from one closed card to the next.</summary>
    private const float Step = Look.SizeTile + HerosJourneyChallengeCell.Gap;
    private const float TimeToArrive = 1;
    private const float TimeToPopup = .3f;
    private const float Volume = .6f;

    private readonly SelectedContentViewPopup _popup;
    private readonly PlayFlow _flow;
    private readonly AudioSource _sound;
    private readonly AudioClip? _success = Sounds.Read("sounds/effects/success.ogg");

    /// <summary>A click beside the cards closes the popup.</summary>
    private readonly Button _ground = new() { Anchor = Anchor.Fill, Overflow = 0, Yields = false, Focusable = false };
    private readonly VirtualList _list;

    private Course _course = new(new HJ(), "");
    private CourseStop? _stop;

    /// <summary>Index of a completed challenge that is still to be celebrated.</summary>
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

    /// <summary>The player returns from a challenge of the course. If it is completed, celebrates it and offers the next one.</summary>
    public void Return(Course course, CourseStop stop, string challengeId)
    {
        var played = stop.PlaceOf(challengeId);
        Configure(course, stop, played, fresh: stop.IsDone(played) ? played : -1);
        Show();
        if (stop.IsDone(played)) Lead(Celebrate(played));
    }

    /// <summary>Shows the latest progress, unless the view is closed or the player is about to start something.</summary>
    /// <param name="left">
    /// The challenge that was played last; the results screen may have started a different one than this view did. Empty if the player
    /// comes from elsewhere.
    /// </param>
    public void Refresh(Course course, string left)
    {
        if (!isShowing || _stop is null || _isOffering || _leading is { IsDone: false }) return;
        if (course.StopOf(left) is { } there) Configure(course, there, there.PlaceOf(left));
        else if (Array.Find(course.Stops, stop => (stop.Level, stop.Section) == (_stop.Level, _stop.Section)) is { } stop) Configure(course, stop, _open);
        else Hide();
    }

    /// <summary>Shows progress that has arrived from elsewhere, without scrolling.</summary>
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

    /// <summary>Also cancels a popup that was about to open.</summary>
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
        cell.Card.FilmWanted = FilmAbout(_stop.Challenges[dataIndex]);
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
        // A player who scrolls the open card out of sight is done with it.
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

    /// <summary>Scrolls an open card to second place, below the previous one.</summary>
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

    /// <summary>Opens the film about a challenge's piece; null if there is none.</summary>
    private Action? FilmAbout(HJChallenge challenge)
    {
        if (challenge.parts is not [var part, ..]) return null;
        var piece = part.song.Annotations[0].Id;
        return VadFirebase.GetAnnotationVideoLink(piece) is { } address ? Watch : null;

        void Watch()
        {
            // The preview must neither play on nor start beside the film.
            _leading?.Stop();
            _popup.CloseButtonPressed();
            VadFirebase.LogEvent("video_link_pressed", "annotation_id", piece);
            Device.System.OpenAddress(address);
        }
    }

    private void GoOn()
    {
        if (_course.After(_stop!) is { } next) Open(_course, next);
        else OnCloseButtonPressed();
    }
}
