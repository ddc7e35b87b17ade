/*
 * Describes each trainer as data, so that the lookups and rules in the other half of the record
 * work without a case for each trainer. Texts, tables and names are functions: they are evaluated
 * on each call, so they follow the current language and see the tables that TrainerSetup assigns
 * after these objects were made. The static fields depend on each other and are initialized from
 * top to bottom: RiffModes, then the two riff trainers, then All. Moving one below its user would
 * leave a null there, and a "with" on null throws.
 */
using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>The table of all trainers. <c>TrainerLook</c> has their pictures and colors.</summary>
public sealed partial record TrainerItem
{
    /// <summary>
    /// Shared by the riff and progression trainers, and by the copies made from them. It is one
    /// array, so changing an element would change the choice of modes for them all.
    /// </summary>
    private static readonly GameMode[] RiffModes = [GameMode.Normal, GameMode.Memory, GameMode.PlayByEar, GameMode.Improvise];

    /// <summary>
    /// A field of its own because All contains it and also derives the improvising and by-ear
    /// versions from it. Whatever those copies don't set comes from here: the modes, the table, the
    /// exercise names and the activity. HasChords also tells the rhythm family from the melody
    /// family when In looks for the version for a mode, and makes ScoreIdOf use the rhythm twin.
    /// </summary>
    private static readonly TrainerItem RhythmRiff = new()
    {
        Type = LearnType.RhythmRiff, Way = TrainerWay.Riff, Modes = RiffModes, HasChords = true,
        Id = "song.rhythmRiff.annotation.0", Recording = "rhythm_riff.mp3", Event = "start_rhythm_riff_training",
        Words = () => Localized.String("TRAINER_RHYTHM_RIFF", "Repeating rhythms with backing track\nRhythm Riff Trainer"),
        UsualAbout = SeeNotes,
        Levels = _ => LearnControllerData.rhythmRiffAnnotations, ExerciseName = NameOfRiff,
        ResultType = TrainingType.RhythmRiff, Activity = _ => AnnotationScoreType.RhythmRiff,
    };

    /// <summary>
    /// The melody counterpart, without HasChords, so In finds only melody versions for it and
    /// ScoreIdOf keeps the exercise's own id. StartsInGame passes to the copies as well, which is
    /// why the improvising one turns it off and the by-ear one doesn't mention it.
    /// </summary>
    private static readonly TrainerItem MelodyRiff = new()
    {
        Type = LearnType.MelodyRiff, Way = TrainerWay.Riff, Modes = RiffModes, StartsInGame = true,
        Id = "song.melodyRiff.annotation.0", Recording = "melody_riff.mp3", Event = "start_melody_riff_training",
        Words = () => Localized.String("TRAINER_MELODY_RIFF", "Repeating melodies with backing track\nMelody Riff Trainer"),
        UsualAbout = SeeNotes,
        Levels = _ => LearnControllerData.melodyRiffAnnotations, ExerciseName = NameOfRiff,
        ResultType = TrainingType.MelodyRiff, Activity = _ => AnnotationScoreType.MelodyRiff,
    };

