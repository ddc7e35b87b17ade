using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;

namespace Quenta.Menu;

/// <summary>A piece, lesson or exercise that the player can open, with its preview and what it starts.</summary>
public sealed record ContentOffer(Annotation Annotation, int Level)
{
    /// <summary>The preview of all lessons.</summary>
    private const string LessonRecording = "ambiant.mp3";

    /// <summary>Null for lessons, exercises and trainers.</summary>
    public SongViewInfo? Song { get; init; }

    /// <summary>Null for songs.</summary>
    public HJChallenge? Challenge { get; init; }

    /// <summary>The step of the course that this offer belongs to; null if the player found it elsewhere.</summary>
    public HJChallenge? Step { get; init; }

    /// <summary>Null unless it is a trainer.</summary>
    public TrainerItem? Trainer { get; init; }

    /// <summary>The mode that is selected first.</summary>
    public GameMode Mode { get; init; }

    /// <summary>The player may choose another mode.</summary>
    public bool HasAllModes { get; init; }

    /// <summary>The preview.</summary>
    public Sample Heard { get; init; } = new(Annotation);

    public SongType SongType => Song?.IsRhythm == true ? SongType.Rhythm : SongType.Melody;

    public Choice Choice => (Step?.Choice ?? new Choice()) with { Mode = Mode };

    public SongTitle Title => Trainer is not null ? new SongTitle(Trainer.Name, Trainer.About) : SongTitle.Of(Challenge?.displayName ?? Annotation.Inline.DisplayName);

    /// <param name="mode">The mode that the course asks for; null lets the player choose.</param>
    public static ContentOffer OfSong(SongViewInfo song, GameMode? mode = null) =>
        new(song.annotation, song.customLevel) { Song = song, Mode = mode ?? GameMode.Normal, HasAllModes = mode is null };

    /// <summary>A challenge of the course, in the mode that the course asks for.</summary>
    public static ContentOffer OfChallenge(HJChallenge challenge) => challenge switch
    {
        { learn.Trainer: { } trainer } => OfTrainer(trainer, challenge, challenge.Mode),
        { parts: [{ challengeType: ChallengeType.Song } song, ..] } => OfSong(new SongViewInfo(song.song.Annotations[0], challenge.level, song.songDisplayType), challenge.Mode),
        { learn: not null } => OfLesson(challenge),
        _ => OfExercise(challenge, challenge.Mode),
    };

    /// <param name="challenge">The step of the course that asks for the trainer; null if the player has chosen it.</param>
    public static ContentOffer OfTrainer(TrainerItem trainer, HJChallenge? challenge = null, GameMode mode = GameMode.Normal)
    {
        var piece = trainer.ToAnnotation();
        return new ContentOffer(piece, challenge?.level ?? 0)
        {
            Trainer = trainer, Challenge = challenge, Mode = mode, Heard = (challenge is null ? null : Sample.OfTrainer(trainer.In(mode), challenge)) ?? new Sample(piece) { Recording = trainer.Recording },
        };
    }

    public static ContentOffer OfLesson(HJChallenge lesson)
    {
        var offer = OfStep(lesson);
        return offer with { Heard = offer.Heard with { Recording = LessonRecording } };
    }

    /// <param name="speed">Normal, speed or super speed.</param>
    public static ContentOffer OfExercise(HJChallenge exercise, GameMode speed)
    {
        var offer = OfStep(exercise);
        return offer with { Mode = speed, Heard = new Sample(offer.Annotation.Drills is [.., var last] ? APIClientSingleton.Instance.GetAnnotationById(last) : offer.Annotation) };
    }

    // The piece's own level may differ: courses share lessons, and an exercise returns on higher levels, at a higher speed.
    private static ContentOffer OfStep(HJChallenge challenge) => new(challenge.parts[0].song.Annotations[0], challenge.level) { Challenge = challenge };
}
