using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The player's progress toward the next level of the course, when playing it on a real instrument.</summary>
public static class LevelUp
{
    /// <summary>The current challenge, if it is one of those that complete a level; otherwise null.</summary>
    public static HJChallenge? GetLevelUpLesson()
    {
        if (!NavigationInfo.LetsGo || GameInfo.isVirtualInstrument) return null;
        return Levels.Take(1).SelectMany(level => level.tutorial).Concat(Levels.SelectMany(level => level.plus)).FirstOrDefault(challenge => challenge.id == GameInfo.currentHerosJourneyChallengeId);
    }

    /// <summary>The number of completed ones. It is 0 if the player has skipped one in level 1.</summary>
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
