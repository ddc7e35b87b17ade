using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Sends the player's level to the server, and takes over what another machine knows of it.</summary>
public sealed class UserLevelRequest : BackendRequest<UserLevel>
{
    public IEnumerator postUserLevel()
    {
        // Without a readable answer, the next synchronization asks again.
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(false);
        var level = LevelNow();
        yield return Post($"/userLevels.setUserLevel?{Player}", level);
        if (requestError || apiResponse is not { } known) yield break;
        // The player may have reached a higher level in the meantime.
        var isLatest = level == LevelNow();
        VadPlayerPrefs.SetUserAssessmentLevel(known.startLevel);
        VadPlayerPrefs.SetHasFlushedUserLevelToBackend(isLatest);
    }

    private static UserLevel LevelNow()
    {
        var level = VadPlayerPrefs.GetUserStarLevel();
        level.startLevel = VadPlayerPrefs.StoredAssessmentLevel;
        return level;
    }
}
