using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Says which trainer trains, and at which level.</summary>
public sealed class TrainingSign : Row
{
    /// <summary>From here on the page has its title.</summary>
    private const float Room = 180;

    private readonly Label _level = new("", Look.TypeLabel) { Color = Look.TextMuted };

    public TrainingSign(LearnType type)
    {
        var tone = ToneOf(type);
        Gap = Look.SpacePart;
        Align = Align.Center;
        Children =
        [
            new View
            {
                Width = Look.SizeHead, Height = Look.SizeHead, Background = Surface.Bright(tone, Look.RadiusSmall),
                Children = [new IconView(IconOf(type), Look.SizeIconSmall) { Anchor = Anchor.Middle, Tone = Look.On(tone) }],
            },
            new Column { Children = [new Label(TrainerItem.Of(type).Name, Look.TypeStrong with { LineHeight = 1.07f }) { Width = Room, MaxLines = 2, SmallestZoom = .7f }, _level] },
        ];
    }

    public int Level { set => _level.Text = $"{Localized.String("ACHIEVEMENTS_LEVEL", "Level")} {value}"; }

    public static SKColor ToneOf(LearnType type) => type switch
    {
        LearnType.ChordsTraining => Look.TrainerChords,
        LearnType.ScalesTraining => Look.TrainerScales,
        LearnType.NotesMemoryTraining => Look.TrainerNotes,
        LearnType.EarTraining => Look.TrainerEar,
        _ => Look.String,
    };

    private static Icon IconOf(LearnType type) => type switch
    {
        LearnType.ChordsTraining => Icon.Plectrum,
        LearnType.ScalesTraining => Icon.Steps,
        LearnType.NotesMemoryTraining => GameInfo.isInterval ? Icon.Steps : Icon.TextAa,
        LearnType.EarTraining or LearnType.RhythmRiffByEar or LearnType.MelodyRiffByEar => Icon.Ear,
        LearnType.RhythmImprovise or LearnType.MelodyImprovise => Icon.MagicWand,
        LearnType.RhythmRiff => Icon.Metronome,
        _ => Icon.MusicNotes,
    };
}
