/*
 * Checks the counts on a player's page by placing it on a headless stage and reading the labels of
 * its buttons.
 */
using Quenta.Backend;
using Quenta.Friends;
using Quenta.Platform;

namespace Quenta.Tests.Friends;

public sealed class ProfileViewTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void A_players_page_counts_followers_and_followed()
    {
        // The two listed followers and the 10 others add up to 12.
        var page = _headless.Stage.Scenes.Add(new ProfileView(new UserInfo { id = "bo", followers = ["ann", "cyd"], moreFollowers = 10, following = ["dee"] }));
        // The button that says just "Follow" is left out, as it has no count.
        Assert.Equal(["12 Followers", "1 Following"],
            page.All().OfType<Button>().Select(button => string.Join(' ', button.All().OfType<Label>().Select(label => label.Text))).Where(words => words.Contains("Follow") && words != "Follow"));
    }
}
