/*
 * Builds a tapering outline from two circles joined by their outer tangents, as a new path that
 * the caller must dispose.
 */
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The outline of an arm, a leg or a finger: two circles and the area between them.</summary>
public static class Limb
{
    public static SKPath Path(SKPoint from, float wide, SKPoint to, float narrow)
    {
        var way = to - from;
        var along = MathF.Atan2(way.Y, way.X);
        // The angle between the axis and the tangent points: 60 degrees for radii 20 and 10 at
        // distance 20. The clamp avoids NaN when one circle contains the other.
        var lean = MathF.Acos(Math.Clamp((wide - narrow) / Math.Max(way.Length, .01f), -1, 1));
        using var path = new SKPathBuilder();
        path.MoveTo(At(from, wide, along + lean));
        // The flags Large here and Small below fit only if wide is at least narrow.
        path.ArcTo(new SKPoint(wide, wide), 0, SKPathArcSize.Large, SKPathDirection.Clockwise, At(from, wide, along - lean));
        path.LineTo(At(to, narrow, along - lean));
        path.ArcTo(new SKPoint(narrow, narrow), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, At(to, narrow, along + lean));
        path.Close();
        return path.Detach();
    }

    private static SKPoint At(SKPoint middle, float radius, float angle) => new(middle.X + radius * MathF.Cos(angle), middle.Y + radius * MathF.Sin(angle));
}