    /// <summary>
    /// Find and Of return the first match, so each entry needs its own Type and ResultType; a copy
    /// that kept those of its source would never be found. OnlyMode links a copy to its source: the
    /// rhythm riff trainer in Improvise mode leads to the rhythm improvisation trainer, while
    /// Memory has no such copy and stays with the riff trainer. Only the fretboard memory trainer
    /// picks its table, names and activity by mode. The level prefixes are part of stored ids, such
    /// as "chord_progressions_level.3", so a new prefix would lose completed levels.
    /// </summary>
    public static readonly TrainerItem[] All =
    [
        new()
        {
            // Words must keep its line break in translations too: About takes the first line and
            // Name the last, so without it both would be the whole text. Modes isn't set, which
            // leaves just the normal mode.
            Type = LearnType.ChordsTraining, Way = TrainerWay.Tempo, HasChords = true,
            Id = "song.chordsTraining.annotation.0", Recording = "chords_training.mp3", Event = "start_chords_training",
            Words = () => Localized.String("CHORDS_TRAINING_CARD", "Helps you change chords fast\nChords training"),
            ResultsTitle = () => Localized.String("CHORDS_TRAINING_RESULTS", "Chords training results"),
            UsualAbout = SeePattern,
            Levels = _ => LearnControllerData.chordTrainingLevelAnnotations, ExerciseName = (piece, _) => string.Join(" ", piece.Inline.GetChordProgression()),
            ResultType = TrainingType.Chords, Activity = _ => AnnotationScoreType.ChordsTraining,
        },
        new()
        {
            Type = LearnType.ScalesTraining, Way = TrainerWay.Tempo,
            Id = "song.scalesTraining.annotation.0", Recording = "scale_training.mp3", Event = "start_scales_training",
            Words = () => Localized.String("SCALES_TRAINING_CARD", "Helps you play scales fast\nScales training"),
            ResultsTitle = () => Localized.String("SCALES_TRAINING_RESULTS", "Scales training results"),
            UsualAbout = SeePattern,
            Levels = _ => LearnControllerData.scalesTrainingLevelAnnotations, ExerciseName = (piece, _) => ScaleName.Shown(piece.GetMusicSheetInfo(false).firstRehearsalName),
            ResultType = TrainingType.Scales, Activity = _ => AnnotationScoreType.ScalesTraining,
        },
        new()
        {
            Type = LearnType.NotesMemoryTraining, Way = TrainerWay.Search, Modes = [GameMode.Normal, GameMode.Intervals],
            Id = "song.notesMemory.annotation.0", Recording = "notes_memory_training.mp3", Event = "start_notes_memory_training",
            Words = () => Localized.String("NOTES_MEMORY_TRAINING_CARD", "Helps you find notes fast\nFretboard memory training"),
            ResultsTitle = () => Localized.String("FRETBOARD_MEMORY_TRAINING_RESULTS", "Fretboard memory training results"),
            UsualName = () => Localized.String("SELECT_PLAY_MODE_NAMES", "Names"),
            UsualAbout = () => Localized.String("SELECT_PLAY_MODE_NAMES_HELP", "You find the notes by their names."),
            Levels = mode => mode == GameMode.Intervals ? LearnControllerData.notesIntervalTrainingLevelAnnotations : LearnControllerData.notesMemoryTrainingLevelAnnotations,
            ExerciseName = (piece, mode) => mode == GameMode.Intervals ? IntervalsOf(piece) : piece.GetMusicSheetInfo(true).intervals,
            ResultType = TrainingType.Memory, Activity = mode => mode == GameMode.Intervals ? AnnotationScoreType.FretboardIntervalTraining : AnnotationScoreType.FretboardNameTraining,
        },
        new()
        {
            Type = LearnType.EarTraining, Way = TrainerWay.Search,
            Id = "song.earTraining.annotation.0", Recording = "ear_training.mp3", Event = "start_ear_training",
            Words = () => Localized.String("EAR_TRAINING_CARD", "Helps you hear notes fast\nEar training"),
            ResultsTitle = () => Localized.String("EAR_TRAINING_RESULTS", "Ear training results"),
            UsualAbout = () => Localized.String("SELECT_PLAY_MODE_EAR_HELP", "You hear a note and find it on the neck."),
            Levels = _ => LearnControllerData.earTrainingLevelAnnotations, ExerciseName = (piece, _) => IntervalsOf(piece),
            ResultType = TrainingType.Ear, Activity = _ => AnnotationScoreType.EarTraining,
        },
        RhythmRiff,
        MelodyRiff,
        RhythmRiff with
        {
            Type = LearnType.RhythmImprovise, OnlyMode = GameMode.Improvise, ResultType = TrainingType.RhythmImprovise,
            Id = "song.621.annotation.0", Recording = "rhythm_improvisation.mp3", Event = "start_rhythm_improvise_training",
            Words = () => Localized.String("TRAINER_RHYTHM_IMPROVISE", "Improvise rhythms with backing track\nRhythm Improvisation Trainer"),
            ResultsTitle = () => Localized.String("RHYTHM_IMPROVISE_TRAINING_RESULTS", "Rhythm improvise training"),
        },
        MelodyRiff with
        {
            Type = LearnType.MelodyImprovise, OnlyMode = GameMode.Improvise, StartsInGame = false, ResultType = TrainingType.MelodyImprovise,
            Id = "song.622.annotation.0", Recording = "melody_improvisation.mp3", Event = "start_melody_improvise_training",
            Words = () => Localized.String("TRAINER_MELODY_IMPROVISE", "Improvise melodies with backing track\nMelody Improvisation Trainer"),
            ResultsTitle = () => Localized.String("MELODY_IMPROVISE_TRAINING_RESULTS", "Melody improvise training"),
        },
        RhythmRiff with
        {
            Type = LearnType.RhythmRiffByEar, OnlyMode = GameMode.PlayByEar, StartsInGame = true, ResultType = TrainingType.RhythmRiffByEar,
            Id = "song.623.annotation.0", Recording = "rhythm_play_by_ear.mp3", Event = "start_rhythm_riff_ear_training",
            Words = () => Localized.String("TRAINER_RHYTHM_BY_EAR", "Listen to rhythms and repeat\nRhythm Riffs By Ear Trainer"),
        },
        MelodyRiff with
        {
            Type = LearnType.MelodyRiffByEar, OnlyMode = GameMode.PlayByEar, ResultType = TrainingType.MelodyRiffByEar,
            Id = "song.624.annotation.0", Recording = "melody_play_by_ear.mp3", Event = "start_melody_riff_ear_training",
            Words = () => Localized.String("TRAINER_MELODY_BY_EAR", "Listen to melodies and repeat\nMelody Riffs By Ear Trainer"),
        },
        new()
        {
            Type = LearnType.ChordIntervals, Way = TrainerWay.Progression, Modes = RiffModes, HasChords = true, StartsInGame = true, LevelPrefix = "chord_progressions_level.",
            Id = "song.625.annotation.0", Recording = "chord_progressions.mp3", Event = "start_chord_interval_training",
            Words = () => Localized.String("PLAY_CHORD_PROGRESSIONS", "Play chords by key\nChord progressions"),
            ResultsTitle = () => Localized.String("CHORD_PROGRESSIONS_TRAINING_RESULTS", "Chord progressions"),
            UsualAbout = SeeNotes,
            Levels = _ => LearnControllerData.chordProgressionAnnotations, ExerciseName = NameOfProgression,
            ResultType = TrainingType.ChordIntervals, Activity = _ => AnnotationScoreType.ChordProgressions,
        },
        new()
        {
            Type = LearnType.ArpeggioIntervals, Way = TrainerWay.Progression, Modes = RiffModes, StartsInGame = true, LevelPrefix = "arpeggios_level.",
            Id = "song.arpeggioProgressions.annotation.0", Recording = "arpeggio_progressions.mp3", Event = "start_arpeggio_interval_training",
            Words = () => Localized.String("PLAY_ARPEGGIO_PROGRESSIONS", "Play arpeggios by key\nArpeggio progressions"),
            ResultsTitle = () => Localized.String("ARPEGGIO_PROGRESSIONS_TRAINING_RESULTS", "Arpeggio progressions"),
            UsualAbout = SeeNotes,
            Levels = _ => LearnControllerData.arpeggioProgressionAnnotations, ExerciseName = NameOfProgression,
            ResultType = TrainingType.ArpeggioIntervals, Activity = _ => AnnotationScoreType.ArpeggioProgressions,
        },
    ];

