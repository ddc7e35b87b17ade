using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>A view that shows progress, friends or the login.</summary>
public interface IShowsPlayerData
{
    /// <summary>Shows the current data without changing the scroll position or the page. Called often, even if nothing has changed.</summary>
    void Refresh();
}

/// <summary>Tells open pages when the player's progress, friends or account have changed.</summary>
public static class PlayerData
{
    /// <summary>Updates every open page. Other pages read the data when they open.</summary>
    public static void Changed() => Tell(Stage.Current);

    private static void Tell(View view)
    {
        if (!view.IsActive) return;
        if (view is IShowsPlayerData page && view.Enabled)
        {
            try
            {
                page.Refresh();
            }
            catch (Exception error)
            {
                ErrorLog.Write($"{view.Name} can't show the player's new data", error);
            }
        }
        // By index, because a page may replace its children here.
        for (var i = 0; i < view.Children.Count; i++) Tell(view.Children[i]);
    }
}
