namespace Quenta.Content;

/// <summary>How a trainer trains.</summary>
public enum TrainerWay
{
    /// <summary>Chords or a scale, first on the neck, then on the highway, faster and faster.</summary>
    Tempo,

    /// <summary>Finding notes on the neck, by name or by ear. There is no game.</summary>
    Search,

    /// <summary>A riff on the highway, with a band.</summary>
    Riff,

    /// <summary>Chords or arpeggios on the highway, with a band, each time in another key. Results are stored by level.</summary>
    Progression,
}
