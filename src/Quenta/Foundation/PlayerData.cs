using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>A view that shows progress, friends or who is logged in.</summary>
public interface IShowsPlayerData
{
    /// <summary>Shows what holds now, at the place where the view stands. Called often, and also when nothing has changed.</summary>
    void Refresh();
}

/// <summary>What is known of the player, his progress, his friends and his account, as far as others have to hear of it.</summary>
public static class PlayerData
{
    /// <summary>Has every open page show it anew. Pages that aren't open read it when they open.</summary>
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
        // A page may make its content anew.
        for (var i = 0; i < view.Children.Count; i++) Tell(view.Children[i]);
    }
}
