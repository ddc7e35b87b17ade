using System.Collections;
using System.Numerics;
using Quenta.Backend;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>The way from player to player: pages that lie one over the other, each as it was left.</summary>
public sealed class SocialViewsController : View
{
    private readonly List<PlayerPage> _pages = [];
    private bool _isMoving;

    public SocialViewsController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>The last page was closed.</summary>
    public Action? Closed { get; set; }

    public Action? InviteFriend { get; set; }

    public Action? LoginWanted { get; set; }

    public void ShowProfile(UserInfo user) => StartTask(Push(new ProfileView(user)
    {
        ListWanted = isFollowing => ShowFollowerList(user, isFollowing), AddFriend = ShowSearchFriendView, InviteFriend = InviteFriend,
    }));

    public void ShowFollowerList(UserInfo user, bool isFollowing) => StartTask(Push(new UserList(user, isFollowing) { Selected = ShowProfile }));

    public void ShowSearchFriendView() => StartTask(Push(new SearchFriendView { Found = user => StartTask(Replace(user)) }));

    public void ShowNotifications() => StartTask(Push(new NotificationsController { Selected = ShowProfile, LoginWanted = LoginWanted }));

    /// <summary>Closes all pages at once.</summary>
    public void Reset()
    {
        _pages.Clear();
        _isMoving = false;
        Children = [];
    }

    // What is pressed while a page moves is meant for neither of the two.
    private IEnumerator Push(PlayerPage page)
    {
        if (_isMoving) yield break;
        _isMoving = true;
        page.Back = () => StartTask(GoBack());
        page.Offset = new Vector2(Size.Width, 0);
        _pages.Add(Add(page));
        yield return Tween.Move(page, default, Look.TimeScene);
        if (_pages is [.., var below, _]) below.Visible = false;
        _isMoving = false;
        page.DidShow();
    }

    private IEnumerator GoBack()
    {
        if (_isMoving || _pages is not [.., var page]) yield break;
        _isMoving = true;
        _pages.Remove(page);
        if (_pages is [.., var below]) below.Visible = true;
        else Closed?.Invoke();
        yield return Tween.Move(page, new Vector2(Size.Width, 0), Look.TimeMove);
        page.Destroy();
        _isMoving = false;
        _pages.LastOrDefault()?.DidShow();
    }

    /// <summary>Who was found takes the place of the search.</summary>
    private IEnumerator Replace(UserInfo user)
    {
        var search = _pages[^1];
        ShowProfile(user);
        yield return Wait.Until(() => !_isMoving);
        _pages.Remove(search);
        search.Destroy();
    }
}
