/*
 * Builds a row with an icon tile on the left and the trainer's name above its level on the right.
 * The constructor lays this out once, and only the level text changes later, through the
 * write-only Level. Until that is first set, the level line is empty.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The name and level of the trainer.</summary>
public sealed class TrainingSign : Row
{
    /// <summary>The available width; beside it is the title of the page.</summary>
    private const float Room = 180;

    private readonly Label _level = new("", Look.TypeLabel) { Color = Look.TextMuted };

    public TrainingSign(TrainerItem trainer, GameMode mode)
    {
        // The type decides the tile's tone in each mode, but in Intervals the mode's own icon
        // replaces the type's.
        var (_, icon, tone) = TrainerLook.Of(trainer.Type);
        Gap = Look.SpacePart;
        Align = Align.Center;
        Children =
        [
            new View
            {
                Width = Look.SizeHead, Height = Look.SizeHead, Background = Surface.Bright(tone, Look.RadiusSmall),
                Children = [new IconView(mode == GameMode.Intervals ? Icon.Of(mode) : icon, Look.SizeIconSmall) { Anchor = Anchor.Middle, Tone = Look.On(tone) }],
            },
            new Column { Children = [new Label(trainer.Name, Look.TypeStrong with { LineHeight = 1.07f }) { Width = Room, MaxLines = 2, SmallestZoom = .7f }, _level] },
        ];
    }

    public int Level { set => _level.Text = $"{Localized.String("ACHIEVEMENTS_LEVEL", "Level")} {value}"; }
}
