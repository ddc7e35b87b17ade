/*
 * Shows one of a player's two lists, chosen at construction, as rows in a virtual list. Refresh
 * fetches the latest user, turns the ids into users and then makes the list ask this page again
 * for its count and cells.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>The players that a player follows, or the followers.</summary>
public sealed class UserList : PlayerPage, IShowsPlayerData, IVirtualListDelegate
{
    private readonly bool _isFollowing;
    private readonly VirtualList _list;
    private UserInfo _user;
    private List<UserInfo> _users = [];

    public UserList(UserInfo user, bool isFollowing)
    {
        (_user, _isFollowing) = (user, isFollowing);
        var kind = isFollowing ? Localized.String("FOLLOWING_COUNT", "Following") : Localized.String("FOLLOWERS_COUNT", "Followers");
        Children =
        [
            new Night(),
            _list = new PlayerRows(this),
            new TopRow($"{RichText.Escape(user.userName)}  <color=#{VadColorUtility.Hex(Look.TextMuted)}>{kind}") { Back = () => Back?.Invoke() },
        ];
        Refresh();
    }

    public Action<UserInfo>? Selected { get; init; }

    public void Refresh()
    {
        // The lists of ids may have changed since the page opened, so the user is renewed before
        // they are read.
        _user = BE.Latest(_user);
        _users = BE.GetUsersByIds(_isFollowing ? _user.following : _user.followers);
        // Comes last, because the delegate methods below read _users.
        _list.Refresh();
    }

    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => _users.Count;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => PlayerRow.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var user = _users[dataIndex];
        var row = list.Take<PlayerRow>();
        // An asterisk marks the logged-in player's own row. The color marks players whom the
        // logged-in player follows, no matter whose list this is.
        row.Configure(user, (user.isMe ? "*" : "") + RichText.Escape(user.userName), PlayerLevelText.Of(user.userLevel),
            BE.GetMe().following.Contains(user.id) ? Look.Success : Look.TextMain);
        row.Clicked = () => Selected?.Invoke(user);
        return row;
    }
}
