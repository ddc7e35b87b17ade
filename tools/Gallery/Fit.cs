/*
 * Lays out each chosen page without a window, walks through its views, and notes labels that
 * shrink, are cut off or torn, run out of their surroundings or overlap something. Compare starts
 * the same program again in English, where Print writes its faults as lines of five cells
 * separated by tabs, and drops the faults that English shares. Faults are matched by page, place
 * and kind, so both runs need the same words and size.
 */
using System.Diagnostics;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Gallery;

/// <summary>Finds texts that lack room where the English ones fit.</summary>
internal static class Fit
{
    /// <summary>Letters may overlap this much before anyone notices.</summary>
    private const float Tolerance = 2;

    /// <summary>Text smaller than this looks odd next to normal text.</summary>
    private const float SmallestZoom = .79f;

    /// <summary>
    /// Place is the path of child indexes from the stage, such as ".0.2", or two of them joined by
    /// a plus for an overlap. Pixels holds a percentage for "shrinks", and 0 for faults without a
    /// measure.
    /// </summary>
    private sealed record Fault(string Page, string Place, string What, int Pixels, string Text)
    {
        /// <summary>
        /// Leaves out the text, which differs between languages, and the amount, which Compare
        /// weighs separately.
        /// </summary>
        public bool IsLike(Fault other) => (Page, Place, What) == (other.Page, other.Place, other.What);
    }

    /// <summary>
    /// The area is in stage coordinates and already adjusted for the space around the letters or
    /// icon.
    /// </summary>
    private readonly record struct Spot(View View, string Place, SKRect Area);

