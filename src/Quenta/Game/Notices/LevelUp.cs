using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>How near the player is to the next level of the course, when he follows it on a real instrument.</summary>
public static class LevelUp
{
    /// <summary>The challenge being played, if it belongs to those that end a level.</summary>
    public static HJChallenge? GetLevelUpLesson()
    {
        if (!NavigationInfo.LetsGo || GameInfo.isVirtualInstrument) return null;
        return Levels.Take(1).SelectMany(level => level.tutorial).Concat(Levels.SelectMany(level => level.plus)).FirstOrDefault(challenge => challenge.id == GameInfo.currentHerosJourneyChallengeId);
    }

    /// <summary>How many of them are completed; none when the player has left one out on the first level.</summary>
    public static (int Completed, int Total) getLevelUpProgress()
    {
        if (GetLevelUpLesson() is not { } lesson) return (0, 0);
        var all = lesson.level == 1 ? Levels[0].tutorial.Concat(Levels[0].plus).ToArray() : Levels.First(level => level.level == lesson.level).plus;
        var isDone = all.Select(challenge => challenge.IsCompleted()).ToArray();
        var completed = isDone.Count(done => done);
        return lesson.level == 1 && isDone.Take(completed).Contains(false) ? (0, 0) : (completed, all.Length);
    }

    private static HJLevel[] Levels => APIClientSingleton.Instance.HJListRG().levels;
}
