/*
 * Paints a badge on a board of 75 by 100 units. StyleOf turns the kind and number into a color, an
 * icon, the counts for the ring and a background method, and Paint then works from back to front:
 * sky, background, dark foot, ring, moon, number, icon, words and edge. The sky and the background
 * share one ArtRandom, so their order is part of the picture. Later steps cover earlier ones,
 * which is why the order of the calls in Paint matters.
 */
using Quenta.Foundation;
using Quenta.Platform;
using SkiaSharp;
using static Quenta.Ui.ArtPen;

namespace Quenta.Ui;

/// <summary>
/// Paint seeds its random numbers with the lower-case name of the member, so renaming one changes
/// its picture. A new member also needs a case in StyleOf, which throws for values it doesn't list.
/// </summary>
public enum BadgeKind
{
    /// <summary>Days in a row.</summary>
    Streak,

    /// <summary>Weekly goals.</summary>
    Week,

    /// <summary>The player's level.</summary>
    Level,

    /// <summary>XP in one day.</summary>
    XP,

    /// <summary>Hours played.</summary>
    Time,

    /// <summary>The most XP so far.</summary>
    Record,

    /// <summary>Total XP.</summary>
    Total,

    /// <summary>Not earned yet; has no number.</summary>
    Empty,

    // The number of these badges is the player's level, from 1 to 9.
    Legend,
    Shredder,
    Enthusiast,
    Journeyman,
    Musician,
    Master,
    Perfectionist,
    Speedster,
    Chords,
    Scales,
    Fretboard,
    Ear,
    RiffRhythm,
    RiffMelody,
    Community,

    /// <summary>The goals of a month; the badge has the month's number.</summary>
    Month,
}

/// <summary>
/// Badges are note heads with a full moon. The number is on the moon, and the ring around it counts along. Their proportions are
/// 3:4; small ones have no words, and a larger moon.
/// </summary>
public static class BadgeArt
{
    /// <summary>Badges below this height on the screen have no words.</summary>
    public const float LeastHeightForWords = 200;

    /// <summary>The gap in the ring under the icon, in radians.</summary>
    private const double Clasp = .72;
    /// <summary>
    /// Marks in the ring of a badge whose number is a level from 1 to 9, so that level 9 closes the
    /// ring.
    /// </summary>
    private const int Ranks = 9;

    /// <summary>By number of characters.</summary>
    private static readonly float[] NumberSizes = [0, 27, 25, 18, 16, 13.5f, 11.5f, 10, 8.5f, 7.5f, 6.7f];

    private static readonly TextPen Words = new(new TextStyle(6.4f, Look.WeightTitle) { LetterSpacing = -.01f });

    /// <summary>
    /// Paints the scene between the sky and the dark foot. It may take further numbers from the
    /// random source, which the sky had first.
    /// </summary>
    private delegate void Ground(ArtPen pen, Tones tones, ArtRandom random, Face face);

