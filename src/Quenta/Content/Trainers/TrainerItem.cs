using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>A trainer: its name, how it starts, and its rules.</summary>
public sealed partial record TrainerItem
{
    /// <summary>Trainers have no piece, but the game needs a drill.</summary>
    private const string Drill = "song.615.annotation.0.drill.0";

    public required LearnType Type { get; init; }

    public required TrainerWay Way { get; init; }

    /// <summary>The id of the trainer's piece in the game.</summary>
    public required string Id { get; init; }

    /// <summary>File name of the preview.</summary>
    public required string Recording { get; init; }

    /// <summary>The name of the analytics event for its start.</summary>
    public required string Event { get; init; }

    /// <summary>The trainer's type in results.</summary>
    public required TrainingType ResultType { get; init; }

    /// <summary>The modes that the player can choose.</summary>
    public GameMode[] Modes { get; init; } = [GameMode.Normal];

    /// <summary>The only mode of the trainer, if it has just one.</summary>
    public GameMode? OnlyMode { get; init; }

    /// <summary>Trains chords, not single notes.</summary>
    public bool HasChords { get; init; }

    /// <summary>The player finds the notes in the game itself; other trainers show them on the neck first.</summary>
    public bool StartsInGame { get; init; }

    /// <summary>Its purpose, and its name in a second line.</summary>
    public required Func<string> Words { get; init; }

    /// <summary>The title of its results; null for the trainer's name.</summary>
    public Func<string>? ResultsTitle { get; init; }

    /// <summary>The name of the normal mode, if it has its own.</summary>
    public Func<string>? UsualName { get; init; }

    /// <summary>What the player does in the normal mode.</summary>
    public required Func<string> UsualAbout { get; init; }

    /// <summary>The ids of the exercises, level by level.</summary>
    public required Func<GameMode, string[][]> Levels { get; init; }

    /// <summary>An exercise's name in the results: its chords, its scale or its notes. The argument may also be the exercise's last drill.</summary>
    public required Func<Annotation, GameMode, string> ExerciseName { get; init; }

    /// <summary>The activity that an exercise counts as.</summary>
    public required Func<GameMode, AnnotationScoreType> Activity { get; init; }

    public string Name => Words().Split('\n')[^1];

    public string About => Words().Split('\n')[0];

    public bool IsProgression => Way == TrainerWay.Progression;

    /// <summary>Its exercises are pieces of music, each with its own result.</summary>
    public bool IsRiff => Way is TrainerWay.Riff or TrainerWay.Progression;

    /// <summary>Its exercises end in a game on the highway.</summary>
    public bool HasGame => Way != TrainerWay.Search;

    /// <summary>The ids of stored levels of progressions begin with this.</summary>
    private string LevelPrefix { get; init; } = "";

    public static TrainerItem Of(LearnType type) => Find(type) ?? throw new ArgumentException($"{type} is no trainer");

    public static TrainerItem Of(TrainingType type) => All.First(trainer => trainer.ResultType == type);

    /// <summary>Null for a lesson.</summary>
    public static TrainerItem? Find(LearnType type) => Array.Find(All, trainer => trainer.Type == type);

    /// <summary>The trainer to use for this one in a mode: riffs have separate trainers for playing by ear and for improvising.</summary>
    public TrainerItem In(GameMode mode) => Way == TrainerWay.Riff ? Array.Find(All, trainer => trainer.Way == Way && trainer.HasChords == HasChords && trainer.OnlyMode == mode) ?? this : this;

    /// <param name="id">The exercise, or its last drill.</param>
    public string NameOf(string id, GameMode mode) => ExerciseName(APIClientSingleton.Instance.allAnnotationsMap[id], mode);

    /// <summary>The id that stores the results of an exercise: that of its last drill, its rhythm twin or the exercise itself.</summary>
    public string? ScoreIdOf(string exercise) => Way switch
    {
        // The chords of a piece are in its rhythm twin.
        TrainerWay.Riff when HasChords => APIClient.RhythmTwinId(exercise),
        TrainerWay.Riff or TrainerWay.Progression => exercise,
        _ => APIClientSingleton.Instance.allAnnotationsMap.GetValueOrDefault(exercise)?.GetDrillIds() is [.., var last] ? last : null,
    };

    /// <summary>The analytics events for a start in this mode. For progressions, the event with the mode comes first.</summary>
    public IEnumerable<string> EventsIn(GameMode mode)
    {
        var way = mode switch { GameMode.Memory => "memory", GameMode.PlayByEar => "by_ear", GameMode.Improvise => "improvise", _ => "" };
        return IsProgression && way.Length > 0 ? [Event.Replace("_training", $"_{way}_training"), Event] : [Event];
    }

    /// <summary>The id that stores a completed level of progressions.</summary>
    public string LevelId(int level) => LevelPrefix + level;

    /// <summary>Makes the choice that starts this trainer in the game.</summary>
    /// <param name="way">The mode and other options.</param>
    /// <param name="learn">The exercises; null if the trainer chooses them.</param>
    public Choice Chosen(Choice way, Learn? learn = null) =>
        way with { Item = ToAnnotation(), PlayMode = PlayMode.Drill, PlayType = PlayType.HerosJourney, IsOnlyDrills = true, DrillId = Drill, Learn = learn ?? ToLearn() };

    /// <summary>The piece that stands for the trainer in the game.</summary>
    public Annotation ToAnnotation()
    {
        var piece = new Annotation { Id = Id, DisplyName = Words(), TrackHref = Recording, Available = true };
        piece.Inline.DisplayName = Words();
        return piece;
    }

    /// <param name="challengeIds">The exercises; null if the trainer chooses them.</param>
    /// <param name="levels">The levels of progressions, starting with the first.</param>
    public Learn ToLearn(string[]? challengeIds = null, int[]? levels = null) => new() { learnType = Type, challengeIds = challengeIds ?? [], levels = levels ?? [] };
}
