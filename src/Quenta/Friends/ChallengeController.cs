using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>
/// What was played day by day, by the player himself or by a friend whom he chooses beside the page; and his own profile.
/// </summary>
public sealed class ChallengeController : View
{
    private const float TimeToFade = .3f;

    private readonly ActivityDays _days = new() { Margin = new Edges(0, Look.SizeBar, 0, 0) };
    private readonly ChallengeItemsController _day = new();
    private readonly UserController _profile;
    private readonly TabBar _bar;
    private readonly UserHead _head = new(Look.SizeHeadSmall);
    private readonly Label _name = new("", Look.TypeHeading) { MaxLines = 1, Grow = 1 };
    private readonly NewsDot _friendsListBadge = new();
    private readonly FriendListController _friends = new();
    private readonly SocialViewsController _social = new();
    private readonly MessagePopup _message = new();

    /// <summary>Whose days were asked for since the page was opened.</summary>
    private readonly HashSet<string> _refreshedUsers = [];
    private UserInfo? _shown;
    private int _tab;

    public ChallengeController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Active = false;
        var invitation = new Invitation(_message);
        _friends.DaysWanted = Show;
        _friends.ProfileWanted = _social.ShowProfile;
        _friends.AddFriend = _social.ShowSearchFriendView;
        _friends.InviteFriend = _social.InviteFriend = () => StartTask(invitation.inviteFriend());
        _friends.NotificationsWanted = _social.ShowNotifications;
        _friends.Closed = RefreshBadge;
        _social.Closed = () => _friends.RefreshData(forced: false, refreshProgress: true);
        _days.Selected = (day, from) => _day.Show(day, _shown is { isMe: false } friend ? friend.userName : "", from);
        var share = new ShareBadgePopup();
        Children =
        [
            new Night(),
            _days,
            _profile = new UserController(share) { Margin = _days.Margin, Active = false },
            _bar = new TabBar(Localized.String("ACTIVITY_TITLE", "Activity"), Localized.String("PROFILE_TITLE", "Profile"))
            {
                Pressed = PressTab,
                Left = new Row
                {
                    Width = 420, Gap = Look.SpaceNear, Align = Align.Center,
                    Children = [new IconButton(Icon.CaretLeft) { Name = "Back", Margin = new Edges(0, 0, Look.SpaceHair, 0), Shortcut = Key.Escape, Clicked = Hide }, _head, _name],
                },
                Right = new IconButton(Icon.Users) { Name = "Friends", Corner = _friendsListBadge, Clicked = ShowFriends, Active = BackendClient.IsAvailable },
            },
            share,
            _day,
            _friends,
            _social,
            _message,
        ];
    }

    private bool IsOnProfile => _tab == 1;

    private View Page => IsOnProfile ? _profile : _days;

    public Action? LoginWanted { set => _friends.LoginWanted = _social.LoginWanted = value; }

    /// <summary>The page was closed, and what was new may be seen.</summary>
    public Action? Closed { get; set; }

    public void Show()
    {
        _refreshedUsers.Clear();
        BE.LoadBackendDataCache();
        _social.Reset();
        _friends.Hide();
        _friends.Reset();
        // It may have been pressed while this page went.
        _day.Active = false;
        Tween.FadeIn(this, TimeToFade, Ease.SmoothStep);
        TrapsFocus = true;
        Show(BE.GetMe());
        if (IsOnProfile) _profile.Arrive();
        else _days.Arrive();
        RefreshBadge();
    }

    /// <summary>Progress, friends or names are others now.</summary>
    public void RefreshFriendList()
    {
        if (!Active) return;
        _refreshedUsers.Clear();
        _friends.RefreshData(forced: false, refreshProgress: true);
        RefreshBadge();
    }

    private void ShowFriends()
    {
        _friends.ShowFriendList();
        if (BE.GetFollowing().Count == 0) StartTask(LookForFriends());
    }

    /// <summary>He may have found some on another machine.</summary>
    private IEnumerator LookForFriends()
    {
        yield return Synchronisation.loadRelationshipsAndNotifications();
        RefreshFriendList();
    }

    private void RefreshBadge() => _friendsListBadge.Active = BE.HasUnseenContent();

    private void Hide()
    {
        TrapsFocus = false;
        Closed?.Invoke();
        Tween.FadeOut(this, TimeToFade, Ease.SmoothStep);
    }

    private void PressTab(int tab)
    {
        if (tab == _tab) (IsOnProfile ? (Action)_profile.ScrollToTop : _days.ScrollToTop)();
        else Open(tab);
    }

    /// <summary>The pages slide by one width.</summary>
    private void Open(int tab)
    {
        var goes = Page;
        _bar.Open = _tab = tab;
        ShowName();
        var way = new Vector2(IsOnProfile ? Size.Width : -Size.Width, 0);
        if (!Page.Active) Page.Offset = way;
        Page.Active = true;
        if (IsOnProfile) _profile.Arrive();
        Tween.Move(Page, default, Look.TimeMove);
        Tween.Move(goes, -way, Look.TimeMove).Then(() => goes.Active = goes == Page);
    }

    /// <summary>The profile is always the player's own. Until he has an account he has no name.</summary>
    private void ShowName()
    {
        var user = IsOnProfile || _shown is null ? BE.GetMe() : _shown;
        _head.Show(user);
        _head.Active = _name.Active = !user.isMe || GameInfo.isLoggedIn;
        _name.Text = RichText.Escape(user.userName);
    }

    private void Show(UserInfo user)
    {
        var isAnother = _shown?.id != user.id;
        _shown = user;
        if (isAnother && !user.isMe && IsOnProfile) Open(0);
        ShowName();
        _days.Configure(user.isMe ? VadPlayerPrefs.GetDailyProgressList() : user.progress);
        if (!user.isMe && _refreshedUsers.Add(user.id)) StartTask(refreshFriendData(user));
    }

    private IEnumerator refreshFriendData(UserInfo user)
    {
        var request = new DailyProgressRequest();
        yield return request.getUserDailyProgress(user.id);
        if (request.requestError || request.apiResponse!.dailyProgress.Count == 0 || BE.GetUserById(user.id) is not { } known) yield break;
        known.SetProgress(request.apiResponse.dailyProgress);
        BE.SetUserInfo(known);
        // Somebody else may be looked at by now.
        if (_shown?.id == user.id) _days.Configure(known.progress);
    }
}
