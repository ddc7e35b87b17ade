using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>The score of one item. Copies of the item share it.</summary>
public sealed partial class MusicSheet
{
    private List<Rehearsal>? _rehearsals;
    private SheetText _text;

    public string Id = "";

    /// <summary>Holds one or more of "guitar", "real-piano" and "virtual-piano".</summary>
    public string Instrument = "";

    public Duration Duration = new();

    /// <summary>"finger", "plectrum" or empty.</summary>
    public string Playstyle = "";

    /// <summary>The sections as text. The text is dropped once they have been read, and made anew when someone asks for it.</summary>
    public SheetText rehrs
    {
        get => _text.IsEmpty && _rehearsals != null ? new SheetText(_rehearsals) : _text;
        set => (_text, _rehearsals) = (value, null);
    }

    public string DisplayName = "";
    public List<LocaleText> LocaleDisplayNames = [];

    /// <summary>The sections of the score, read on the first request.</summary>
    [JsonIgnore]
    public List<Rehearsal> Rehearsals
    {
        get
        {
            if (_rehearsals != null) return _rehearsals;
            if (_text.IsEmpty) return [];
            _rehearsals = _text.Read();
            _text = default;
            return _rehearsals;
        }
    }

    public void SetRehearsals(List<Rehearsal> list)
    {
        _rehearsals = list;
        _text = default;
    }

    /// <summary>A copy that shares the sections and has no names.</summary>
    public MusicSheet Clone() => new()
    {
        Id = Id,
        Instrument = Instrument,
        Duration = Duration.Clone(),
        Playstyle = Playstyle,
        _text = _text,
        _rehearsals = _rehearsals,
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
