using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>The score of one item. Copies of the item share it.</summary>
public sealed partial class MusicSheet
{
    private List<Rehearsal>? rehearsals;

    public string Id = "";

    /// <summary>Holds one or more of "guitar", "real-piano" and "virtual-piano".</summary>
    public string Instrument = "";

    public Duration Duration = new();

    /// <summary>"finger", "plectrum" or empty.</summary>
    public string Playstyle = "";

    /// <summary>The sections as text, until <see cref="Rehearsals"/> is asked for.</summary>
    public SheetText rehrs;

    public string DisplayName = "";
    public List<LocaleText> LocaleDisplayNames = [];

    /// <summary>The sections of the score, read from <see cref="rehrs"/> on the first request.</summary>
    [JsonIgnore]
    public List<Rehearsal> Rehearsals
    {
        get
        {
            if (rehearsals != null) return rehearsals;
            if (rehrs.IsEmpty) return [];
            rehearsals = rehrs.Read();
            rehrs = default;
            return rehearsals;
        }
    }

    public void SetRehearsals(List<Rehearsal> list) => rehearsals = list;

    /// <summary>A copy that shares the sections and has no names.</summary>
    public MusicSheet Clone() => new()
    {
        Id = Id,
        Instrument = Instrument,
        Duration = Duration.Clone(),
        Playstyle = Playstyle,
        rehrs = rehrs,
        rehearsals = rehearsals,
    };
}

public sealed class Duration
{
    public int Seconds;

    public Duration Clone() => new() { Seconds = Seconds };
}

/// <summary>The sections of a score, as <see cref="MusicSheet.rehrs"/> holds them.</summary>
public sealed class RR
{
    public List<Rehearsal> Rehearsals = [];
}
