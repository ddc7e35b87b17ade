/*
 * Looks up a player by the username typed into the field. The button and the field's submit both
 * lead to Search, which runs one request at a time. A hit is stored in BE and handed to Found; a
 * network error or an unknown name is shown at the field.
 */
using System.Collections;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>Searches for another player by name.</summary>
public sealed class SearchFriendView : PlayerPage
{
    private readonly StringField _name = new(Localized.String("USERNAME", "Username")) { SpansScreen = true };
    private readonly StartButton _search = new(Localized.String("SEARCH", "Search")) { Usable = false };
    private bool _isSearching;

    public SearchFriendView()
    {
        _name.Field.Placeholder = Localized.String("ENTER_USERNAME", "Enter username");
        // The button starts out unusable, as the field is empty, and follows the length of the
        // text from then on.
        _name.Changed = text => _search.Usable = text.Length >= LoginController.ShortestName;
        _name.Field.Submitted = Search;
        _search.Clicked = Search;
        Children =
        [
            new Night(),
            new Column
            {
                Anchor = Anchor.Top, Y = 120, Width = 480, Gap = Look.SpaceSection, Align = Align.Stretch,
                Children = [new Label(Localized.String("ADD_FRIEND", "Add friend"), Look.TypeTitle), _name, _search],
            },
            new TopRow { Back = () => Back?.Invoke() },
        ];
    }

    public Action<UserInfo>? Found { get; init; }

    public override void DidShow() => _name.Focus();

    private void Search()
    {
        // Disabling the button isn't enough, because submitting the field calls this method
        // directly, even while a search is running.
        if (!_isSearching) StartTask(searchUser(_name.Text));
    }

    private IEnumerator searchUser(string name)
    {
        (_isSearching, _search.Usable) = (true, false);
        var request = new UserSearchRequest();
        yield return request.searchUser(name);
        (_isSearching, _search.Usable) = (false, true);
        // Has to come before apiResponse is read, since the code below counts on a response being
        // there.
        if (request.requestError)
        {
            _name.Wrong = Localized.String("Network error. Check you internet connection.", "Network error. Check your internet connection.");
            yield break;
        }
        // Only the first match is used. An empty result gives null, which means that the player
        // doesn't exist.
        if (request.apiResponse!.toUserInfos().FirstOrDefault() is not { } user)
        {
            _name.Wrong = Localized.String("USER_NOT_FOUND", "There is no Quenta user with this username");
            yield break;
        }
        // Stored before Found runs, because the profile that opens from it asks BE for the latest
        // data of this user.
        BE.SetUserInfo(user);
        Found?.Invoke(user);
    }
}
