namespace Quenta.Content;

/// <summary>What stands above an event: chord symbol, pedal, mute and accent.</summary>
public sealed class Harmony
{
    private string? _name;
    private string _nameRoot = "";

    public bool PedalDown;
    public bool PedalUp;
    public string Name = "";

    /// <summary>A symbol such as "Am7". "[P]" stands for the name of the lowest note, "_" and "." enclose a raised part.</summary>
    public string Chord = "";

    public string ChordArea = "";
    public MuteType Mute;

    /// <summary>1 when accented.</summary>
    public int Accent;

    /// <summary>The chord symbol as rich text with its ending raised, for the given name of the root.</summary>
    public string FormattedChordName(string rootPitch)
    {
        if (_name != null && _nameRoot == rootPitch) return _name;
        _nameRoot = rootPitch;
        var name = (Chord.Contains('_') ? Chord : MarkEnding(Chord)).Replace(".", "</sup>").Replace("_", "<sup>");
        if (name.Contains("<sup>") && !name.Contains("</sup>")) name += "</sup>";
        return _name = PitchNamesList.Shown(name.Replace("[P]", rootPitch));
    }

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

    /// <summary>Damped with the palm, cut short.</summary>
    Palm,

    /// <summary>A dead stroke without a pitch.</summary>
    Lift,

    Play,
}
