/*
 * Keeps pages in _pages with the top one last. Push slides a page in from the right, and GoBack
 * slides the top one out; both do nothing while the tween in _moving is still running. Covered
 * pages stay in the view tree but are hidden, and DidShow tells a page when it has arrived or been
 * uncovered.
 */
using System.Numerics;
using Quenta.Backend;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>A stack of pages about players. Going back shows the page below as it was.</summary>
public sealed class SocialViewsController : View
{
    private readonly List<PlayerPage> _pages = [];
    private Tween? _moving;

    public SocialViewsController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    public Action? InviteFriend { get; set; }

    public Action? LoginWanted { get; set; }

    public void ShowProfile(UserInfo user) => Push(ProfileOf(user));

    public void ShowFollowerList(UserInfo user, bool isFollowing) => Push(new UserList(user, isFollowing) { Selected = ShowProfile });

    public void ShowSearchFriendView()
    {
        // Declared first because the lambda refers to it. The lambda runs only when a player is
        // found, and by then it is assigned.
        SearchFriendView search = null!;
        // The player's page replaces the search.
        Push(search = new SearchFriendView { Found = user => Push(ProfileOf(user), instead: search) });
    }

    public void ShowNotifications() => Push(new NotificationsController { Selected = ShowProfile, LoginWanted = LoginWanted });

    /// <summary>Closes all pages at once.</summary>
    public void Reset()
    {
        _pages.Clear();
        // Otherwise a Push right after the reset could be ignored because of a page that was still
        // moving.
        _moving = null;
        Children = [];
    }

    private ProfileView ProfileOf(UserInfo user) => new(user)
    {
        ListWanted = isFollowing => ShowFollowerList(user, isFollowing), AddFriend = ShowSearchFriendView, InviteFriend = InviteFriend,
    };

    // Ignore clicks while a page moves.
    private void Push(PlayerPage page, PlayerPage? instead = null)
    {
        if (_moving is { IsDone: false }) return;
        page.Back = GoBack;
        page.Offset = new Vector2(Size.Width, 0);
        _pages.Add(Add(page));
        _moving = Tween.Move(page, default, Look.TimeScene).Then(() =>
        {
            // Hidden only after the move, as the page below can be seen until the new one covers
            // it. The first page has nothing below it, so the pattern doesn't match.
            if (_pages is [.., var below, _]) below.Visible = false;
            if (instead is not null && _pages.Remove(instead)) instead.Destroy();
            page.DidShow();
        });
    }

    private void GoBack()
    {
        if (_moving is { IsDone: false } || _pages is not [.., var page]) return;
        // Taken off the stack before it moves, so that the last entry is the page to uncover. That
        // one becomes visible at once, behind the leaving page.
        _pages.Remove(page);
        if (_pages is [.., var below]) below.Visible = true;
        _moving = Tween.Move(page, new Vector2(Size.Width, 0), Look.TimeMove).Then(() =>
        {
            page.Destroy();
            _pages.LastOrDefault()?.DidShow();
        });
    }
}
