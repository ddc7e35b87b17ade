/*
 * Layers a night sky, stars and three hills; only the nearest hill depends on the level, which is
 * fixed at construction.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The course's hills in close-up, the nearest one in the level's color.</summary>
public sealed class StopScenery : View
{
    public StopScenery(int level)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = true;
        // Listed from the farthest to the nearest, so each hill covers the foot of the one before.
        Children =
        [
            new Night(),
            new Stars(70, 20, 480) { Hidden = (x, y) => (x < 270 && y > 340) || (x < 110 && y < 90) },
            new Hill(Hill.Crest(520, 30, .0052f, 2.4f), Look.GroundHillFar, Look.GroundSky),
            new Hill(Hill.Crest(574, 24, .0071f, .4f), Look.GroundHillMid, Look.GroundSky),
            new Hill(Hill.Crest(672, 22, .0049f, 3.5f), LevelHill.ColorOf(level), Look.GroundDeep),
        ];
    }
}
