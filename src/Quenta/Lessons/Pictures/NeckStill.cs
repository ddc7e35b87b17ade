/*
 * Builds the still necks that lessons show: fixed chords and a scale, and pictures made on demand.
 * Strings count from 0, so the fifth string is 4, and a fingertip is given as fret, string and
 * whether it presses. Marks and Hand supply parts that other members combine, and Neck turns a
 * finished picture into a neck that shows it at once.
 */
using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>Necks in the pictures of lessons.</summary>
internal static class NeckStill
{
    private const int Fingers = 4;

    public static readonly NeckPicture EMajor = new()
    {
        Marks = [new(4, 2, "2", MarkLook.Press), new(3, 2, "3", MarkLook.Press), new(2, 1, "1", MarkLook.Press)],
        Fingers = [new(1, 2, true), new(2, 4, true), new(2, 3, true), new(4, .25f, false)],
        Lit = [0, 1, 2, 3, 4, 5],
        Stroke = StrokeDirection.Down,
    };

    public static readonly NeckPicture EMinor = Marks(MarkLook.Press, (5, 0, "0"), (4, 2, "2"), (3, 2, "3"), (2, 0, "0"), (1, 0, "0"), (0, 0, "0")) with
    {
        Fingers = [new(1, .2f, false), new(2, 4, true), new(2, 3, true), new(4, .25f, false)],
        Stroke = StrokeDirection.Down,
    };

    public static readonly NeckPicture AMinorScale = Marks(MarkLook.Press,
        (5, 5, "A"), (5, 7, "B"), (5, 8, "C"), (4, 5, "D"), (4, 7, "E"), (4, 8, "F"), (3, 5, "G"), (3, 7, "A"));

    public static LessonNeck Neck(NeckPicture picture)
    {
        var neck = LessonNeck.New(_ => { });
        neck.Show(picture, isInstant: true);
        return neck;
    }

    public static NeckPicture Marks(MarkLook look, params (int String, int Fret, string Text)[] marks) =>
        new() { Marks = [.. marks.Select(mark => new NeckMark(mark.String, mark.Fret, PitchNamesList.Shown(mark.Text), look))] };

    /// <summary>Steps of a scale on the fifth string, from the second fret. The last name is new; a question mark is one to remember.</summary>
    public static NeckPicture Known(params string[] names)
    {
        // The first name lies on the open string, and at most three names fit. I, II and III give
        // frets 0, 2 and 4, with III as the next mark; any other third name is on fret 3. A
        // question mark counts only in first place.
        int[] frets = [0, 2, names[^1] is "III" ? 4 : 3];
        var now = names[0] == "?" ? 0 : names.Length - 1;
        return new NeckPicture { Marks = [.. names.Select((name, i) => new NeckMark(4, frets[i], PitchNamesList.Shown(name), i == now ? MarkLook.Next : MarkLook.Part))], Lit = [4] };
    }

    public static NeckPicture Pressing(int line, int fret, int finger, string text) => new()
    {
        Marks = [new(line, fret, text, MarkLook.Press)], Fields = [fret], Lit = [line], Fingers = Hand(fret, line, finger),
    };

    /// <summary>One finger presses, and the others rest beside it.</summary>
    public static IReadOnlyList<FingerTip> Hand(int fret, int line, int finger) =>
        [.. Enumerable.Range(0, Fingers).Select(i => new FingerTip(Math.Max(1, fret + i - finger), i == finger ? line : .2f, i == finger))];
}
