using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>The night behind the course. Its hills pass by the more slowly the further away they are.</summary>
public sealed class CourseLandscape : View
{
    /// <summary>The course covers what lies below.</summary>
    private const float Hidden = 268;
    private const float HillsHeight = 242;

    private static readonly (float Share, Func<float, float> Crest, SKColor Color)[] Hills =
    [
        (.2f, Hill.Crest(268, 34, .0049f, .6f), Look.GroundHillFar),
        (.35f, Hill.Crest(318, 26, .0071f, 3.2f), Look.GroundHillMid),
        (.5f, Hill.Crest(366, 22, .0093f, 5.2f), Look.GroundHillNear),
    ];

    private readonly View[] _hills;

    /// <param name="longest">The way that the course can be scrolled.</param>
    public CourseLandscape(float longest)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _hills = [.. Hills.Select(hill =>
        {
            // So much more of it can come into sight.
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

    /// <summary>How far the course was scrolled.</summary>
    public float Position
    {
        set
        {
            foreach (var (hill, (share, _, _)) in _hills.Zip(Hills)) hill.Offset = new(-value * share, 0);
        }
    }
}
