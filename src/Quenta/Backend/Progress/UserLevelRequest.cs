using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Sends the player's level to the server, once per installation.</summary>
public sealed class UserLevelRequest : BackendRequest<APIResponse>
{
    public IEnumerator postUserLevel()
    {
        var level = VadPlayerPrefs.GetUserStarLevel();
        level.startLevel = VadPlayerPrefs.GetUserAssessmentLevel();
        yield return Post($"/userLevels.setUserLevel?{Player}", level);
        if (!requestError) VadPlayerPrefs.SetHasFlushedUserLevelToBackend(true);
    }
}
