using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// Synchronizes the player's account on request, one run at a time. Nothing has to wait for it: all data is stored on this machine,
/// and <see cref="PlayerData.Changed"/> announces what is new.
/// </summary>
/// <param name="owner">The synchronization ends when this view is destroyed, but not when it is switched off.</param>
public sealed class Synchronization(View owner)
{
    private FrameTask? _running;
    private bool _isDue;

    public void Start()
    {
        _isDue = true;
        if (_running is null or { IsDone: true }) _running = owner.StartTask(Run());
    }

    /// <summary>Loads friends, followers and notifications.</summary>
    public static IEnumerator loadRelationshipsAndNotifications()
    {
        if (!GameInfo.isLoggedIn) yield break;
        var relationships = new RelationshipsRequest();
        yield return relationships.getRelationships();
        if (relationships.requestError) yield break;
        BE.ResetUserInfos(relationships.apiResponse!.toUserInfos());
        BE.SetHasLoadedRelationships();

        var notifications = new NotificationsRequest();
        yield return notifications.getNotifications();
        if (notifications.requestError) yield break;
        BE.SetNotifications(notifications.apiResponse!.notifications.FindAll(news =>
            news is { action.type: APINotification.ACTION_TYPED_FOLLOWED, actor: { } actor } && BE.GetUserById(actor.id) is not null));
    }

    private IEnumerator Run()
    {
        while (_isDue)
        {
            _isDue = false;
            // On another thread, because the system may ask the player for permission first.
            if (BackendClient.IsAvailable && VadPlayerPrefs.HasLogin()) yield return Task.Run(VadPlayerPrefs.ReadToken);
            VadPlayerPrefs.LoadUserLoginInfo();
            var login = GameInfo.loginInfo!;
            GameInfo.isLoggedIn = BackendClient.IsAvailable && login.accessToken.Length > 0;
            PlayerData.Changed();
            if (GameInfo.isLoggedIn) yield return UpdateServerData(login.accessToken, login.verified);
        }
    }

    private IEnumerator UpdateServerData(string token, bool wasVerified)
    {
        yield return BackendClient.UpdateLoginInfo();
        if (BackendClient.accessTokenRevoked)
        {
            VadPlayerPrefs.LoseLogin();
            PlayerData.Changed();
            yield break;
        }
        // The player may have logged out, or another one logged in.
        if (BackendClient.accessToken != token) yield break;
        yield return BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded(token);
        if (GameInfo.loginInfo?.verified != wasVerified) PlayerData.Changed();
        // If the player follows nobody, this can wait until the friends list opens.
        if (!BE.HasLoadedRelationships() || BE.GetFollowing().Count > 0) yield return loadRelationshipsAndNotifications();
        if (BackendClient.accessToken == token) PlayerData.Changed();
    }
}
