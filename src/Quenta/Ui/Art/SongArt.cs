/*
 * Paints a night picture for a song, reproducible from its id and level color. Paint seeds one
 * ArtRandom from the id, and the tones, the sky and the motif draw from it in turn. An added,
 * removed or moved draw therefore changes whatever is drawn after it in existing pictures. The
 * motifs place their shapes around pen.Middle and paint from back to front, with heights growing
 * downwards from 0 to about 100.
 */
using Quenta.Content;
using SkiaSharp;
using static Quenta.Ui.ArtPen;

namespace Quenta.Ui;

public enum Motif
{
    Hills,
    Waves,
    Strings,
    Rings,
    Phases,
    Beams,
    Bloom,
    Reeds,
}

/// <summary>
/// Every song has a small night picture, painted from its name and the color of its level. The same name and color always give the
/// same picture; a wider one shows more of it.
/// </summary>
public static class SongArt
{
    internal const string Series = "/233"; // Changing this repaints the whole collection.

    /// <summary>
    /// The order must match Motif, whose numeric value is the index here. The length is the divisor
    /// in MotifOf, so adding a motif also changes the choice for existing songs.
    /// </summary>
    private static readonly Action<ArtPen, Tones, ArtRandom>[] Motifs = [Hills, Waves, Strings, Rings, Phases, Beams, Bloom, Reeds];

    /// <summary>Pictures depend on the track, so that all arrangements of a tune share one.</summary>
    public static string NameOf(Annotation annotation) =>
        Path.GetFileNameWithoutExtension(annotation.TrackHref) is { Length: > 0 } track ? track : annotation.Id;

    public static Motif MotifOf(string id) => (Motif)(ArtRandom.Hash(id + Series) % Motifs.Length);

    public static void Paint(SKCanvas canvas, SKSize size, string id, SKColor level, Motif? motif = null)
    {
        var random = new ArtRandom(Series + id);
        var tones = new Tones(level, random);
        using var pen = new ArtPen(canvas, size);
        pen.Sky(tones, random);
        Motifs[(int)(motif ?? MotifOf(id))](pen, tones, random);
    }

    private static void Hills(ArtPen pen, Tones tones, ArtRandom random)
    {
        pen.Moon(tones, pen.Middle + random.Next(-24, 24), random.Next(26, 38), random.Next(9, 14));
        for (var i = 0; i < 5; i++)
        {
            // The front hill goes from Depth 1 at its crest to .7 at its foot, and the others also
            // get paler downwards, so the dark crest of the next hill stands out.
            double top = 50 + i * 10.5, height = 11 - i, slow = random.Next(.035, .06), fast = random.Next(.09, .13);
            double a = random.Next(0, Math.Tau), b = random.Next(0, Math.Tau), t = i / 4.0;
            pen.Layer(x => top - height * Math.Sin(x * slow + a) - height * .35 * Math.Sin(x * fast + b),
                pen.Down(top - height, top + 26, tones.Depth(.12 + t * .88), tones.Depth(t * .7)));
        }
    }

    private static void Waves(ArtPen pen, Tones tones, ArtRandom random)
    {
        pen.Moon(tones, pen.Middle + random.Next(-20, 20), random.Next(28, 37), random.Next(12, 17));
        double length = random.Next(27, 36), start = random.Next(), crest = random.Next(1.4, 2);
        for (var i = 0; i < 6; i++)
        {
            // Half a turn of shift per row puts the crests of one row over the troughs of the
            // next.
            double top = 54 + i * 9, t = i / 5.0, height = 8 + i * .7, shift = start + i * .5;
            pen.Layer(x => top - height * Crest(x / length + shift, crest),
                pen.Down(top - height, top + 12, tones.Depth(t * .85), tones.Depth(.3 + t * .7)), pen.Flat(tones.Light, .6 - t * .4));
        }
    }

    private static void Strings(ArtPen pen, Tones tones, ArtRandom random)
    {
        double middle = pen.Middle, length = random.Next(84, 104);
        pen.Moon(tones, middle + random.Next(-20, 20), random.Next(36, 62), random.Next(18, 24));
        for (var i = 0; i < 6; i++)
        {
            var lobes = i + 1; // Each string vibrates at the next overtone.
            // The phase is 0 half a length to the left of the middle and lobes * pi half a length
            // to the right, so whole half waves fit in between. With a length of 90, the third
            // string has three lobes of 30.
            pen.Swing(12 + i * 15.2, 7 - i * .5, x => ((x - middle) / length + .5) * Math.PI * lobes,
                pen.Flat(tones.Air.Mix(tones.Far, i / 5.0), .5), pen.Flat(tones.Light, .95), pen.Flat(tones.Light, .35));
        }
    }

