/*
 * Paints one picture for each trainer on a board 100 units high, whose width follows the size that
 * is asked for. Paint derives a random source from the trainer's name, uses it for the tones and
 * the sky, and then calls the picture's method through a table. Those methods get no random
 * source: their shapes are fixed, are placed around the pen's middle, and reach past the edges so
 * that wider pictures are filled too. In most of them the moon marks the main point, and what is
 * painted later covers what came before.
 */
using SkiaSharp;
using static Quenta.Ui.ArtPen;

namespace Quenta.Ui;

/// <summary>
/// The value is the index into Pictures, so both must keep the same order, and a new member needs a
/// method at the same place. The name is part of the seed for the tones and the sky.
/// </summary>
public enum Trainer
{
    Chords,
    Scales,
    Rhythm,
    Melody,
    ChordProgressions,
    ArpeggioProgressions,
    Fretboard,
    Ear,
}

/// <summary>The pictures of the trainers, in the color of the player's level.</summary>
public static class Emblem
{
    private static readonly Action<ArtPen, Tones>[] Pictures =
        [Chords, Scales, Rhythm, Melody, ChordProgressions, ArpeggioProgressions, Fretboard, Ear];

    public static void Paint(SKCanvas canvas, SKSize size, Trainer trainer, SKColor level)
    {
        var name = trainer.ToString();
        // Only the first letter becomes lower-case: ChordProgressions gives "chordProgressions"
        // after the series. The tones take their random numbers before the sky, so swapping the
        // two would change both.
        var random = new ArtRandom(SongArt.Series + char.ToLowerInvariant(name[0]) + name[1..]);
        var tones = new Tones(level, random);
        using var pen = new ArtPen(canvas, size);
        pen.Sky(tones, random);
        Pictures[(int)trainer](pen, tones);
    }

