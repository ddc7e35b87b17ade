/*
 * Maps the name of a progress step to its icon, its colour and a function that writes the change
 * as text. DayStep.Of passes the part of the step's type before the underscore to Of, then calls
 * Gain with the step, whose drills it has already adjusted. The functions behind Gain choose
 * between percentages, series, scores and times, depending on how far the player was before. Tempo
 * and Riff also look at the end of the full type name, which the lookup by name leaves out.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Ui;
using SkiaSharp;
using static Quenta.Ui.VadStringFormatter;
using Step = Quenta.Foundation.AnnotationScoreProgress;

namespace Quenta.Friends;

/// <summary>The look of one kind of progress step, and the text for its change.</summary>
/// <param name="Gain">Returns the value before, if it is shown, and the value now.</param>
internal sealed record StepKind(Icon? Icon, SKColor Tone, Func<Step, (string Before, string Now)> Gain)
{
    /// <summary>
    /// Used for names missing from the table, so a new type of step still shows its percentages,
    /// but without an icon.
    /// </summary>
    private static readonly StepKind Unknown = new(null, SKColors.White, Percentage);

    /// <summary>
    /// The keys have to match the start of the type's name exactly, including case. A name with a
    /// typo falls back to Unknown without an error.
    /// </summary>
    private static readonly Dictionary<string, StepKind> All = new()
    {
        ["SongDrill"] = new(Icon.Target, Look.WayDrills, Drills),
        ["SongPractice"] = new(Icon.Metronome, Look.WayPractice, Percentage),
        ["SongPlay"] = new(Icon.Guitar, Look.WayPlay, step => step.fromPercentage > 99 ? Scores(step) : Percentage(step)),
        ["Lesson"] = new(Icon.GraduationCap, Look.Action, Percentage),
        ["Exercise"] = new(Icon.GraduationCap, Look.Action, Exercises),
        ["ScalesTraining"] = new(Icon.Steps, Look.TrainerScales, Tempo) { Trainer = LearnType.ScalesTraining },
        ["ChordsTraining"] = new(Icon.Guitar, Look.TrainerChords, Tempo) { Trainer = LearnType.ChordsTraining },
        ["FretboardNameTraining"] = new(Icon.TextAa, Look.TrainerNotes, Percentage) { Trainer = LearnType.NotesMemoryTraining },
        ["FretboardIntervalTraining"] = new(Icon.Steps, Look.TrainerNotes, Percentage) { Trainer = LearnType.NotesMemoryTraining },
        ["EarTraining"] = new(Icon.Ear, Look.TrainerEar, Percentage) { Trainer = LearnType.EarTraining },
        ["RhythmRiff"] = new(Icon.Metronome, Look.TrainerChords, Riff) { Trainer = LearnType.RhythmRiff },
        ["MelodyRiff"] = new(Icon.MusicNotes, Look.TrainerScales, Riff) { Trainer = LearnType.MelodyRiff },
        ["ChordProgressions"] = new(Icon.ListChecks, Look.TrainerChords, Riff) { Trainer = LearnType.ChordIntervals },
        ["ArpeggioProgressions"] = new(Icon.ListChecks, Look.TrainerScales, Riff) { Trainer = LearnType.ArpeggioIntervals },
        ["LevelUp"] = new(Icon.Star, Look.Gold, step => ($"{step.fromSeries}", $"{step.toSeries}")),
    };

    /// <summary>
    /// DayStep shows the name of this trainer when the step has no other text about it.
    /// </summary>
    public LearnType Trainer { get; private init; }

    public static StepKind Of(string name, Instrument instrument)
    {
        // The change to piano keys is made on a copy, as the entries of the table are shared by
        // all steps.
        var kind = All.GetValueOrDefault(name, Unknown);
        return kind.Icon == Icon.Guitar && instrument == Instrument.Piano ? kind with { Icon = Icon.PianoKeys } : kind;
    }

    private static (string, string) Percentage(Step step) => (Percent(step.fromPercentage), Percent(step.toPercentage));

    private static (string, string) Scores(Step step) => (Localized.Grouped(step.fromScore), Localized.Grouped(step.toScore));

    private static (string, string) Drills(Step step)
    {
        // DayStep turns a step from series 1 to 2 at 40 percent into 1 to 1 at 100 percent, so it
        // gets past this line and is shown as a percentage.
        if (step.fromSeries != step.toSeries) return Series(step);
        // The count goes up by one only below maxSeries, so a full series of 5 stays at 5/5.
        var current = step.fromSeries < step.maxSeries && step.toPercentage < 100 ? step.fromSeries + 1 : step.fromSeries;
        return (Percent(step.fromPercentage), $"{Percent(step.toPercentage)} ({current}/{step.maxSeries})");
    }

    private static (string, string) Exercises(Step step) =>
        step.fromSeries != step.toSeries ? Series(step) : (Percent(step.fromPercentage), $"{Percent(step.toPercentage)}, {step.toSeries}/{step.maxSeries}");

    /// <summary>
    /// From series 1 to 3 of 5 reads 0/5 and 3/5. The floor keeps a start at 0 from becoming -1/5.
    /// </summary>
    private static (string, string) Series(Step step) => ($"{Math.Max(0, step.fromSeries - 1)}/{step.maxSeries}", $"{step.toSeries}/{step.maxSeries}");

    /// <summary>Beats per minute; for mastery, the score.</summary>
    private static (string, string) Tempo(Step step)
    {
        if (!$"{step.type}".EndsWith("_Mastery", StringComparison.Ordinal)) return ($"{step.fromSeries}", $"{step.toSeries}/{step.maxSeries}");
        // Mastery goes through stages: percentages until 100 is reached, then the series together
        // with the score, and only the scores once the series no longer rises.
        if (step.fromPercentage < 100) return Percentage(step);
        return step.fromSeries < step.toSeries
            ? ($"{step.fromSeries}", $"{step.toSeries}/{step.maxSeries}, {Localized.Grouped(step.toScore)}")
            : Scores(step);
    }

    /// <summary>Improvising is measured in time.</summary>
    private static (string, string) Riff(Step step)
    {
        if (!$"{step.type}".EndsWith("_Improvise", StringComparison.Ordinal)) return Percentage(step);
        // Here the scores hold times. Once the player was at 100 percent, the text before is
        // empty, which hides it, and the gain comes first: from 60 to 90 it shows the time for 30,
        // then the one for 90 in brackets.
        return step.fromPercentage < 100
            ? (Percent(step.fromPercentage), $"{Percent(step.toPercentage)}, {TimeToMinutesAndSeconds(step.toScore)}")
            : ("", $"+{TimeToMinutesAndSeconds(step.toScore - step.fromScore)} ({TimeToMinutesAndSeconds(step.toScore)})");
    }
}
