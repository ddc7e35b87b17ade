/*
 * Maps the progress of something playable to an icon, a color and whether it belongs to a trainer,
 * so that notices need no cases of their own.
 */
using Quenta.Foundation;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>The icon and color of something to play. A trainer's icon stands alone; all others have a progress ring around them.</summary>
internal readonly record struct ContentSign(Icon Icon, SKColor Tone, bool IsTrainer = false)
{
    /// <summary>
    /// Chords and Scales each color four trainers, which then differ by their icons alone.
    /// </summary>
    private static readonly SKColor Chords = new(0xFF00CEFB);
    private static readonly SKColor Scales = new(0xFFFB00F1);
    private static readonly SKColor Hearing = new(0xFFFB6900);
    private static readonly SKColor Fretboard = new(0xFF00FBBF);
    private static readonly SKColor Lesson = new(0xFFEAEAB5);

    /// <summary>
    /// The order of the tests matters. A level comes first, because the progress of a level is also
    /// a normal drill and would otherwise get the target icon. Then everything but a drill gets the
    /// play icon, whatever its type. Types not listed, such as Learn, end up as a lesson.
    /// </summary>
    public static ContentSign Of(SongProgressInfo info) =>
        info.level > 0 ? new(Icon.Steps, Look.Level(info.level))
        : info.playMode != PlayMode.Drill ? new(Icon.Play, Look.WayPlay)
        : info.playType switch
        {
            PlayType.Normal => new(Icon.Target, Look.WayDrills),
            PlayType.ChordsTraining => new(Icon.Guitar, Chords, IsTrainer: true),
            PlayType.ScalesTraining => new(Icon.Steps, Scales, IsTrainer: true),
            PlayType.EarTraining => new(Icon.Ear, Hearing, IsTrainer: true),
            PlayType.FretboardTraining => new(Icon.Brain, Fretboard, IsTrainer: true),
            PlayType.RhythmRiff => new(Icon.Metronome, Chords, IsTrainer: true),
            PlayType.MelodyRiff => new(Icon.MusicNotes, Scales, IsTrainer: true),
            PlayType.RhythmImprovise => new(Icon.MagicWand, Chords, IsTrainer: true),
            PlayType.MelodyImprovise => new(Icon.MagicWand, Scales, IsTrainer: true),
            PlayType.ChordIntervals => new(Icon.Plectrum, Chords, IsTrainer: true),
            PlayType.ArpeggioIntervals => new(Icon.HandPointing, Scales, IsTrainer: true),
            _ => new(Icon.GraduationCap, Lesson),
        };
}