    /// <summary>Prints the texts that don't fit in the chosen language, and returns their number.</summary>
    public static int Compare(IReadOnlyList<string> words, (int Width, int Height) size)
    {
        // The English run needs its own process, because many things keep the language in which they were created.
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["--faults", .. words, "--language", "en", "--size", $"{size.Width}x{size.Height}"]) { RedirectStandardOutput = true };
        using var other = Process.Start(start)!;
        // Starts reading before the own pages are measured; otherwise the other process could fill
        // the pipe and stand still until this one is done.
        var reading = other.StandardOutput.ReadToEndAsync();
        var faults = Page.Choose(words).SelectMany(page => FaultsOf(page, size)).ToList();
        // Lines without exactly five cells are other output and are skipped.
        var english = reading.Result.Split('\n').Select(line => line.Split('\t')).Where(parts => parts.Length == 5)
            .Select(parts => new Fault(parts[0], parts[1], parts[2], int.Parse(parts[3]), parts[4])).ToList();
        // A fault stays only if it is clearly worse than in English: where English runs out by 5,
        // 7 is dropped and 8 is reported.
        faults.RemoveAll(fault => english.Exists(known => known.IsLike(fault) && known.Pixels + Tolerance >= fault.Pixels));
        foreach (var fault in faults) Console.WriteLine($"{fault.Page}: {fault.What}{(fault.Pixels > 0 ? $" by {fault.Pixels}" : "")}: {fault.Text}");
        return faults.Count;
    }

    /// <summary>Prints the texts that don't fit in the chosen language, for <see cref="Compare"/>.</summary>
    public static void Print(IReadOnlyList<string> words, (int Width, int Height) size)
    {
        foreach (var fault in Page.Choose(words).SelectMany(page => FaultsOf(page, size)))
            Console.WriteLine(string.Join('\t', fault.Page, fault.Place, fault.What, fault.Pixels, fault.Text));
    }

    private static List<Fault> FaultsOf(Page page, (int Width, int Height) size)
    {
        VadLogger.loggingEnabled = false;
        using var headless = new Headless(size.Width, size.Height);
        headless.Stage.Scenes.Add(page.Make());
        // Lets the opening animations pass, so that views are measured where they come to rest.
        headless.Run(3, 1 / 30.0);
        var faults = new List<Fault>();
        var spots = new List<Spot>();
        Walk(headless.Stage, "", SKRect.Create(headless.Stage.Size));
        // Must wait until the walk is over, because later views can still cover and remove spots.
        // Each pair is compared once. An overlap counts if it exceeds the tolerance in both
        // directions and at least one of the two is a label.
        for (var i = 0; i < spots.Count; i++)
            for (var k = i + 1; k < spots.Count; k++)
                if (SKRect.Intersect(spots[i].Area, spots[k].Area) is { Width: > Tolerance, Height: > Tolerance } both && (spots[i].View is Label || spots[k].View is Label))
                    Add(spots[i].Place + "+" + spots[k].Place, "overlaps", Math.Min(both.Width, both.Height), $"{Say(spots[i].View)} and {Say(spots[k].View)}");
        return faults;

        // The house is the area in which the view may show; it gets smaller on the way down. An
        // invisible view hides its children too.
        void Walk(View view, string place, SKRect house)
        {
            if (!view.Active || !view.Visible || view.Alpha <= 0) return;
            var area = OnStage(view, SKRect.Create(view.Size));
            // Children are walked in order, so spots found earlier lie underneath. Those whose
            // middle is covered can't be seen and mustn't count as overlaps. The view's own label
            // is added only later and survives this.
            if (view.Background is not null || view is VadPopup { isShowing: true } or OutOfFocus) spots.RemoveAll(spot => area.Contains(spot.Area.MidX, spot.Area.MidY));
            if (view.Clip || view.Background is not null || view is PushButton or TextField)
            {
                // Entirely outside of what its surroundings show, so its children are skipped as
                // well.
                if (!house.IntersectsWith(area)) return;
                house = SKRect.Intersect(house, area);
            }
            if (view is Label { Text.Length: > 0 } label) Check(label, place, house);
            else if (view is IconView) spots.Add(new Spot(view, place, SKRect.Inflate(area, -area.Width * .1f, -area.Height * .1f)));
            for (var i = 0; i < view.Children.Count; i++) Walk(view.Children[i], $"{place}.{i}", house);
        }

        void Check(Label label, string place, SKRect house)
        {
            var (lines, zoom, isCut, isTorn) = label.Fitted;
            var area = OnStage(label, lines);
            if (!house.IntersectsWith(area) || IsScrolledOut(label, area)) return;
            // Letters have some space above and below, and need some at the sides.
            area.Inflate(0, -.15f * label.Style.Size);
            // Added after the area was trimmed by 15% of the letter size above and below: at size
            // 20, 3 on each side.
            spots.Add(new Spot(label, place, SKRect.Inflate(area, Look.SpaceHair, 0)));
            // Large text may shrink a lot as long as it stays at least as big as body text. A zoom
            // of .75 is noted as 25.
            if (zoom < SmallestZoom && zoom * label.Style.Size < Look.TypeBody.Size) Add(place, "shrinks", 100 * (1 - zoom), Say(label));
            if (isCut) Add(place, "cut off", 0, Say(label));
            if (isTorn) Add(place, "torn in a word", 0, Say(label));
            // The farthest overhang of the four sides; negative if the text lies inside with room
            // to spare.
            var beyond = Math.Max(Math.Max(house.Left - area.Left, area.Right - house.Right), Math.Max(house.Top - area.Top, area.Bottom - house.Bottom));
            if (beyond > Tolerance) Add(place, "runs out", beyond, Say(label));
        }

        void Add(string place, string what, float pixels, string text) => faults.Add(new Fault(page.Name, place, what, (int)pixels, text));
    }

    /// <summary>Also true if it is only partly visible, because the player can scroll to it.</summary>
    private static bool IsScrolledOut(View view, SKRect area)
    {
        // Looks at all scrollers around the view, since they can be nested, each only in its own
        // direction.
        for (; view.Parent is { } parent; view = parent)
            if (parent is Scroller scroller && OnStage(scroller, SKRect.Create(scroller.Size)) is var sight
                && (scroller.Horizontal ? area.Left < sight.Left || area.Right > sight.Right : area.Top < sight.Top || area.Bottom > sight.Bottom)) return true;
        return false;
    }

    /// <summary>
    /// Line breaks and tabs are replaced because they separate the faults and cells that Print
    /// writes.
    /// </summary>
    private static string Say(View view) => view is Label label ? $"\"{label.Words!.Replace('\n', '/').Replace('\t', ' ')}\"" : "an icon";

    private static SKRect OnStage(View view, SKRect area)
    {
        // Maps two opposite corners; Standardized swaps the edges if the mapping turned them
        // around.
        Vector2 start = view.ToStage(new Vector2(area.Left, area.Top)), end = view.ToStage(new Vector2(area.Right, area.Bottom));
        return new SKRect(start.X, start.Y, end.X, end.Y).Standardized;
    }
}
