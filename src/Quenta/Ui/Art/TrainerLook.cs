using Quenta.Content;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The look of a trainer throughout the program. Trainers for the same skill share a picture.</summary>
/// <param name="Emblem">The trainer's picture.</param>
/// <param name="Icon">The icon shown during the training.</param>
/// <param name="Tone">The color of the icon, the neck and the charge.</param>
public sealed record TrainerLook(Trainer Emblem, Icon Icon, SKColor Tone)
{
    private static readonly TrainerLook Lesson = new(Trainer.Chords, Icon.GraduationCap, Look.String);

    private static readonly Dictionary<LearnType, TrainerLook> All = new()
    {
        [LearnType.ChordsTraining] = new(Trainer.Chords, Icon.Plectrum, Look.TrainerChords),
        [LearnType.ScalesTraining] = new(Trainer.Scales, Icon.Steps, Look.TrainerScales),
        [LearnType.NotesMemoryTraining] = new(Trainer.Fretboard, Icon.TextAa, Look.TrainerNotes),
        [LearnType.EarTraining] = new(Trainer.Ear, Icon.Ear, Look.TrainerEar),
        [LearnType.RhythmRiff] = new(Trainer.Rhythm, Icon.Metronome, Look.String),
        [LearnType.MelodyRiff] = new(Trainer.Melody, Icon.MusicNotes, Look.String),
        [LearnType.RhythmImprovise] = new(Trainer.Rhythm, Icon.MagicWand, Look.String),
        [LearnType.MelodyImprovise] = new(Trainer.Melody, Icon.MagicWand, Look.String),
        [LearnType.RhythmRiffByEar] = new(Trainer.Rhythm, Icon.Ear, Look.String),
        [LearnType.MelodyRiffByEar] = new(Trainer.Melody, Icon.Ear, Look.String),
        [LearnType.ChordIntervals] = new(Trainer.ChordProgressions, Icon.MusicNotes, Look.String),
        [LearnType.ArpeggioIntervals] = new(Trainer.ArpeggioProgressions, Icon.MusicNotes, Look.String),
    };

    public static TrainerLook Of(LearnType type) => All.GetValueOrDefault(type, Lesson);
}