    private static void Rings(ArtPen pen, Tones tones, ArtRandom random)
    {
        const int count = 18;
        // Slip is one whole step, so at the cut the edges of the lower half still meet edges
        // above. With a step of 9, ring 2 ends 22 to either side of x; shifted right, it ends at
        // 31 and -13, the radii of rings 3 and 1.
        double x = pen.Middle + random.Next(-16, 16), y = random.Next(46, 58), step = random.Next(8, 10), slip = step * (random.Next() < .5 ? -1 : 1);
        for (var i = count; i >= 1; i--) pen.Disc(x, y, 4 + i * step, pen.Flat(Shade(i, 0)));
        // The mirror image is shifted by one ring.
        for (var i = count; i >= 1; i--) pen.Polygon(Arc(x + slip, y, 4 + i * step, 0, Math.PI, 60), pen.Flat(Shade(i, .22)));
        pen.Moon(tones, x, y, 4 + step);

        Tone Shade(int i, double shade)
        {
            var t = Math.Min(1, i / 8.0 + shade);
            return i % 2 == 1 ? tones.Far.Mix(tones.Near, t * .9) : tones.Air.Mix(tones.Near, .25 + t * .75);
        }
    }

    private static void Phases(ArtPen pen, Tones tones, ArtRandom random)
    {
        double lean = random.Next(-.14, .14), bend = random.Next(.004, .009), top = random.Next(30, 36);
        for (var i = -7; i <= 7; i++)
        {
            double away = Math.Abs(i), across = i * 20.5 + Math.Sign(i) * 2.5;
            double x = pen.Middle + across, y = top + across * across * bend + across * lean;
            if (i == 0)
            {
                pen.Moon(tones, x, y, 13);
                continue;
            }
            // The lit edge faces the full moon in the middle, and width places the opposite edge.
            // It is .45, then -.2, then -.75 from the third on, so the phases shrink from more
            // than half lit to a thin crescent.
            double radius = Math.Max(2.5, 9.5 - away * 2.2), side = i < 0 ? -1 : 1, width = Math.Max(-.75, 1.1 - away * .65);
            pen.Disc(x, y, radius, pen.Flat(tones.Near, .45));
            pen.Polygon([.. Limb(-side * radius), .. Limb(side * radius * width).Reverse()], pen.Flat(tones.Light, .95));

            // Runs from top to bottom. The second limb is reversed, so that the outline closes
            // without crossing itself.
            IEnumerable<SKPoint> Limb(double bulge) => Enumerable.Range(-30, 61).Select(a =>
                Point(x + bulge * Math.Cos(a / 60.0 * Math.PI), y + radius * Math.Sin(a / 60.0 * Math.PI)));
        }
        for (var i = 0; i < 3; i++)
        {
            double ground = 70 + i * 10, a = random.Next(0, Math.Tau), slow = random.Next(.04, .07), t = .25 + i * .35;
            pen.Layer(x => ground - 5 * Math.Sin(x * slow + a), pen.Down(ground - 5, ground + 20, tones.Depth(t), tones.Depth(t * .8)));
        }
    }

