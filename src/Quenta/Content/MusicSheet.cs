using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>The score of an item. Copies of the item share it.</summary>
public sealed partial class MusicSheet
{
    private List<Rehearsal>? _rehearsals;
    private SheetText _text;

    public string Id = "";

    /// <summary>Contains one or more of "guitar", "real-piano" and "virtual-piano".</summary>
    public string Instrument = "";

    public Duration Duration = new();

    /// <summary>"finger", "plectrum" or empty.</summary>
    public string Playstyle = "";

    /// <summary>The sections as text. The text is dropped once they have been parsed, and created again on request.</summary>
    public SheetText rehrs
    {
        get => _text.IsEmpty && _rehearsals != null ? new SheetText(_rehearsals) : _text;
        set => (_text, _rehearsals) = (value, null);
    }

    public string DisplayName = "";
    public List<LocaleText> LocaleDisplayNames = [];

    /// <summary>The sections of the score, parsed on the first request.</summary>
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

    /// <summary>A copy that shares the sections but has no names.</summary>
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

/// <summary>The sections of a score, in the format of <see cref="MusicSheet.rehrs"/>.</summary>
public sealed class RR
{
    public List<Rehearsal> Rehearsals = [];
}
