using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>One of the twelve trainers: what it is called, what starts it, and by which rules it trains.</summary>
public sealed partial record TrainerItem
{
    /// <summary>Trainers have no piece of their own; the game still wants a drill.</summary>
    private const string Drill = "song.615.annotation.0.drill.0";

    public required LearnType Type { get; init; }

    public required TrainerWay Way { get; init; }

    /// <summary>The piece as which the game knows it.</summary>
    public required string Id { get; init; }

    /// <summary>Its preview.</summary>
    public required string Recording { get; init; }

    /// <summary>For the statistics, when it starts.</summary>
    public required string Event { get; init; }

    /// <summary>The trainer as results know it.</summary>
    public required TrainingType ResultType { get; init; }

    /// <summary>The modes among which the player chooses.</summary>
    public GameMode[] Modes { get; init; } = [GameMode.Normal];

    /// <summary>The mode in which it always trains, if there is one.</summary>
    public GameMode? OnlyMode { get; init; }

    /// <summary>Trains chords, not single notes.</summary>
    public bool HasChords { get; init; }

    /// <summary>The player finds the notes in the game itself; others get to know them on the neck first.</summary>
    public bool StartsInGame { get; init; }

    /// <summary>What it is good for, and below it its name.</summary>
    public required Func<string> Words { get; init; }

    /// <summary>The title of its results; none for the trainer's name.</summary>
    public Func<string>? ResultsTitle { get; init; }

    /// <summary>What the usual mode is called, if it has a name of its own.</summary>
    public Func<string>? UsualName { get; init; }

    /// <summary>What the player does in the usual mode.</summary>
    public required Func<string> UsualAbout { get; init; }

    /// <summary>The ids of the exercises, level by level.</summary>
    public required Func<GameMode, string[][]> Levels { get; init; }

    /// <summary>What the results call an exercise, or the drill that stands for it: its chords, its scale, its notes.</summary>
    public required Func<Annotation, GameMode, string> ExerciseName { get; init; }

    /// <summary>As what the player's activity counts an exercise.</summary>
    public required Func<GameMode, AnnotationScoreType> Activity { get; init; }

    public string Name => Words().Split('\n')[^1];

    public string About => Words().Split('\n')[0];

    public bool IsProgression => Way == TrainerWay.Progression;

    /// <summary>Its exercises are pieces of music, each with a result of its own.</summary>
    public bool IsRiff => Way is TrainerWay.Riff or TrainerWay.Progression;

    /// <summary>Its exercises end in a game on the highway.</summary>
    public bool HasGame => Way != TrainerWay.Search;

    /// <summary>The beginning of the ids under which the levels of progressions are stored.</summary>
    private string LevelPrefix { get; init; } = "";

    public static TrainerItem Of(LearnType type) => Find(type) ?? throw new ArgumentException($"{type} is no trainer");

    public static TrainerItem Of(TrainingType type) => All.First(trainer => trainer.ResultType == type);

    /// <summary>None for a lesson.</summary>
    public static TrainerItem? Find(LearnType type) => Array.Find(All, trainer => trainer.Type == type);

    /// <summary>The trainer that trains this one in a mode: riffs have trainers of their own for hearing and for improvising.</summary>
    public TrainerItem In(GameMode mode) => Way == TrainerWay.Riff ? Array.Find(All, trainer => trainer.Way == Way && trainer.HasChords == HasChords && trainer.OnlyMode == mode) ?? this : this;

    /// <param name="id">The exercise, or the drill that stands for it.</param>
    public string NameOf(string id, GameMode mode) => ExerciseName(APIClientSingleton.Instance.allAnnotationsMap[id], mode);

    /// <summary>The id under which the results of an exercise lie: a drill's, the rhythm twin's, or its own.</summary>
    public string? ScoreIdOf(string exercise) => Way switch
    {
        // The chords of a piece stand in its rhythm twin.
        TrainerWay.Riff when HasChords => APIClient.RhythmTwinId(exercise),
        TrainerWay.Riff or TrainerWay.Progression => exercise,
        _ => APIClientSingleton.Instance.allAnnotationsMap.GetValueOrDefault(exercise)?.GetDrillIds() is [.., var last] ? last : null,
    };

    /// <summary>The events of its start in a mode. Progressions tell the mode first.</summary>
    public IEnumerable<string> EventsIn(GameMode mode)
    {
        var way = mode switch { GameMode.Memory => "memory", GameMode.PlayByEar => "by_ear", GameMode.Improvise => "improvise", _ => "" };
        return IsProgression && way.Length > 0 ? [Event.Replace("_training", $"_{way}_training"), Event] : [Event];
    }

    /// <summary>The id under which a passed level of progressions is stored.</summary>
    public string LevelId(int level) => LevelPrefix + level;

    /// <summary>Chooses it for the game.</summary>
    /// <param name="way">How it trains.</param>
    /// <param name="learn">What it trains; none: the trainer chooses.</param>
    public Choice Chosen(Choice way, Learn? learn = null) =>
        way with { Item = ToAnnotation(), PlayMode = PlayMode.Drill, PlayType = PlayType.HerosJourney, IsOnlyDrills = true, DrillId = Drill, Learn = learn ?? ToLearn() };

    /// <summary>The piece that the game is handed.</summary>
    public Annotation ToAnnotation()
    {
        var piece = new Annotation { Id = Id, DisplyName = Words(), TrackHref = Recording, Available = true };
        piece.Inline.DisplayName = Words();
        return piece;
    }

    /// <param name="challengeIds">The exercises to train; none: the trainer chooses them.</param>
    /// <param name="levels">The levels of progressions to train, the first to start with.</param>
    public Learn ToLearn(string[]? challengeIds = null, int[]? levels = null) => new() { learnType = Type, challengeIds = challengeIds ?? [], levels = levels ?? [] };
}
