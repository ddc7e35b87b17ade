using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>The meaning of a mark on the neck.</summary>
public enum MarkLook
{
    /// <summary>Part of the pattern.</summary>
    Part,

    /// <summary>A finger presses the string here.</summary>
    Press,

    /// <summary>The note to play now.</summary>
    Next,

    /// <summary>Just played.</summary>
    Heard,

    /// <summary>Just played by mistake.</summary>
    Wrong,
}

/// <summary>A place on the neck. String 0 is the highest, fret 0 the open string.</summary>
public readonly record struct NeckMark(int String, int Fret, string Text, MarkLook Look);

/// <summary>The tip of a left-hand finger. A resting finger can be between two strings.</summary>
public readonly record struct FingerTip(int Fret, float String, bool Presses);

/// <summary>Everything that a lesson shows on its neck at one moment.</summary>
public sealed record NeckPicture
{
    public IReadOnlyList<NeckMark> Marks { get; init; } = [];

    /// <summary>Frets to color.</summary>
    public IReadOnlyList<int> Fields { get; init; } = [];

    /// <summary>Strings to play.</summary>
    public IReadOnlyList<int> Lit { get; init; } = [];

    /// <summary>Strings that must not be played.</summary>
    public IReadOnlyList<int> Mute { get; init; } = [];

    /// <summary>The four fingers of the left hand; empty for no hand.</summary>
    public IReadOnlyList<FingerTip> Fingers { get; init; } = [];

    /// <summary>Fingers of the right hand, and the strings that they pluck.</summary>
    public IReadOnlyList<(RightHand Finger, int String)> Plucking { get; init; } = [];

    /// <summary>The direction of the pick. Down goes from the lowest string to the highest.</summary>
    public StrokeDirection Stroke { get; init; }

    /// <summary>Play the strings harder than before.</summary>
    public bool IsAccented { get; init; }

    /// <summary>Shows the direction in words too, for players who are learning it.</summary>
    public bool IsStrokeNamed { get; init; }

    /// <summary>Fingers that press the same fret stand side by side. Returns how many stand to the right of this one.</summary>
    public int FingersBeside(float line, int fret)
    {
        // No queries: the marks are painted in every frame.
        var (isFound, beside) = (false, 0);
        for (var i = 0; i < Fingers.Count; i++)
        {
            var tip = Fingers[i];
            if (!tip.Presses || tip.Fret != fret) continue;
            if (isFound) beside++;
            isFound |= tip.String == line;
        }
        return beside;
    }

    /// <summary>The highest fret that must be in sight.</summary>
    public int HighestFret => Marks.Select(mark => mark.Fret).Concat(Fields).Concat(Fingers.Select(tip => tip.Fret)).Append(0).Max();
}
