using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>One of the twelve trainers: what it is called, and what starts it.</summary>
/// <param name="Type">Says how it trains.</param>
/// <param name="Id">The piece as which the game knows it.</param>
/// <param name="Recording">Its preview.</param>
/// <param name="Event">For the statistics, when it starts.</param>
public sealed record TrainerItem(LearnType Type, string Id, string Recording, string Event)
{
    /// <summary>Trainers have no piece of their own; the game still wants a drill.</summary>
    public const string Drill = "song.615.annotation.0.drill.0";


    public static readonly TrainerItem[] All =
    [
        new(LearnType.ChordsTraining, "song.chordsTraining.annotation.0", "chords_training.mp3", "start_chords_training"),
        new(LearnType.ScalesTraining, "song.scalesTraining.annotation.0", "scale_training.mp3", "start_scales_training"),
        new(LearnType.NotesMemoryTraining, "song.notesMemory.annotation.0", "notes_memory_training.mp3", "start_notes_memory_training"),
        new(LearnType.EarTraining, "song.earTraining.annotation.0", "ear_training.mp3", "start_ear_training"),
        new(LearnType.RhythmRiff, "song.rhythmRiff.annotation.0", "rhythm_riff.mp3", "start_rhythm_riff_training"),
        new(LearnType.MelodyRiff, "song.melodyRiff.annotation.0", "melody_riff.mp3", "start_melody_riff_training"),
        new(LearnType.RhythmImprovise, "song.621.annotation.0", "rhythm_improvisation.mp3", "start_rhythm_improvise_training"),
        new(LearnType.MelodyImprovise, "song.622.annotation.0", "melody_improvisation.mp3", "start_melody_improvise_training"),
        new(LearnType.RhythmRiffByEar, "song.623.annotation.0", "rhythm_play_by_ear.mp3", "start_rhythm_riff_ear_training"),
        new(LearnType.MelodyRiffByEar, "song.624.annotation.0", "melody_play_by_ear.mp3", "start_melody_riff_ear_training"),
        new(LearnType.ChordIntervals, "song.625.annotation.0", "chord_progressions.mp3", "start_chord_interval_training"),
        new(LearnType.ArpeggioIntervals, "song.arpeggioProgressions.annotation.0", "arpeggio_progressions.mp3", "start_arpeggio_interval_training"),
    ];

    /// <summary>What it is good for, and below it its name. Several share a key, so only the words here tell them apart.</summary>
    public string Words => Type switch
    {
        LearnType.ChordsTraining => Localized.String("CHORDS_TRAINING_CARD", "Helps you change chords fast\nChords training"),
        LearnType.ScalesTraining => Localized.String("SCALES_TRAINING_CARD", "Helps you play scales fast\nScales training"),
        LearnType.NotesMemoryTraining => Localized.String("NOTES_MEMORY_TRAINING_CARD", "Helps you find notes fast\nFretboard memory training"),
        LearnType.EarTraining => Localized.String("EAR_TRAINING_CARD", "Helps you hear notes fast\nEar training"),
        LearnType.RhythmRiff => Localized.String("TRAINER_RHYTHM_RIFF", "Repeating rhythms with backing track\nRhythm Riff Trainer"),
        LearnType.MelodyRiff => Localized.String("TRAINER_MELODY_RIFF", "Repeating melodies with backing track\nMelody Riff Trainer"),
        LearnType.RhythmImprovise => Localized.String("TRAINER_RHYTHM_IMPROVISE", "Improvise rhythms with backing track\nRhythm Improvisation Trainer"),
        LearnType.MelodyImprovise => Localized.String("TRAINER_MELODY_IMPROVISE", "Improvise melodies with backing track\nMelody Improvisation Trainer"),
        LearnType.RhythmRiffByEar => Localized.String("TRAINER_RHYTHM_BY_EAR", "Listen to rhythms and repeat\nRhythm Riffs By Ear Trainer"),
        LearnType.MelodyRiffByEar => Localized.String("TRAINER_MELODY_BY_EAR", "Listen to melodies and repeat\nMelody Riffs By Ear Trainer"),
        LearnType.ChordIntervals => Localized.String("PLAY_CHORD_PROGRESSIONS", "Play chords by key\nChord progressions"),
        _ => Localized.String("PLAY_ARPEGGIO_PROGRESSIONS", "Play arpeggios by key\nArpeggio progressions"),
    };

    public string Name => Words.Split('\n')[^1];

    public string About => Words.Split('\n')[0];

    public static TrainerItem Of(LearnType type) => All.First(item => item.Type == type);

    /// <summary>The trainer that trains this one in a mode: riffs have trainers of their own for hearing and for improvising.</summary>
    public TrainerItem In(GameMode mode) => (Type, mode) switch
    {
        (LearnType.RhythmRiff, GameMode.PlayByEar) => Of(LearnType.RhythmRiffByEar),
        (LearnType.RhythmRiff, GameMode.Improvise) => Of(LearnType.RhythmImprovise),
        (LearnType.MelodyRiff, GameMode.PlayByEar) => Of(LearnType.MelodyRiffByEar),
        (LearnType.MelodyRiff, GameMode.Improvise) => Of(LearnType.MelodyImprovise),
        _ => this,
    };

    /// <summary>The piece that the game is handed.</summary>
    public Annotation ToAnnotation()
    {
        var piece = new Annotation { Id = Id, DisplyName = Words, TrackHref = Recording, Available = true };
        piece.Inline.DisplayName = Words;
        return piece;
    }

    /// <param name="challengeIds">The exercises to train; none: the trainer chooses them.</param>
    /// <param name="levels">The levels of progressions to train, the first to start with.</param>
    public Learn ToLearn(string[]? challengeIds = null, int[]? levels = null) => new()
    {
        learnType = Type,
        challengeIds = challengeIds ?? [],
        levels = levels ?? [],
    };
}
