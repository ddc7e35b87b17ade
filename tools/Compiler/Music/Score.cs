using System.Globalization;

namespace Quenta.Compiler;

/// <summary>A note as it is played. Strings are numbered from 1 (high E) to 6 (low E); 0 for piano and drums.</summary>
public sealed record Note(int Pitch, int Length)
{
    public int String { get; init; }

    public int Fret { get; init; }

    /// <summary>The fretting finger, or the finger on the keys; 0 for none.</summary>
    public int Finger { get; init; }

    /// <summary>The finger that plucks the string: p, i, m or a.</summary>
    public char Pluck { get; init; }

    /// <summary>For the piano: 1 right, 2 left.</summary>
    public int Hand { get; init; }

    /// <summary>1 to 127; 0 lets the program choose.</summary>
    public int Velocity { get; init; }
}

public enum Stroke { None, Down, Up }

public enum Mute { None, Palm, Dead }

/// <summary>Everything that starts at the same time. An onset without notes only shows its chord.</summary>
public sealed record Onset(int At, IReadOnlyList<Note> Notes)
{
    public string Chord { get; init; } = "";

    public Stroke Stroke { get; init; }

    public Mute Mute { get; init; }

    public bool Accent { get; init; }

    public bool PedalDown { get; init; }

    public bool PedalUp { get; init; }
}

public readonly record struct Meter(int Beats, int BeatType)
{
    public static readonly Meter Common = new(4, 4);

    public int Beat => Score.Quarter * 4 / BeatType;

    public int Bar => Beat * Beats;

    public static Meter Parse(string text) => new(int.Parse(text.Split('/')[0], CultureInfo.InvariantCulture), int.Parse(text.Split('/')[1], CultureInfo.InvariantCulture));
}

/// <summary>A piece for one player. Times are in ticks from the start, 480 per quarter note.</summary>
public sealed record Score(Meter Meter, int Tempo, IReadOnlyList<Onset> Onsets, int Length)
{
    public const int Quarter = 480;

    public string Section { get; init; } = "";

    /// <summary>The ends of the phrases, in order; the last one is <see cref="Length"/>.</summary>
    public IReadOnlyList<int> PhraseEnds { get; init; } = [Length];

    public int Bars => (Length + Meter.Bar - 1) / Meter.Bar;

    public double Seconds => Bars * Meter.Bar * 60.0 / Quarter / Tempo;

    /// <summary>The music between two ticks. Bar lines stay in place, so a part cut off at the start becomes a rest.</summary>
    public Score Cut(int from, int to)
    {
        var start = from / Meter.Bar * Meter.Bar;
        return this with
        {
            Onsets = [.. Onsets.Where(onset => onset.At >= from && onset.At < to).Select(onset => onset with { At = onset.At - start })],
            Length = to - start,
            PhraseEnds = [.. PhraseEnds.Where(end => end > from && end < to).Select(end => end - start), to - start],
        };
    }
}