    /// <summary>Paints a badge. The words say what the number counts, such as "days in a row".</summary>
    /// <param name="light">How much of the ring's light is on, from 0 to 1.</param>
    public static void Paint(SKCanvas canvas, SKSize size, BadgeKind kind, int number, string words, float light = 1)
    {
        var style = StyleOf(kind, number);
        // Without words the moon and ring are 18% larger and sit 5 units lower, in the space the
        // words would take: the moon's radius is 19.5 × 1.18 = 23 and the ring's is 30.1.
        var grow = words.Length > 0 ? 1 : 1.18;
        var face = new Face(37.5, words.Length > 0 ? 41 : 46, number, style.Color);
        double x = face.X, y = face.Y, moon = 19.5 * grow, ring = 25.5 * grow;
        // The seed depends on the kind alone, so a badge keeps its random shapes while its number
        // changes.
        var random = new ArtRandom(kind.ToString().ToLowerInvariant());
        var tones = new Tones(style.Color, otherSide: true, turn: 20.8);
        Tone ink = tones.Near.Mix(Tones.Night, .4), bright = face.Color.Mix(tones.Light, .25);

        using var pen = new ArtPen(canvas, size);
        using var shape = new SKRoundRect(new SKRect(0, 0, 75, 100), 29);
        // Backgrounds paint beyond the badge, such as ripples with a radius of 22 + 12 × 6.4 =
        // 98.8. The clip cuts them to the rounded shape.
        canvas.ClipRoundRect(shape, antialias: true);
        pen.Sky(tones, random);
        style.Ground(pen, tones, random, face);
        // The dark foot grows from nothing at 56 to .8 at 100, so that the light words at 85.5
        // stand out from the background.
        pen.Polygon([Point(0, 56), Point(75, 56), Point(75, 100), Point(0, 100)], pen.Down(56, 100, ink, ink, 0, .8));

        // A shadow keeps the ring readable on every background.
        pen.Disc(x, y, ring + 14, pen.Glow(x, y, ring + 14, ink, .8));
        pen.Disc(x, y, ring + 3.2, pen.Flat(ink, .72));
        // Rounding up lights the first mark as soon as the light is above 0: with 5 marks to
        // light, .1 gives .5 and so 1 mark, while 0 gives none.
        PaintRing(pen, x, y, ring, style.Marks, (int)Math.Ceiling(style.Lit * light), pen.Flat(face.Color, .25), pen.Flat(bright), pen.Flat(tones.Far, .3));

        pen.Disc(x, y, moon, pen.Down(y - moon, y + moon, tones.Light, tones.Light.Mix(tones.Low, .3)));
        if (kind != BadgeKind.Empty) WriteNumber(canvas, number, (float)x, (float)y, (float)grow, ink.WithAlpha(1));

        // The icon sits in the gap that the ring leaves at its bottom. The larger dark disc comes
        // first and stays visible as a rim of 1.4 units around the bright one.
        pen.Disc(x, y + ring, 7.6, pen.Flat(ink));
        pen.Disc(x, y + ring, 6.2, pen.Flat(bright));
        style.Icon.Paint(canvas, (float)x - 4, (float)(y + ring) - 4, 8, ink.WithAlpha(1));
        if (words.Length > 0) Words.Write(canvas, words, (float)x, 85.5f, tones.Light.WithAlpha(1), Align.Center);

        PaintEdge(canvas, tones.Light);
    }

    /// <summary>The color of a badge's light.</summary>
    public static SKColor ColorOf(BadgeKind kind, int number) => StyleOf(kind, number).Color;

    /// <summary>
    /// The two counts are the marks in the ring and how many of them are lit. A streak of 20 has 20
    /// marks, all lit; from 32 days on there are 52 marks, one lit per full week, so 32 days light
    /// 4. Weekly goals switch from a full ring to 52 marks after 12. Hours go round a ring of 12:
    /// 12 lights all, 13 starts again with 1, and 0 lights none, which needs its own case because
    /// the formula would give it a mark.
    /// </summary>
    private static Style StyleOf(BadgeKind kind, int number) => kind switch
    {
        BadgeKind.Streak => number <= 31
            ? new Style(Look.Streak, Icon.Flame, number, number, PaintFlames)
            : new Style(Look.Streak, Icon.Flame, 52, Math.Min(52, number / 7), PaintFlames),
        BadgeKind.Week => new Style(Look.String, Icon.FlagPennant, number <= 12 ? number : 52, Math.Min(52, number), PaintSwing),
        BadgeKind.Level => new Style(Look.Level(number), Icon.Guitar, 12, number, PaintSteps),
        BadgeKind.XP => new Style(Look.Gold, Icon.Lightning, 5, VadPlayerPrefs.experienceStarMilestones.Count(goal => goal <= number), PaintPetals),
        BadgeKind.Time => new Style(Look.Level(3), Icon.Clock, 12, number == 0 ? 0 : (number - 1) % 12 + 1, PaintRipples),
        BadgeKind.Record => new Style(Look.BadgeRecord, Icon.Trophy, 1, 1, PaintSpots),
        BadgeKind.Total => new Style(Look.Gold, Icon.Star, 1, 1, PaintSpots),
        BadgeKind.Empty => new Style(Look.Level(0), Icon.Star, Ranks, 0, PaintSteps),
        BadgeKind.Legend => new Style(Look.Gold, Icon.Star, Ranks, number, PaintSpots),
        BadgeKind.Shredder => new Style(Look.Level(8), Icon.Lightning, Ranks, number, PaintPetals),
        BadgeKind.Enthusiast => new Style(Look.Streak, Icon.Flame, Ranks, number, PaintFlames),
        BadgeKind.Journeyman => new Style(Look.Level(4), Icon.Target, Ranks, number, PaintSteps),
        BadgeKind.Musician => new Style(Look.Level(3), Icon.MusicNotes, Ranks, number, PaintSwing),
        BadgeKind.Master => new Style(Look.Level(9), Icon.CrownSimple, Ranks, number, PaintSpots),
        BadgeKind.Perfectionist => new Style(Look.BadgeRecord, Icon.CrownSimple, Ranks, number, PaintPetals),
        BadgeKind.Speedster => new Style(Look.Level(2), Icon.RocketLaunch, Ranks, number, PaintSpots),
        BadgeKind.Chords => new Style(Look.TrainerChords, Icon.Guitar, Ranks, number, PaintSwing),
        BadgeKind.Scales => new Style(Look.TrainerScales, Icon.Steps, Ranks, number, PaintSteps),
        BadgeKind.Fretboard => new Style(Look.TrainerNotes, Icon.Plectrum, Ranks, number, PaintSwing),
        BadgeKind.Ear => new Style(Look.TrainerEar, Icon.Ear, Ranks, number, PaintRipples),
        BadgeKind.RiffRhythm => new Style(Look.TrainerChords, Icon.Metronome, Ranks, number, PaintRipples),
        BadgeKind.RiffMelody => new Style(Look.TrainerScales, Icon.MusicNotes, Ranks, number, PaintSwing),
        BadgeKind.Community => new Style(Look.String, Icon.Users, Ranks, number, PaintRipples),
        BadgeKind.Month => new Style(Look.Level(6), Icon.FlagPennant, 12, number, PaintSteps),
        _ => throw new ArgumentOutOfRangeException(nameof(kind)),
    };

