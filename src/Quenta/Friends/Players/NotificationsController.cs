/*
 * Lists the users who started following the logged-in player, in a virtual list that gets its rows
 * from this page. Refresh rebuilds _users from the notifications and then makes the list ask again
 * for its count and cells. Without a login, the list has a single row that asks the player to log
 * in.
 */
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>New followers. Players who aren't logged in see what they are missing.</summary>
public sealed class NotificationsController : PlayerPage, IShowsPlayerData, IVirtualListDelegate
{
    private readonly VirtualList _list;
    private readonly Label _none;
    private List<UserInfo> _users = [];

    public NotificationsController()
    {
        Children =
        [
            new Night(),
            _list = new PlayerRows(this),
            _none = new Label(Localized.String("NOTIFICATIONS_NONE", "Your new followers will appear here"), Look.TypeBody) { Anchor = Anchor.Middle, Color = Look.TextMuted, Wrap = false },
            new TopRow(Localized.String("NOTIFICATIONS_TITLE", "Notifications")) { Back = () => Back?.Invoke() },
        ];
        Refresh();
    }

    public Action<UserInfo>? Selected { get; init; }

    public Action? LoginWanted { get; init; }

    public void Refresh()
    {
        // Keeps only follow events aimed at the logged-in player, and takes the actor, who is the
        // follower. The pattern also rules out a null actor, which the later actor!.id relies on.
        _users = BE.GetUsersByIds(BE.GetNotifications()
            .Where(news => news is { actor.type: "user", action.type: APINotification.ACTION_TYPED_FOLLOWED } && news.action.id == BE.GetMe().id)
            .Select(news => news.actor!.id));
        _none.Active = GameInfo.isLoggedIn && _users.Count == 0;
        _list.Refresh();
    }

    /// <summary>
    /// The 1 is the login row. GetCellView must handle it before it reads _users, which has no
    /// entry for it.
    /// </summary>
    int IVirtualListDelegate.GetNumberOfCells(VirtualList list) => GameInfo.isLoggedIn ? _users.Count : 1;

    float IVirtualListDelegate.GetCellViewSize(VirtualList list, int dataIndex) => PlayerRow.CellHeight;

    View IVirtualListDelegate.GetCellView(VirtualList list, int dataIndex)
    {
        var row = list.Take<PlayerRow>();
        if (!GameInfo.isLoggedIn)
        {
            row.Configure(null, Localized.String("LOGIN_MESSAGE_NOTIFICATION", "Log in <color=#BBBBBB>to start learning together with your friends"));
            row.Clicked = LoginWanted;
            return row;
        }
        var user = _users[dataIndex];
        row.Configure(user, Localized.Format("USER_FOLLOWING_YOU_NOTIFICATION", "{0} <color=#BBBBBB>started following you", RichText.Escape(user.userName)));
        // Captures the user and not the index, so a click still opens the player shown here after
        // Refresh has replaced _users.
        row.Clicked = () => Selected?.Invoke(user);
        return row;
    }
}
