using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Tells the server the player's level, once for an installation.</summary>
public sealed class UserLevelRequest : BackendRequest<APIResponse>
{
    public IEnumerator postUserLevel()
    {
        var level = VadPlayerPrefs.GetUserStarLevel(false);
        level.startLevel = VadPlayerPrefs.GetUserAssessmentLevel();
        yield return Post($"/userLevels.setUserLevel?{Player}", level);
        if (!requestError) VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
    }
}
