using System.Globalization;

namespace Quenta.Compiler;

/// <summary>
/// Reads a tune in ABC notation: the header, one voice with chord symbols, repeats with endings, ties, triplets and dotted pairs.
/// What it can't read it refuses, and so does a bar that is too long or too short.
/// </summary>
public sealed class AbcReader
{
    private readonly string _file;
    private readonly Dictionary<char, string> _fields = [];
    private readonly List<Bar> _bars = [];
    private readonly Dictionary<char, int> _signature = [];
    private Meter _meter;
    private int _unit;
    private int _line;
    private string _text = "";
    private int _at;

    private sealed record Sound(int Offset, int Length, int Pitch, bool IsTied);

    private sealed class Bar(int line)
    {
        public int Line { get; } = line;
        public List<Sound> Sounds { get; } = [];
        public List<(int Offset, Chord Chord)> Chords { get; } = [];
        public List<int> PhraseEnds { get; } = [];
        public int Length { get; set; }
        public int Ending { get; set; }
        public bool OpensRepeat { get; set; }
        public bool ClosesRepeat { get; set; }
        public bool IsDone { get; set; }
    }

    private AbcReader(string file) => _file = file;

    public static Tune Read(string path) => Read(Path.GetFileNameWithoutExtension(path), File.ReadLines(path));

    public static Tune Read(string name, IEnumerable<string> lines) => new AbcReader(name).Tune(lines);

    private Tune Tune(IEnumerable<string> lines)
    {
        Scale? key = null;
        try
        {
            foreach (var line in lines)
            {
                _line++;
                var text = line.Split('%')[0].Trim();
                if (text.Length > 1 && text[1] == ':' && char.IsAsciiLetter(text[0]))
                {
                    _fields.TryAdd(text[0], text[2..].Trim());
                    if (text[0] == 'K') key ??= Start();
                }
                else if (text != "") Phrase(key is null ? throw Wrong("The music begins before the line K:") : text);
            }
            return Assemble(key ?? throw Wrong("The line K: is missing"));
        }
        catch (FormatException fault)
        {
            throw new FormatException($"{_file}.abc({_line}): {fault.Message}", fault);
        }
    }

    private string Field(char name) => _fields.TryGetValue(name, out var text) ? text : throw Wrong($"The line {name}: is missing");

    private static FormatException Wrong(string what) => new(what + ".");

    // The key ends the header.
    private Scale Start()
    {
        _meter = Meter.Parse(Field('M'));
        (_text, _at) = (Field('L'), 0);
        _unit = Length(4 * Score.Quarter);

        var tonic = Tone.Read(Field('K'), out var length);
        var kind = Field('K')[length..].Trim() switch { "" => "major", "m" => "minor", "dor" => "dorian", "mix" => "mixolydian", var mode => throw Wrong($"Unknown mode {mode}") };
        var fifths = tonic * 7 % 12 + kind switch { "minor" => -3, "dorian" => -2, "mixolydian" => -1, _ => 0 };
        if (fifths > 6) fifths -= 12;
        foreach (var letter in "ABCDEFG") _signature[letter] = (fifths > 0 ? "FCGDAEB"[..fifths] : "BEADGCF"[..-fifths]).Contains(letter) ? Math.Sign(fifths) : 0;
        return new(tonic, kind);
    }

    // Quarter notes a minute, from beats such as "3/8=96".
    private int Tempo()
    {
        var parts = Field('Q').Split('=');
        (_text, _at) = (parts[0], 0);
        var beat = parts.Length > 1 ? Length(4 * Score.Quarter) : Score.Quarter;
        return int.Parse(parts[^1], CultureInfo.InvariantCulture) * beat / Score.Quarter;
    }

    private void Phrase(string text)
    {
        (_text, _at) = (text, 0);
        var accidentals = new Dictionary<(char, int), int>();
        var inTriplet = 0;
        var dotted = 1.0;
        while (_at < text.Length)
        {
            if (text[_at] == ' ') _at++;
            else if (text[_at] == '"')
            {
                var end = text.IndexOf('"', _at + 1);
                if (end < 0) throw Wrong("A chord symbol doesn't end");
                Current().Chords.Add((Current().Length, Chord.Parse(text[(_at + 1)..end])));
                _at = end + 1;
            }
            else if (Take("(3")) inTriplet = 3;
            else if (text[_at] is '|' or ':' or '[' or ']')
            {
                BarLine();
                accidentals.Clear();
            }
            else
            {
                var bar = Current();
                var pitch = Pitch(accidentals);
                var length = Length(_unit) * dotted * (inTriplet-- > 0 ? 2 / 3.0 : 1);
                dotted = Take(">") ? 0.5 : Take("<") ? 1.5 : 1;
                if (dotted != 1) length *= 2 - dotted;
                if (pitch is { } sounding) bar.Sounds.Add(new(bar.Length, (int)Math.Round(length), sounding, Take("-")));
                bar.Length += (int)Math.Round(length);
            }
        }
        _bars[^1].PhraseEnds.Add(_bars[^1].Length);
    }

