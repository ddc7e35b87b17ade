using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The night sky and hills behind the course. Distant hills scroll more slowly.</summary>
public sealed class CourseLandscape : View
{
    /// <summary>The course covers this much of the landscape, from the lower edge.</summary>
    private const float Hidden = 268;
    private const float HillsHeight = 242;

    private static readonly (float Share, Func<float, float> Crest, SKColor Color)[] Hills =
    [
        (.2f, Hill.Crest(268, 34, .0049f, .6f), Look.GroundHillFar),
        (.35f, Hill.Crest(318, 26, .0071f, 3.2f), Look.GroundHillMid),
        (.5f, Hill.Crest(366, 22, .0093f, 5.2f), Look.GroundHillNear),
    ];

    private readonly View[] _hills;

    /// <param name="longest">The distance that the course can scroll.</param>
    public CourseLandscape(float longest)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _hills = [.. Hills.Select(hill =>
        {
            // The hill must be wider by the distance that it scrolls.
            var more = longest * hill.Share;
            return new Hill(x => hill.Crest(x + more / 2) + Hidden, hill.Color, Look.GroundSky) { Anchor = Anchor.BottomEdge, Height = HillsHeight, Margin = new Edges(0, 0, -more, Hidden) };
        })];
        Children =
        [
            new View
            {
                Anchor = Anchor.Fill, Overflow = 0, Cached = true,
                Children = [new Night(), new Stars(60, 104, 232), new Halo(1010, 200, 240, Look.LightWarm, .45f), new Moon(1010, 200, 46)],
            },
            .. _hills,
        ];
    }

    /// <summary>The scroll position of the course.</summary>
    public float Position
    {
        set
        {
            foreach (var (hill, (share, _, _)) in _hills.Zip(Hills)) hill.Offset = new(-value * share, 0);
        }
    }
}
