using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>Turns the steps to play into a picture of the neck: the pattern, the current step, and the hand.</summary>
public static class NeckPictures
{
    private const int Fingers = 4;

    /// <summary>Where idle fingers rest, over the first string.</summary>
    private static readonly float[] Resting = [.15f, .2f, .2f, .25f];

    /// <summary>The usual strings of the right hand's index, middle and ring finger; the thumb plays the three low strings.</summary>
    private static readonly (RightHand Finger, int String)[] Homes = [(RightHand.p, 4), (RightHand.i, 2), (RightHand.m, 1), (RightHand.a, 0)];

    /// <summary>The picture of a slide without notes to play.</summary>
    public static NeckPicture Of(LearnGuitarConfig config) => new()
    {
        Fields = On(config.activeFretBackgrounds).Where(fret => fret > 0).ToList(),
        Lit = On(config.activeGuitarStrings).ToList(),
        Plucking = PluckingOf(config, null),
    };

    /// <summary>The picture of the step to play.</summary>
    /// <param name="steps">All steps; they form the pattern.</param>
    /// <param name="due">The current step.</param>
    /// <param name="heard">The step that was just played.</param>
    /// <param name="config">The slide's display options.</param>
    /// <param name="hasHand">Show the left hand.</param>
    public static NeckPicture Of(IEnumerable<PlayStep> steps, PlayStep due, PlayStep? heard, LearnGuitarConfig config, bool hasHand)
    {
        // The current step covers what was just played, and both cover the pattern.
        var marks = new Dictionary<(int, int), NeckMark>();
        if (due.Shape.Count > 0) Mark(due.Shape, MarkLook.Part);
        else if (config.highlightPlayPattern && !due.IsChord) Mark(steps.SelectMany(step => step.Notes), MarkLook.Part);
        if (heard is not null) Mark(heard.Notes, MarkLook.Heard);
        Mark(due.Notes, due.IsChord ? MarkLook.Press : MarkLook.Next);
        var frets = due.Notes.Select(note => note.fret).Where(fret => fret > 0);
        return new NeckPicture
        {
            Marks = [.. marks.Values.OrderBy(mark => mark.Look == MarkLook.Next)],
            Fields = due.IsChord || !hasHand ? [] : [.. frets],
            Lit = due.IsChord ? [] : [.. due.Notes.Select(note => note.stringNumber)],
            Mute = due.IsChord ? [.. Enumerable.Range(0, NeckPlan.Strings).Except(due.Notes.Select(note => note.stringNumber))] : [],
            Fingers = hasHand ? HandOf(due) : [],
            Plucking = PluckingOf(config, due),
            Stroke = StrokeOf(config, due),
            IsStrokeNamed = config.activePlectrum || config.chordStroke > 0,
        };

        void Mark(IEnumerable<InteractiveNote> notes, MarkLook look)
        {
            foreach (var note in notes) marks[(note.stringNumber, note.fret)] = new NeckMark(note.stringNumber, note.fret, TextOf(note, config), look);
        }
    }

    /// <summary>How the pick moves; None without a pick.</summary>
    public static StrokeDirection StrokeOf(LearnGuitarConfig config, PlayStep due)
    {
        if (config.activePlectrum) return config.isDownStroke ? StrokeDirection.Down : StrokeDirection.Up;
        if (config.chordStroke > 0) return config.chordStroke == 1 ? StrokeDirection.Down : StrokeDirection.Up;
        if (!due.IsChord || due.Notes[0].rhFinger != RightHand.None) return StrokeDirection.None;
        return due.Notes[0].strokeDirection == StrokeDirection.Up ? StrokeDirection.Up : StrokeDirection.Down;
    }

    /// <summary>The fingers at their notes, and the others resting at the frets beside them. Empty for open strings.</summary>
    private static IReadOnlyList<FingerTip> HandOf(PlayStep step)
    {
        var held = step.Notes.Concat(step.Shape).Where(note => note.fret > 0).ToList();
        if (held.Count == 0) return [];
        return [.. Enumerable.Range(0, Fingers).Select(finger =>
            // A barre reaches to the last of its strings.
            held.Where(note => FingerOf(note, step.HandPosition) == finger).MaxBy(note => note.stringNumber) is { } note
                ? new FingerTip(note.fret, note.stringNumber, Presses: true)
                : new FingerTip(step.HandPosition + finger, Resting[finger], Presses: false))];
    }

    private static int FingerOf(InteractiveNote note, int handPosition) =>
        int.TryParse(note.lhFinger, out var finger) && finger is >= 1 and <= Fingers ? finger - 1 : Math.Clamp(note.fret - handPosition, 0, Fingers - 1);

    private static string TextOf(InteractiveNote note, LearnGuitarConfig config) =>
        config.showPitchNames ? note.pitchName : note.fret > 0 && note.lhFinger.Length > 0 ? note.lhFinger : note.fret.ToString();

    private static List<(RightHand, int)> PluckingOf(LearnGuitarConfig config, PlayStep? due)
    {
        if (due is not null && !config.rightHandActive) return [.. due.Notes.Where(note => note.rhFinger != RightHand.None).Select(note => (note.rhFinger, note.stringNumber))];
        return [.. On(config.activeRightHandFingers).Where(finger => finger < Homes.Length)
            .Select(finger => (Homes[finger].Finger, due is { IsChord: false } ? due.Notes[0].stringNumber : Homes[finger].String))];
    }

    private static IEnumerable<int> On(bool[] switches) => Enumerable.Range(0, switches.Length).Where(i => switches[i]);
}
