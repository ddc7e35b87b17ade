using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>What the card of a challenge says: its name, and how many of its steps are done.</summary>
/// <param name="About">Who wrote it, or what it is for, and the way to play when the course asks for a special one.</param>
/// <param name="Completed">The place of the last step that is done, from 1: those before it may have been left out.</param>
public sealed record ChallengeFacts(string Title, string About, int Completed, int Total)
{
    /// <summary>After the drills of a song comes the song itself.</summary>
    public bool EndsInSong { get; private init; }

    /// <summary>How many drills or exercises are done, as in "2 / 6".</summary>
    public string Drills
    {
        get
        {
            var drills = EndsInSong ? Total - 1 : Total;
            return $"{Math.Min(Completed, drills)} / {drills}";
        }
    }

    public static ChallengeFacts Of(HJChallenge challenge)
    {
        var (completed, total) = StepsOf(challenge);
        var (title, about) = TitleOf(challenge);
        if (challenge.Mode != GameMode.Normal) about = string.Join(" · ", new[] { about, GameModes.NameOf(challenge.Mode) }.Where(word => word != ""));
        // What has no steps is done.
        return new ChallengeFacts(title, about, total == 0 ? 1 : completed, Math.Max(1, total)) { EndsInSong = challenge.parts is [{ challengeType: ChallengeType.Song }, ..] };
    }

    public static SongTitle TitleOf(HJChallenge challenge) => SongTitle.Of(NameOf(challenge));

    private static (int Completed, int Total) StepsOf(HJChallenge challenge)
    {
        if (challenge.parts is not [var part, ..]) return challenge.getCompletedCountFromLearn();
        if (part.challengeType == ChallengeType.Song) return StepsOf(SongProgress.TracksOf(part.song.Annotations[0], part.songDisplayType)[0].Progress);
        var completed = challenge.Mode switch
        {
            GameMode.SuperSpeed => part.info.CompletedSuperSpeedDrills(),
            GameMode.Speed => part.info.CompletedSpeedDrills(),
            _ => part.info.CompletedDrills(),
        };
        return (completed, part.info.drills.Length);
    }

    private static (int, int) StepsOf(AnnotationScoreSummary song) =>
        (song.practiceProgress >= 100 ? song.totalDrills + 1 : song.completedDrills, song.totalDrills + 1);

    private static string NameOf(HJChallenge challenge) => challenge switch
    {
        { parts.Length: > 0 } => challenge.displayName,
        // A single riff is known by its own name.
        { learn: { Trainer.Way: TrainerWay.Riff, challengeIds: [var riff] } } => APIClientSingleton.Instance.getAnnotationName(riff),
        { learn: { } trainer } => trainer.Trainer!.Words(),
        _ => "",
    };
}