    private static void WriteNumber(SKCanvas canvas, int number, float x, float y, float grow, SKColor ink)
    {
        var text = Localized.Grouped(number);
        // Every character of the formatted number counts, separators included. One character gets
        // 27, four get 16, and from ten on the size stays at 6.7.
        var height = NumberSizes[Math.Min(text.Length, NumberSizes.Length - 1)] * grow;
        var digits = new TextPen(new TextStyle(height, Look.WeightTitle) { LetterSpacing = -.04f });
        // The text's y lies .36 of its size below the moon's middle, about 9.7 for size 27,
        // because the digits stand above it.
        digits.Write(canvas, text, x - digits.Lean(text), y + height * .36f, ink, Align.Center);
    }

    /// <summary>
    /// Divides the circle, less the gap for the icon, into equal steps and centers a mark in each
    /// one. With a count of 0 the loop doesn't run and nothing is painted.
    /// </summary>
    private static void PaintRing(ArtPen pen, double x, double y, double radius, int count, int lit, Ink glow, Ink bright, Ink dark)
    {
        // Many marks must get thinner to fit. On a radius of 25.5, 12 marks have steps of .46 and
        // keep the thickness 2.4; 52 marks have steps of .107 and get .107 × 25.5 / 2 = 1.36.
        double step = (Math.Tau - Clasp) / count, thick = Math.Min(2.4, step * radius * .5);
        // Takes the round ends and a gap of 2.2 units off the step. For 52 marks that would be
        // below zero, so .001 leaves an arc so short that the round ends make it a dot.
        var half = Math.Max(.001, (step - (thick + 2.2) / radius) / 2); // The round ends extend by half the thickness.
        for (var i = 0; i < count; i++)
        {
            var middle = Math.Tau / 4 + Clasp / 2 + (i + .5) * step; // Clockwise, starting at the gap at the bottom.
            var arc = SongArt.Arc(x, y, radius, middle - half, middle + half, 40).ToArray();
            // The glow is twice as wide and goes under the mark, so it shows on both sides of it.
            if (i < lit) pen.Line(arc, thick * 2, glow);
            pen.Line(arc, thick, i < lit ? bright : dark);
        }
    }