    /// <summary>
    /// For trainers whose exercises are played as pieces: the riffs and the progressions.
    /// </summary>
    private static string SeeNotes() => Localized.String("SELECT_PLAY_MODE_NORMAL_HELP", "You see the notes and play along.");

    /// <summary>
    /// For the two Tempo trainers, chords and scales.
    /// </summary>
    private static string SeePattern() => Localized.String("SELECT_PLAY_MODE_PATTERN_HELP", "You see where to put your fingers, a little more each time.");

    /// <summary>
    /// Works before and after TrainerSetup has renamed the piece: "its_a_song_melody.mscx" becomes
    /// "It's A Song", and "It's A Song" is lowercased and capitalized back to the same. The mode is
    /// there only to match ExerciseName.
    /// </summary>
    private static string NameOfRiff(Annotation piece, GameMode mode) => SongNameFormat.FromMusescoreName(piece.Inline.DisplayName);

    /// <summary>
    /// A name from TrainerSetup, such as "C - F - G", has no dot and comes back unchanged. Only a
    /// name that still has the form of an id is shortened, to "M I,IV,V" for example.
    /// </summary>
    private static string NameOfProgression(Annotation piece, GameMode mode) => SongNameFormat.FromMusescoreProgressionName(piece.Inline.DisplayName);

    // Without spaces, I and II would look like III.
    private static string IntervalsOf(Annotation piece) => piece.GetMusicSheetInfo(false).intervals.Replace(" ", " – ");
}
