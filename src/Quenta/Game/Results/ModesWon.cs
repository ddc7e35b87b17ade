/*
 * Reads the stored score of a piece once, when it is created, and builds a panel per mode from it.
 * Later changes to the score don't show in an existing row.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>All modes in which a piece can be mastered. Completed ones have a check mark.</summary>
internal sealed class ModesWon : Row
{
    public ModesWon(string annotationId)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(annotationId, false);
        Gap = Look.SpaceNear;
        Children =
        [
            Mode(GameMode.Normal, score.play),
            Mode(GameMode.Mastery, score.IsMastered ? 100 : 0),
            Mode(GameMode.Memory, score.mem),
            Mode(GameMode.Speed, score.spd),
            Mode(GameMode.SuperSpeed, score.ssd),
            Mode(GameMode.Insanity, score.ins),
        ];
    }

    /// <summary>
    /// Progress counts from 100 up: 99 still has the muted icon and no check mark. Mastery is a yes
    /// or no, so the constructor passes it as 100 or 0.
    /// </summary>
    private static View Mode(GameMode mode, int percent)
    {
        var isDone = percent >= 100;
        return new View
        {
            Width = Look.SpaceEdge, Height = Look.SpaceEdge, Background = Surface.PanelControl with { Radius = Look.RadiusHead },
            Children = [new IconView(Icon.Of(mode)) { Anchor = Anchor.Middle, Tone = isDone ? Look.TextSoft : Look.TextMuted }, new Mark { Active = isDone }],
        };
    }
}