    private static void PaintEdge(SKCanvas canvas, Tone light)
    {
        // Below 60 the clamp keeps the faint .06, so the edge looks lit from above.
        using var fall = SKShader.CreateLinearGradient(default, new SKPoint(0, 60), [light.WithAlpha(.5), light.WithAlpha(.06)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = .8f, Shader = fall };
        // The inset of .4 is half the stroke, so the outside of the line meets the badge's
        // outline; the radius is 29 less the same .4.
        canvas.DrawRoundRect(new SKRect(.4f, .4f, 74.6f, 99.6f), 28.6f, 28.6f, paint);
    }

    // One background for each kind, painted with the shapes of the song pictures

    private static void PaintFlames(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        // The rows go from back to front: their ground sinks from 66 to 102 while the flames get
        // lower, from 22 to 14, and wider.
        for (var i = 0; i < 5; i++)
        {
            double t = i / 4.0, ground = 66 + i * 9, height = 22 - i * 2, start = random.Next(), length = 17 + i * 2;
            // The sine factor runs between .5 and 1 and makes neighboring flames differ in height.
            pen.Layer(d => ground - height * SongArt.Crest(d / length + start, 1.9) * (.75 + .25 * Math.Sin((d / length + start) * 2.1)),
                pen.Down(ground - height, ground + 16, tones.Depth(t * .8), tones.Depth(.25 + t * .75)));
        }
    }

    // A string that vibrates in as many parts as there are weeks.
    private static void PaintSwing(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        // The phase grows by π per part over the width of 75, so 3 gives three half waves. For
        // kinds such as Chords the number is a level; above 7 the parts stay at 7.
        var lobes = Math.Min(7, face.Number);
        for (var i = 0; i < 6; i++)
            pen.Swing(10 + i * 17, 7.5, x => x / 75 * Math.PI * lobes, pen.Flat(tones.Air.Mix(tones.Near, i / 6.0), .6),
                pen.Flat(tones.Light, .7 - i * .09), pen.Flat(tones.Light, .3 - i * .04), .7);
    }

    // One hill per level
    private static void PaintSteps(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        // Later hills cover the lower part of earlier ones, and their grounds share 32 units: 4
        // hills start at 62, 70, 78 and 86. A number of 0 paints no hill.
        for (var i = 0; i < face.Number; i++)
        {
            // A single hill takes the last depth directly, since its share would be 0 / 0.
            double t = face.Number == 1 ? 1 : i / (face.Number - 1.0), ground = 62 + 32.0 * i / face.Number, a = random.Next(0, Math.Tau), slow = random.Next(.05, .09);
            pen.Layer(d => ground - 7 * Math.Sin(d * slow + a) - 2 * Math.Sin(d * slow * 2.3 + a * 2),
                pen.Down(ground - 9, ground + 22, tones.Depth(.05 + t * .85), tones.Depth(.2 + t * .7)));
        }
    }

    private static void PaintPetals(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        var turn = random.Next(0, Math.Tau);
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Near, tones.Depth(.8)));
        // The largest ring, with radius 74, goes first, so that those of 58 and 42 lie on top of
        // it.
        for (var ring = 2; ring >= 0; ring--)
            SongArt.Petals(pen, face.X, face.Y, 11, turn, ring, 42 + ring * 16,
                pen.Flat(tones.Far.Mix(face.Color, .55).Mix(tones.Near, .12 + ring * .38), .92), pen.Flat(tones.Light, .45 - ring * .15));
    }

    private static void PaintRipples(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        // Discs shrink from 98.8 to 28.4 and each leaves only a band of the one before, in two
        // alternating colors. From the ninth outward the mix stays the same.
        for (var i = 12; i >= 1; i--)
        {
            var t = Math.Min(1, i / 9.0);
            pen.Disc(face.X, face.Y, 22 + i * 6.4, pen.Flat(i % 2 == 1 ? tones.Far.Mix(tones.Near, .2 + t * .7) : tones.Air.Mix(tones.Near, .3 + t * .7)));
        }
    }

    // Light behind the moon
    private static void PaintSpots(ArtPen pen, Tones tones, ArtRandom random, Face face)
    {
        // Half the width of a ray in radians. Eight rays of .26 stand .785 apart, so twice their
        // width stays free between them.
        const double half = .13;
        var light = pen.Glow(face.X, face.Y, 80, tones.Air.Mix(tones.Light, .5), .95);
        pen.Layer(_ => 0, pen.Down(0, 100, tones.Near, tones.Depth(.5)));
        for (var i = 0; i < 8; i++)
        {
            var a = (i + .5) / 8 * Math.Tau;
            pen.Polygon([Point(face.X, face.Y), .. SongArt.Arc(face.X, face.Y, 90, a - half, a + half, 1)], light);
        }
        SongArt.Crowd(pen, tones, random, 5, 6);
    }

    /// <summary>
    /// Lit may exceed Marks, as for a level above 12; PaintRing stops at Marks, so the ring is then
    /// just full.
    /// </summary>
    private sealed record Style(SKColor Color, Icon Icon, int Marks, int Lit, Ground Ground);

    /// <summary>The position of the moon, and its number.</summary>
    private sealed record Face(double X, double Y, int Number, Tone Color);
}
