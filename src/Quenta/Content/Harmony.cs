namespace Quenta.Content;

/// <summary>The marks above an event: chord symbol, pedal, mute and accent.</summary>
public sealed class Harmony
{
    private string? _name;
    private string _nameRoot = "";

    public bool PedalDown;
    public bool PedalUp;
    public string Name = "";

    /// <summary>A symbol such as "Am7". "[P]" stands for the name of the lowest note; "_" and "." enclose superscript.</summary>
    public string Chord = "";

    public string ChordArea = "";
    public MuteType Mute;

    /// <summary>1 if accented.</summary>
    public int Accent;

    /// <summary>The chord symbol as rich text, with its ending in superscript and this name for the root.</summary>
    public string FormattedChordName(string rootPitch)
    {
        if (_name is null || _nameRoot != rootPitch)
        {
            _nameRoot = rootPitch;
            _name = (IsPair(Chord) || Chord.Contains('_') ? Chord : MarkEnding(Chord)).Replace(".", "</sup>").Replace("_", "<sup>");
            if (_name.Contains("<sup>") && !_name.Contains("</sup>")) _name += "</sup>";
            _name = _name.Replace("[P]", rootPitch);
        }
        return PitchNamesList.Shown(_name);
    }

    /// <summary>The number of a two-note chord, "E5" or "C3", isn't superscript, just as in titles and sentences.</summary>
    private static bool IsPair(string chord) => chord is [.. var root, '3' or '5'] && root is "[P]" or [>= 'A' and <= 'G'] or [>= 'A' and <= 'G', '#' or 'b'];

    private static string MarkEnding(string chord)
    {
        foreach (var ending in (string[])["sus4", "aug7", "sus2", "maj7"])
            if (chord.Contains(ending)) return chord.Replace(ending, $"_{ending}.");
        if (chord.Contains("Maj7")) return chord.Replace("Maj7", "_Maj.");

        var augmentedIsMarked = false;
        for (var digit = '1'; digit <= '9'; digit++)
        {
            if (chord.Contains($"(add{digit})")) Mark($"(add{digit})");
            else if (chord.Contains($"add{digit}")) Mark($"add{digit}");
            else if (chord.Contains($"aug{digit}"))
            {
                Mark($"aug{digit}");
                augmentedIsMarked = true;
            }
            else if (chord.Contains(digit))
            {
                Mark(digit.ToString());
                break;
            }
            if (augmentedIsMarked || !chord.Contains("aug")) continue;
            Mark("aug");
            augmentedIsMarked = true;
        }
        return chord;

        void Mark(string ending) => chord = chord.Replace(ending, $"_{ending}.");
    }
}

public enum MuteType
{
    None,

    /// <summary>Muted with the palm, and short.</summary>
    Palm,

    /// <summary>A muted stroke without a pitch.</summary>
    Lift,

    Play,
}
