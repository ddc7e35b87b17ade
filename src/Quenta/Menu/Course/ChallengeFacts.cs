using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The texts on the card of a challenge, and its completed steps.</summary>
/// <param name="About">The author or the purpose, the game mode if the course asks for a special one, and the length of a song.</param>
/// <param name="Completed">The number of the last completed step, from 1. Earlier steps may have been skipped.</param>
public sealed record ChallengeFacts(string Title, string About, int Completed, int Total)
{
    /// <summary>The song itself is the last step, after its drills.</summary>
    public bool EndsInSong { get; private init; }

    /// <summary>Completed drills or exercises, as in "2 / 6".</summary>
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
        var song = challenge.parts is [{ challengeType: ChallengeType.Song } part, ..] ? part.song.Annotations[0] : null;
        string[] words = [about, challenge.Mode == GameMode.Normal ? "" : GameModes.NameOf(challenge.Mode), song is null ? "" : VadStringFormatter.TimeToMinutesAndSeconds(song.Duration)];
        // A challenge without steps counts as completed.
        return new ChallengeFacts(title, string.Join(" · ", words.Where(word => word != "")), total == 0 ? 1 : completed, Math.Max(1, total)) { EndsInSong = song is not null };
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
        // A single riff goes by its own name.
        { learn: { Trainer.Way: TrainerWay.Riff, challengeIds: [var riff] } } => APIClientSingleton.Instance.getAnnotationName(riff),
        { learn: { } trainer } => trainer.Trainer!.Words(),
        _ => "",
    };
}