    // A chord on the neck; its root is the moon.
    private static void Chords(ArtPen pen, Tones tones)
    {
        // The neck begins 41 units left of the middle, which brings the three notes to -25, 5 and
        // 34 from the middle.
        var left = pen.Middle - 41;
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Depth(.35), tones.Near));
        pen.Polygon([Point(-1, -1), Point(left, -1), Point(left, 101), Point(-1, 101)], pen.Flat(tones.Near, .6));
        // Starts at 1 because fret 0 is the nut, painted thicker below. The loop goes on to the
        // right edge, whatever the width is.
        for (var i = 1; Fret(i) < pen.Wide; i++) pen.Line([Point(Fret(i), -1), Point(Fret(i), 101)], 1.4, pen.Flat(tones.Light, .4));
        for (var i = 0; i < 6; i++) pen.Line([Point(-1, String(i)), Point(pen.Wide + 1, String(i))], .9 + i * .2, pen.Flat(tones.Light, .7));
        pen.Line([Point(left, -1), Point(left, 101)], 4, pen.Flat(tones.Light, .95));
        // The two plain notes are on strings 1 and 3, at heights 26.6 and 57.8; the third note is
        // the moon on string 4.
        for (var i = 0; i < 2; i++)
        {
            double x = Fret(i) + 16, y = String(1 + i * 2);
            pen.Disc(x, y, 10, pen.Flat(tones.Near));
            pen.Disc(x, y, 8, pen.Down(y - 8, y + 8, tones.Far.Mix(tones.Light, .55), tones.Far));
        }
        pen.Moon(tones, Fret(2) + 15, String(4), 9.5);

        double Fret(int i) => left + i * 30;
        static double String(int i) => 11 + i * 15.6;
    }

    // A scale up and down.
    private static void Scales(ArtPen pen, Tones tones)
    {
        // Each bar is 11.2 wide in a step of 13, which leaves gaps of 1.8.
        const double step = 13, half = step / 2 - .9;
        var top = pen.Middle + 13;
        pen.Moon(tones, top, 19, 9.5);
        // The peak is one step right of the middle, and the uneven range balances that: the bars
        // reach 169 units to both sides of the middle.
        for (var i = -14; i <= 12; i++)
        {
            // Bars get 9.5 lower per step from the peak: three steps away the top is at 59.5, and
            // from eight steps on it is below the picture.
            double x = top + i * step, away = Math.Abs(i), high = 31 + away * 9.5;
            pen.Polygon([Point(x - half, 101), .. SongArt.Arc(x, high + half, half, Math.PI, Math.Tau, 12), Point(x + half, 101)],
                pen.Down(high, 101, tones.Far.Mix(tones.Light, .55).Mix(tones.Depth(.45), Math.Min(1, away / 5)), tones.Near));
        }
    }

    // The moon swings like the weight of a metronome.
    private static void Rhythm(ArtPen pen, Tones tones)
    {
        const double foot = 93, length = 62;
        var x = pen.Middle;
        // Counts down so that the faint earlier positions are painted first and the moon last. The
        // angles run from -.61 to .62, almost the same to both sides.
        for (var i = 6; i >= 0; i--)
        {
            var angle = .62 - i * .205;
            double endX = x + length * Math.Sin(angle), endY = foot - length * Math.Cos(angle);
            pen.Line([Point(x, foot), Point(endX, endY)], i == 0 ? 2.6 : 2, i == 0 ? pen.Flat(tones.Light) : pen.Flat(tones.Far, .75 - i * .09));
            if (i == 0) pen.Moon(tones, endX, endY, 10.5);
            else pen.Disc(endX, endY, 9.5, pen.Flat(tones.Far.Mix(tones.Low, i / 6.0), .8 - i * .1));
        }
        // The ground begins at 88, above the pivot at 93, and so hides where the arms meet.
        pen.Layer(_ => 88, pen.Down(88, 100, tones.Depth(.85), tones.Near));
        for (var i = -12; i <= 12; i++)
            pen.Line([Point(x + i * 12.5, 88), Point(x + i * 12.5, i % 4 == 0 ? 79 : 84)], 1.6, pen.Flat(tones.Light, .8));
        pen.Disc(x, 88, 4.5, pen.Flat(tones.Light));
    }

    // A melody along flowing lines; its highest note is the moon.
    private static void Melody(ArtPen pen, Tones tones)
    {
        var middle = pen.Middle;
        // One point per unit from -1 to just past the right edge; a width of 100 gives 103 points,
        // the last at 101.
        for (var i = 0; i < 5; i++)
            pen.Line(Enumerable.Range(-1, (int)Math.Floor(pen.Wide + 1) + 2).Select(x => Point(x, Line(x, i))), 1.3, pen.Flat(tones.Light, .62 - i * .07));
        // Places on the five lines: 0 is the top one, 4 the bottom one, and fractions lie between.
        // The entry at index 8 is skipped, because the moon takes that spot at place .6.
        double[] tune = [3, 4, 2.5, 3.5, 1.5, .5, 2, 3, 1, 2, 4, 3, 2, 3.5, 1.5, 3, 4];
        for (var i = 0; i < tune.Length; i++)
        {
            if (i == 8) continue;
            double x = middle + (i - 8) * 17.5 - 2, y = Line(x, tune[i]);
            pen.Line([Point(x + 5.8, y - 2), Point(x + 5.8, y - 23)], 1.8, pen.Flat(tones.Near));
            pen.Polygon(SongArt.NoteHead(x, y, 7, 5.2, -.4, 30), pen.Flat(tones.Near));
        }
        pen.Moon(tones, middle - 2, Line(middle - 2, .6), 9.5);

        // Lower lines swing more: the bottom one by 9 × 1.48 = 13.3 units, the top one by 9.
        double Line(double x, double place) => 30 + place * 11 + 9 * Math.Sin((x - middle) * .042 + .5) * (1 + place * .12);
    }

    // The twelve keys in a circle, and the chords I, IV and V of one of them.
    private static void ChordProgressions(ArtPen pen, Tones tones)
    {
        const double y = 51;
        var x = pen.Middle;
        // Positions in semitones from the root, clockwise from the top in steps of 30 degrees: 5
        // and 7 lie at 150 and 210 degrees, so the triangle is symmetrical.
        int[] chords = [0, 5, 7];
        // The discs are translucent and overlap, so their colors build up toward the middle.
        for (var ring = 5; ring >= 0; ring--) pen.Disc(x, y, 24 + ring * 26, pen.Flat(tones.Depth(.3 + (5 - ring) * .13), .45));
        pen.Polygon(chords.Select(Key), pen.Flat(tones.Light, .2));
        pen.Line([.. chords.Select(Key), Key(0)], 2, pen.Flat(tones.Light, .95));
        for (var i = 1; i < 12; i++)
        {
            var isChord = chords.Contains(i);
            pen.Disc(Key(i).X, Key(i).Y, isChord ? 7 : 4.6, pen.Flat(isChord ? tones.Far.Mix(tones.Light, .7) : tones.Far));
        }
        pen.Moon(tones, Key(0).X, Key(0).Y, 9);

        SKPoint Key(int i) => Point(x + 37 * Math.Sin(i / 12.0 * Math.Tau), y - 37 * Math.Cos(i / 12.0 * Math.Tau));
    }

    // The notes of a chord, one after the other.
    private static void ArpeggioProgressions(ArtPen pen, Tones tones)
    {
        double x = pen.Middle, y = 52;
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Near, tones.Depth(.6)));
        for (var arm = 0; arm < 3; arm++)
            for (var i = 13; i >= 1; i--)
            {
                // The three arms start a third of a turn apart and bend by .33 per note. The
                // squared term widens the spacing: the radius is 16.6 for the first note and 118.4
                // for the thirteenth.
                double angle = arm / 3.0 * Math.Tau + i * .33 - .9, radius = 11 + i * 5.4 + i * i * .22;
                pen.Disc(x + radius * Math.Cos(angle), y + radius * Math.Sin(angle), 1.6 + i * .42,
                    pen.Flat(tones.Far.Mix(tones.Light, .75 - i * .05).Mix(tones.Air, arm * .3), 1 - i * .03));
            }
        pen.Moon(tones, x, y, 11);
    }

    // The neck leads to the horizon like a road.
    private static void Fretboard(ArtPen pen, Tones tones)
    {
        const double horizon = 34, near = 101;
        var x = pen.Middle;
        // The moon reaches down to 40, so the ground painted next covers its foot and it seems to
        // rise behind the horizon.
        pen.Moon(tones, x, horizon - 8, 14);
        pen.Layer(from => horizon + 3 - 3 * Math.Sin(from * .05 + 1), pen.Down(horizon, 100, tones.Depth(.5), tones.Near));
        pen.Polygon([Point(x - Half(horizon), horizon), Point(x + Half(horizon), horizon), Point(x + Half(near), near), Point(x - Half(near), near)],
            pen.Down(horizon, 100, tones.Far.Mix(tones.Light, .3), tones.Depth(.8)));
        // Each space between frets is 1.42 times the one before, which gives the perspective: the
        // frets lie at 37, 40, 44.3, 50.3 and so on until the lower edge.
        double y = horizon + 3, gap = 3;
        for (var i = 0; y < near; i++, y += gap, gap *= 1.42)
        {
            pen.Line([Point(x - Half(y), y), Point(x + Half(y), y)], .5 + i * .24, pen.Flat(tones.Light, .8));
            var dot = y + gap * .52;
            if (i % 2 == 1 && dot < near) pen.Disc(x, dot, gap * .2, pen.Flat(tones.Light));
        }
        for (var i = 0; i < 6; i++)
        {
            // The outer strings are at .86 of the neck's half width at both ends, so they stay
            // inside it.
            var share = (i - 2.5) / 2.9;
            pen.Line([Point(x + share * Half(horizon), horizon), Point(x + share * Half(near), near)], .9, pen.Flat(tones.Near, .85));
        }

        static double Half(double y) => 6 + (y - horizon) * .62;
    }

    // Rings of sound reach an ear.
    private static void Ear(ArtPen pen, Tones tones)
    {
        double x = pen.Middle + 15, y = 49, moon = pen.Middle - 30;
        (double, double)[] outer = [(-17, -6), (-13, -23), (3, -31), (20, -24), (25, -6), (19, 9), (9, 20), (5, 31), (-5, 36), (-14, 30)];
        (double, double)[] inner = [(-5, -8), (-1, -16), (8, -16), (12, -7), (6, 2), (-1, 7), (-3, 15)];
        // Radii fall from 224 to 20. With an opacity of .2 the discs add up, and the rings are
        // denser near the moon.
        for (var i = 18; i >= 1; i--) pen.Disc(moon, y, 8 + i * 12, pen.Flat(i % 2 == 1 ? tones.Near : tones.Far, .2));
        Shell(outer, 6.5);
        Shell(inner, 5.5);
        pen.Moon(tones, moon, y, 9.5);

        void Shell((double Across, double Down)[] line, double width)
        {
            var points = Smooth(line.Select(at => Point(x + at.Across, y + at.Down)).ToArray()).ToArray();
            // The wider dark line goes first and leaves a rim of 2 units on both sides of the
            // shell.
            pen.Line(points, width + 4, pen.Flat(tones.Near, .55));
            pen.Line(points, width, pen.Down(y - 34, y + 38, tones.Far.Mix(tones.Light, .85), tones.Far.Mix(tones.Light, .35)));
        }
    }

    /// <summary>A smooth line through all points (Catmull-Rom).</summary>
    private static IEnumerable<SKPoint> Smooth(SKPoint[] points)
    {
        // Each pair of neighbors gives 11 points, from the first at t = 0 to the second at t = 1,
        // so inner points come twice. Ten points give 99; fewer than two give none.
        for (var i = 0; i < points.Length - 1; i++)
            for (var k = 0; k <= 10; k++)
            {
                var t = k / 10f;
                // The curve needs a point before and after the pair; at the ends the clamped index
                // repeats the end point.
                SKPoint a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, points.Length - 1)];
                yield return new SKPoint(At(a.X, b.X, c.X, d.X), At(a.Y, b.Y, c.Y, d.Y));

                float At(float a, float b, float c, float d) =>
                    b + t * (c - a) / 2 + t * t * (a - 2.5f * b + 2 * c - d / 2) + t * t * t * (1.5f * (b - c) + (d - a) / 2);
            }
    }
}
