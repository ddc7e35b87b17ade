using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>What a mark says about its place on the neck.</summary>
public enum MarkLook
{
    /// <summary>Belongs to the pattern.</summary>
    Part,

    /// <summary>A finger holds the string there.</summary>
    Press,

    /// <summary>To be played now.</summary>
    Next,

    /// <summary>Was just heard.</summary>
    Heard,
}

/// <summary>A place on the neck. String 0 is the highest, fret 0 the open string.</summary>
public readonly record struct NeckMark(int String, int Fret, string Text, MarkLook Look);

/// <summary>The tip of a finger of the left hand. Between two strings it rests.</summary>
public readonly record struct FingerTip(int Fret, float String, bool Presses);

/// <summary>All that a lesson shows on its neck at one moment.</summary>
public sealed record NeckPicture
{
    public IReadOnlyList<NeckMark> Marks { get; init; } = [];

    /// <summary>Frets in their colour.</summary>
    public IReadOnlyList<int> Fields { get; init; } = [];

    /// <summary>Strings to play.</summary>
    public IReadOnlyList<int> Lit { get; init; } = [];

    /// <summary>Strings to leave out.</summary>
    public IReadOnlyList<int> Mute { get; init; } = [];

    /// <summary>The four fingers of the left hand, or none at all.</summary>
    public IReadOnlyList<FingerTip> Fingers { get; init; } = [];

    /// <summary>Fingers of the right hand at their strings.</summary>
    public IReadOnlyList<(RightHand Finger, int String)> Plucking { get; init; } = [];

    /// <summary>The plectrum's way over the strings, down from the lowest to the highest.</summary>
    public StrokeDirection Stroke { get; init; }

    /// <summary>The strings are struck harder than before.</summary>
    public bool IsAccented { get; init; }

    /// <summary>Words say where the plectrum goes, for who learns it.</summary>
    public bool IsStrokeNamed { get; init; }

    /// <summary>The highest fret that must be seen.</summary>
    public int HighestFret => Marks.Select(mark => mark.Fret).Concat(Fields).Concat(Fingers.Select(tip => tip.Fret)).Append(0).Max();
}