    private bool Take(string sign)
    {
        if (string.CompareOrdinal(_text, _at, sign, 0, sign.Length) != 0) return false;
        _at += sign.Length;
        return true;
    }

    private Bar Current()
    {
        if (_bars.Count == 0 || _bars[^1].IsDone) _bars.Add(new(_line));
        return _bars[^1];
    }

    private void BarLine()
    {
        if (Take(":")) _bars[^1].ClosesRepeat = true;
        if (_bars.Count > 0) _bars[^1].IsDone = true;
        while (_at < _text.Length && _text[_at] is '|' or '[' or ']') _at++;
        if (Take(":")) Current().OpensRepeat = true;
        if (_at < _text.Length && _text[_at] is '1' or '2') Current().Ending = _text[_at++] - '0';
    }

    private int? Pitch(Dictionary<(char, int), int> accidentals)
    {
        int? accidental = null;
        for (; _text[_at] is '^' or '_' or '='; _at++) accidental = (accidental ?? 0) + (_text[_at] switch { '^' => 1, '_' => -1, _ => 0 });
        var letter = _text[_at++];
        if (letter == 'z') return null;
        var name = char.ToUpperInvariant(letter);
        if (!_signature.TryGetValue(name, out var own)) throw Wrong($"\"{letter}\" is no note");
        var octave = letter == name ? 0 : 1;
        for (; _at < _text.Length && _text[_at] is '\'' or ','; _at++) octave += _text[_at] == ',' ? -1 : 1;
        if (accidental is { } given) accidentals[(name, octave)] = given;
        return 60 + 12 * octave + Tone.Read($"{name}", out _) + accidentals.GetValueOrDefault((name, octave), own);
    }

    // A length such as 2, 3/2, /2 or /.
    private int Length(int unit)
    {
        var from = _at;
        while (_at < _text.Length && (char.IsAsciiDigit(_text[_at]) || _text[_at] == '/')) _at++;
        var parts = _text[from.._at].Split('/');
        return unit * Number(parts[0], 1) / (parts.Length == 1 ? 1 : Number(parts[1], 2));

        static int Number(string digits, int otherwise) => digits == "" ? otherwise : int.Parse(digits, CultureInfo.InvariantCulture);
    }

    private Tune Assemble(Scale key)
    {
        var steps = new List<Step>();
        var chords = new List<(int, Chord)>();
        var phrases = new List<int>();
        var ties = new HashSet<int>();
        var played = Unfold();
        // An upbeat stands at the end of a bar of its own.
        var at = _meter.Bar - played[0].Length;
        if (at == _meter.Bar || at < 0) throw Wrong("The first bar is empty or too long");
        foreach (var bar in played)
        {
            _line = bar.Line;
            var missing = _meter.Bar - at % _meter.Bar - bar.Length;
            // Only around a repeat, and at the end, does a bar break off.
            if (missing < 0 || missing > 0 && !bar.ClosesRepeat && bar != played[^1])
                throw Wrong($"A bar lasts {bar.Length / (double)_meter.Beat:0.##} beats instead of {_meter.Beats}");
            chords.AddRange(bar.Chords.Select(chord => (at + chord.Offset, chord.Chord)));
            phrases.AddRange(bar.PhraseEnds.Select(end => at + end));
            foreach (var sound in bar.Sounds)
            {
                if (ties.Remove(sound.Pitch)) steps[^1] = steps[^1] with { Length = steps[^1].Length + sound.Length };
                else steps.Add(new(at + sound.Offset, sound.Length, sound.Pitch));
                if (sound.IsTied) ties.Add(sound.Pitch);
            }
            at += bar.Length;
        }
        if (ties.Count > 0) throw Wrong("A tie leads nowhere");
        phrases[^1] = (at + _meter.Bar - 1) / _meter.Bar * _meter.Bar;
        return new(_file, Field('T'), Field('C'), _meter, Tempo(), key)
        {
            Steps = steps, Chords = chords, PhraseEnds = phrases,
        };
    }

    // Writes repeats out.
    private List<Bar> Unfold()
    {
        var played = new List<Bar>();
        var start = 0;
        var pass = 1;
        for (var i = 0; i < _bars.Count; i++)
        {
            var bar = _bars[i];
            if (bar.OpensRepeat) start = i;
            if (bar.Ending == 1 && pass == 2)
            {
                while (!_bars[i].ClosesRepeat) i++;
                continue;
            }
            played.Add(bar);
            if (bar.ClosesRepeat && pass == 1) (pass, i) = (2, start - 1);
            else if (bar.ClosesRepeat) (pass, start) = (1, i + 1);
            else if (bar.Ending == 2) pass = 1;
        }
        return played;
    }
}
