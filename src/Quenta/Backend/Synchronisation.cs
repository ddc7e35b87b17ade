using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// Brings the player's account up to date whenever it is asked to, one time after the other. Nobody has to wait for it:
/// what it needs is stored here, and <see cref="PlayerData.Changed"/> tells what it brings.
/// </summary>
/// <param name="owner">The synchronisation ends with this view, and goes on while it is switched off.</param>
public sealed class Synchronisation(View owner)
{
    private FrameTask? _running;
    private bool _isDue;

    public void Start()
    {
        _isDue = true;
        if (_running is null or { IsDone: true }) _running = owner.StartTask(Run());
    }

    /// <summary>Who is followed, who follows, and who has begun to.</summary>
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
            // The system may want to ask the player before it gives out what it protects.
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
        // He may have logged out, or in as another one.
        if (BackendClient.accessToken != token) yield break;
        yield return BackendClient.ValidateAccessTokenAndRefreshDataIfNeeded(token);
        if (GameInfo.loginInfo?.verified != wasVerified) PlayerData.Changed();
        // Whoever follows nobody hears of friends when he looks for them.
        if (!BE.HasLoadedRelationships() || BE.GetFollowing().Count > 0) yield return loadRelationshipsAndNotifications();
        if (BackendClient.accessToken == token) PlayerData.Changed();
    }
}
