/*
 * Lists the player and the followed friends in a panel at the right edge, and reports choices
 * through callbacks that ChallengeController sets. Refresh rebuilds _users from the backend cache,
 * and the virtual list then asks for its cells through the delegate methods, which read _users and
 * _selected. Select moves the selection and asks for the days, or for the profile if the row was
 * already selected. Closing with the button marks the progress of everyone in the list as seen.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>
/// A list at the side with the player and friends. The first click on a friend shows the daily activity, the second one the
/// profile. Players who aren't logged in are invited to do so.
/// </summary>
public sealed class FriendListController : VadPopup, IShowsPlayerData, IVirtualListDelegate
{
    private const float PanelWidth = 460;

    private readonly VirtualList _list;
    private readonly NewsDot _notificationBadge = new();
    private readonly Label _goal;
    private readonly Button _addFriend;
    /// <summary>
    /// Empty without a login; otherwise the player is at index 0 and the friends follow.
    /// </summary>
    private List<UserInfo> _users = [];
    /// <summary>
    /// An index into _users, which is why 0 stands for the player and is also the fallback when a
    /// selected friend is gone.
    /// </summary>
    private int _selected;

    public FriendListController()
    {
        animationMode = VadPopupAnimationMode.RightToLeft;
        ContentView = new Column
        {
            // Only the left corners are round.
            Anchor = Anchor.RightEdge, X = Look.RadiusPopup, Width = PanelWidth + Look.RadiusPopup, Padding = new Edges(0, 0, Look.RadiusPopup, 0), Align = Align.Stretch,
            Background = Surface.Panel, Clip = true, ClipRadius = Look.RadiusPopup,
            Children =
            [
                new Row
                {
                    Height = Look.SizeBar, Padding = new Edges(Look.SpaceSection, 0), Gap = Look.SpaceNear, Align = Align.Center,
                    Children =
                    [
                        new Label(Localized.String("FRIENDS_TITLE", "Friends"), Look.TypeTitle) { Grow = 1, MaxLines = 1 },
                        new IconButton(Icon.BellSimple) { Name = "Notifications", Ground = Ground.Panel, Corner = _notificationBadge, Clicked = OnNotificationsPressed },
                        new IconButton(Icon.X) { Name = "Close friends", Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
                    ],
                },
                _goal = new Label(Localized.String("DAILY_GOAL", "Daily goal"), Look.TypeLabel)
                {
                    Height = Look.SizeGrip, Margin = new Edges(Look.SpaceSection, 0), TextAlign = Align.End, Color = Look.TextMuted,
                },
                _list = new VirtualList { Grow = 1, Spacing = Look.SpaceTight, Delegate = this },
                new Row
                {
                    Padding = new Edges(Look.SpaceSection, Look.SpacePart, Look.SpaceSection, Look.SpaceSection), Gap = Look.SpaceNear,
                    Children =
                    [
                        _addFriend = new PushButton(Localized.String("ADD_FRIEND", "Add friend"), Icon.UserPlus) { Grow = 1, SidePadding = Look.SpaceNear, Clicked = () => OrLogIn(AddFriend) },
                        new QuietButton(Localized.String("INVITE_FRIEND", "Invite friend"), Icon.PaperPlaneTilt) { Grow = 1, SidePadding = Look.SpaceNear, Ground = Ground.Panel, Clicked = () => OrLogIn(InviteFriend) },
                    ],
                },
            ],
        };
    }

    /// <summary>Shows the activity of a friend, or of the player.</summary>
    public Action<UserInfo>? DaysWanted { get; set; }

    public Action<UserInfo>? ProfileWanted { get; set; }

    /// <summary>
    /// Read at the moment of the click, so it can be set after the constructor has built the
    /// buttons.
    /// </summary>
    public Action? AddFriend { get; set; }

    public Action? InviteFriend { get; set; }

    public Action? NotificationsWanted { get; set; }

    public Action? LoginWanted { get; set; }

    /// <summary>The player has seen all news.</summary>
    public Action? Closed { get; set; }

    public void ShowFriendList()
    {
        // The popup has to be on a stage by the time the focus is set below, as Stage is used
        // without a check for null.
        ShowAnimated();
        Refresh();
        Stage!.Focus(_addFriend);
    }

    /// <summary>Selects the player again.</summary>
    public void Reset()
    {
        // Set before Refresh, which takes the id at this index and looks for it again in the new
        // list.
        _selected = 0;
        Refresh();
        _list.Position = 0;
    }

    public void Refresh()
    {
        // Taken from the old list before it is replaced. If the friend at index 3 moves to 1, the
        // id is found there and the selection follows. An id that is missing gives -1, which
        // becomes 0, the player.
        var selected = _users.ElementAtOrDefault(_selected)?.id;
        _users = GameInfo.isLoggedIn ? [BE.GetMe(), .. BE.GetFollowing()] : [];
        // Friends with new progress move to the top, so find the selected one again.
        _selected = Math.Max(0, _users.FindIndex(user => user.id == selected));
        _goal.Visible = _users.Count > 0;
        // Comes after both fields are up to date, because the cells are configured from them.
        _list.Refresh();
        _notificationBadge.Active = !BE.HasSeenLatestNotification();
    }

    public override void OnCloseButtonPressed()
    {
        // The news has to be marked as seen before Closed is called, as ChallengeController then
        // reads the unseen state again for its own badge.
        foreach (var user in _users) BE.SetHasSeenLatestUserProgress(user.id);
        Closed?.Invoke();
        HideAnimated();
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _users.Count;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => FriendCell.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var user = _users[dataIndex];
        var cell = list.Take<FriendCell>();
        cell.Configure(user, dataIndex == _selected, !BE.HasSeenLatestUserProgress(user.id));
        // The handler keeps the index, not the user. It stays right only as long as the cells are
        // configured again after each change of _users, as Refresh does.
        cell.Clicked = () => Select(dataIndex);
        return cell;
    }

    private void Select(int index)
    {
        var user = _users[index];
        // The player is selected after a reset, so the first click on that row already opens the
        // profile.
        if (index == _selected)
        {
            ProfileWanted?.Invoke(user);
            return;
        }
        // Only the two affected cells are changed, without a refresh of the list. A row without a
        // cell at the moment is skipped, and gets its state from GetCellView when it is next
        // needed.
        if (_list.CellAt(_selected) is FriendCell before) before.IsSelected = false;
        // Stored before DaysWanted is called, so that a Refresh during the callback keeps the new
        // selection.
        _selected = index;
        if (_list.CellAt(index) is FriendCell now) now.IsSelected = true;
        DaysWanted?.Invoke(user);
    }

    private void OnNotificationsPressed()
    {
        _notificationBadge.Active = false;
        // Without this, the next Refresh would turn the dot on again.
        BE.SetHasSeenLatestNotification();
        NotificationsWanted?.Invoke();
    }

    /// <summary>
    /// Without a login, the click leads to the login instead and the action is dropped, not run
    /// afterwards.
    /// </summary>
    private void OrLogIn(Action? action) => (GameInfo.isLoggedIn ? action : LoginWanted)?.Invoke();
}
