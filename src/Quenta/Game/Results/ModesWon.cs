using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>All ways to master a piece; those that are done have a mark.</summary>
internal sealed class ModesWon : Row
{
    public ModesWon(string annotationId)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(annotationId, false);
        Gap = Look.SpaceNear;
        Children =
        [
            Mode(Icon.MusicNote, score.play),
            Mode(Icon.CrownSimple, score.mst),
            Mode(Icon.Brain, score.mem),
            Mode(Icon.Lightning, score.spd),
            Mode(Icon.RocketLaunch, score.ssd),
            Mode(Icon.Skull, score.ins),
        ];
    }

    private static View Mode(Icon icon, int percent)
    {
        var isDone = percent >= 100;
        return new View
        {
            Width = Look.SpaceEdge, Height = Look.SpaceEdge, Background = Surface.PanelControl with { Radius = Look.RadiusHead },
            Children = [new IconView(icon) { Anchor = Anchor.Middle, Tone = isDone ? Look.TextSoft : Look.TextMuted }, new Mark { Active = isDone }],
        };
    }
}
