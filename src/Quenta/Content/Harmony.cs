namespace Quenta.Content;

/// <summary>What stands above an event: chord symbol, pedal, mute and accent.</summary>
public sealed class Harmony
{
    public bool PedalDown;
    public bool PedalUp;
    public string Name = "";

    /// <summary>A symbol such as "Am7". "[P]" stands for the name of the lowest note, "_" and "." enclose a raised part.</summary>
    public string Chord = "";

    public string ChordArea = "";
    public MuteType Mute;

    /// <summary>1 when accented.</summary>
    public int Accent;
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