    private static void Beams(ArtPen pen, Tones tones, ArtRandom random)
    {
        const double floor = 80;
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Near, tones.Depth(.55)));
        for (var i = 0; i < 4; i++)
        {
            // The sign of the offset is turned around for the foot, so the beams cross: the
            // leftmost starts about 45 left of the middle and lands 18 to 36 right of it.
            double from = pen.Middle + (i - 1.5) * 30 + random.Next(-5, 5), to = pen.Middle + (1.5 - i) * random.Next(12, 24), half = random.Next(11, 15);
            var color = tones.Air.Mix(tones.Far, i / 3.0);
            pen.Polygon([Point(from - 1.5, -2), Point(from + 1.5, -2), Point(to + half, floor), Point(to - half, floor)],
                pen.Down(0, floor, color.Mix(tones.Light, .55), color, .85, .25));
            pen.Polygon(Oval(to, floor, half, 4, 48), pen.Flat(color.Mix(tones.Light, .5), .5));
        }
        pen.Moon(tones, pen.Middle, 56, 10);
        Crowd(pen, tones, random, 16, 5.4);
    }

    private static void Bloom(ArtPen pen, Tones tones, ArtRandom random)
    {
        double x = pen.Middle + random.Next(-12, 12), y = random.Next(48, 56);
        var count = 7 + (int)random.Next(0, 5);
        var turn = random.Next(0, Math.Tau);
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Near, tones.Depth(.8)));
        for (var ring = 4; ring >= 0; ring--)
        {
            var t = ring / 4.0;
            Petals(pen, x, y, count, turn, ring, 22 + ring * 17,
                pen.Flat(tones.Air.Mix(tones.Far, .5).Mix(tones.Near, t * .95), .88), pen.Flat(tones.Light, .55 - t * .45));
        }
        pen.Moon(tones, x, y, 9);
    }

    private static void Reeds(ArtPen pen, Tones tones, ArtRandom random)
    {
        double wind = random.Next(-16, 16), hill = random.Next(0, Math.Tau);
        pen.Moon(tones, pen.Middle + random.Next(-14, 14), random.Next(38, 46), random.Next(20, 25));
        for (var i = 0; i < 34; i++)
        {
            // Steps of 61.8 modulo 100 scatter the reeds evenly over 300 units without a random
            // draw: the first three stand at -150, 35.4 and -79.2 from the middle.
            double near = i / 33.0, x = pen.Middle + (i * 61.8 % 100 - 50) * 3, top = random.Next(24, 62) + near * 8;
            var sway = wind * random.Next(.6, 1.2) * (100 - top) / 60;
            var ink = pen.Flat(tones.Depth(.35 + near * .65));
            // The offset grows with the square of the height: the root stays in place, the halfway
            // point moves by a quarter of the sway, and the tip ends at the center of the note
            // head.
            pen.Line(Enumerable.Range(0, 17).Select(k => Point(x + sway * k * k / 256, 101 - (101 - top) * k / 16)), .8 + near * .5, ink);
            pen.Polygon(NoteHead(x + sway, top, 4.4, 3.1, -.45, 28), ink);
        }
        pen.Layer(x => 90 - 3 * Math.Sin(x * .05 + hill), pen.Flat(tones.Near));
    }

    // Shapes also used by badges and emblems

    /// <summary>A wave from one trough (0) over its crest (1) to the next trough. A higher power makes the crest sharper.</summary>
    internal static double Crest(double turn, double power) =>
        Math.Pow(1 - Math.Abs(2 * (turn - Math.Floor(turn) - .5)), power);

    /// <summary>
    /// Gives steps + 1 points, both ends included; steps must be above 0. As y grows downwards, 0
    /// to pi is the lower half of the circle.
    /// </summary>
    internal static IEnumerable<SKPoint> Arc(double x, double y, double radius, double from, double to, int steps) =>
        Enumerable.Range(0, steps + 1).Select(i => from + (to - from) * i / steps)
            .Select(a => Point(x + radius * Math.Cos(a), y + radius * Math.Sin(a)));

    private static IEnumerable<SKPoint> Oval(double x, double y, double wide, double high, int steps) => NoteHead(x, y, wide, high, 0, steps);

    /// <summary>
    /// Gives the points of an ellipse without repeating the first, so it suits closed shapes. The
    /// tilt is in radians, and a small negative one lifts the right end.
    /// </summary>
    internal static IEnumerable<SKPoint> NoteHead(double x, double y, double wide, double high, double tilt, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            double u = wide * Math.Cos(i * Math.Tau / steps), v = high * Math.Sin(i * Math.Tau / steps);
            yield return Point(x + u * Math.Cos(tilt) - v * Math.Sin(tilt), y + u * Math.Sin(tilt) + v * Math.Cos(tilt));
        }
    }

    /// <summary>One ring of petals; every second ring is turned by half a petal.</summary>
    internal static void Petals(ArtPen pen, double x, double y, int count, double turn, int ring, double length, Ink fill, Ink rim)
    {
        // The tangent of half a petal's sector, times the length, is the room to each side at the
        // tip. The factor .62 keeps neighbors apart: halfway out, a petal takes about .48 of that
        // room, where .56 is free.
        var width = length * Math.Tan(Math.PI / count) * .62;
        for (var i = 0; i < count; i++)
        {
            var a = turn + (i + ring % 2 / 2.0) / count * Math.Tau;
            var petal = new SKPoint[41];
            for (var k = 0; k <= 40; k++)
            {
                // The first 20 steps go out along one side and the rest come back along the other.
                // Point 40 meets point 0, so the rim drawn as a line closes too.
                double u = (k <= 20 ? k : 40 - k) / 20.0, v = (k <= 20 ? 1 : -1) * Math.Sin(u * Math.PI);
                double along = length * (.12 + .88 * u), across = width * v * (.55 + .45 * u);
                petal[k] = Point(x + along * Math.Cos(a) - across * Math.Sin(a), y + along * Math.Sin(a) + across * Math.Cos(a));
            }
            pen.Polygon(petal, fill);
            pen.Line(petal, .45, rim);
        }
    }

    /// <summary>
    /// Paints 2 * half + 1 heads per row: 16 gives 33, reaching about 176 to each side. The second
    /// row is shifted by half a gap, and is lower, darker and in front.
    /// </summary>
    internal static void Crowd(ArtPen pen, Tones tones, ArtRandom random, int half, double radius)
    {
        for (var row = 0; row < 2; row++)
            for (var i = -half; i <= half; i++)
            {
                double x = pen.Middle + i * 11 + row * 5.5 + random.Next(-1.5, 1.5), y = 92 + row * 7 + random.Next(-2, 2);
                pen.Disc(x, y, radius, pen.Flat(tones.Depth(.8 + row * .2)));
            }
    }
}
