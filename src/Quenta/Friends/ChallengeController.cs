using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>The daily activity of the player, or of a friend chosen from a list at the side; and the player's own profile.</summary>
public sealed class ChallengeController : View, IShowsPlayerData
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

    /// <summary>Friends whose days were requested since the page was opened.</summary>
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

    /// <summary>The page was closed, and its news may count as seen.</summary>
    public Action? Closed { get; set; }

    public void Show()
    {
        _refreshedUsers.Clear();
        BE.LoadBackendDataCache();
        _social.Reset();
        _friends.Hide();
        _friends.Reset();
        // A day may have been clicked while this page was closing.
        _day.Active = false;
        Tween.FadeIn(this, TimeToFade, Ease.SmoothStep);
        TrapsFocus = true;
        _shown = null;
        Show(BE.GetMe());
        if (IsOnProfile) _profile.Arrive();
        else _days.Arrive();
        RefreshBadge();
    }

    public void Refresh()
    {
        BE.LoadBackendDataCache();
        _refreshedUsers.Clear();
        // If the player no longer follows this friend, go back to the player's own days: the list couldn't show whose days these are.
        Show(BE.GetFollowing().Find(friend => friend.id == _shown?.id) ?? BE.GetMe());
        RefreshBadge();
    }

    private void ShowFriends()
    {
        _friends.ShowFriendList();
        if (BE.GetFollowing().Count == 0) StartTask(LookForFriends());
    }

    /// <summary>The player may have added friends on another machine.</summary>
    private IEnumerator LookForFriends()
    {
        yield return Synchronization.loadRelationshipsAndNotifications();
        PlayerData.Changed();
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

    /// <summary>The pages slide sideways by one screen.</summary>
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

    /// <summary>The profile is always the player's own. Without an account there is no name to show.</summary>
    private void ShowName()
    {
        var user = IsOnProfile || _shown is null ? BE.GetMe() : _shown;
        _head.Show(user);
        _head.Active = _name.Active = !user.isMe || GameInfo.isLoggedIn;
        _name.Text = RichText.Escape(user.userName);
    }

    private void Show(UserInfo user)
    {
        // After a login the player has a new id, but is still the same.
        var isAnother = _shown is null || (_shown.id != user.id && !(_shown.isMe && user.isMe));
        _shown = user;
        if (isAnother && !user.isMe && IsOnProfile) Open(0);
        ShowName();
        ShowDays(user.isMe ? VadPlayerPrefs.GetDailyProgressList() : user.progress, isAnother);
        if (!user.isMe && _refreshedUsers.Add(user.id)) StartTask(refreshFriendData(user));
    }

    private IEnumerator refreshFriendData(UserInfo user)
    {
        var request = new DailyProgressRequest();
        yield return request.getUserDailyProgress(user.id);
        if (request.requestError || request.apiResponse!.dailyProgress.Count == 0 || BE.GetUserById(user.id) is not { } known) yield break;
        known.SetProgress(request.apiResponse.dailyProgress);
        BE.SetUserInfo(known);
        // The page may show another player by now.
        if (_shown?.id == user.id) ShowDays(known.progress, isAnother: false);
    }

    private void ShowDays(IReadOnlyList<DailyProgressList> days, bool isAnother)
    {
        // They may be newer than when the friend was chosen.
        if (!_shown!.isMe) BE.SetHasSeenLatestUserProgress(_shown.id);
        if (isAnother)
        {
            _days.Configure(days);
            return;
        }
        _days.Refresh(days);
        _day.Refresh(days);
    }
}
