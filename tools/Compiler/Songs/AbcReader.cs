/*
 * Reads the tune in two stages. Tune takes the lines in order: header fields are collected until
 * K: sets up the meter, unit and key signature, and Phrase then reads the lines of music into a
 * shared list of bars as written. Assemble afterwards unfolds the repeats and turns offsets within
 * bars into ticks of the whole tune. The small readers, such as Take, Length and Pitch, share
 * _text and _at and advance past what they read, so both must be set before they are called. A
 * reader serves one tune, since its state isn't reset.
 */
using System.Globalization;

namespace Quenta.Compiler;

/// <summary>
/// Reads a tune in ABC notation: the header, then one voice with chord symbols or several voices, with repeats, endings and a da capo,
/// ties, triplets, dotted pairs and notes played together. It rejects anything else, and bars that are too long or too short.
/// </summary>
public sealed class AbcReader
{
    private readonly string _file;
    private readonly Dictionary<char, string> _fields = [];
    private readonly List<Bar> _bars = [];
    private readonly Dictionary<char, int> _signature = [];
    /// <summary>
    /// Kept per voice, since the lines of the voices alternate and a bar may go on in a voice's
    /// next line. The inner key is the letter and octave of a note.
    /// </summary>
    private readonly Dictionary<string, Dictionary<(char, int), int>> _accidentals = [];
    private Meter _meter;
    private int _unit;
    private int _line;
    private string _text = "";
    private int _at;
    private string _voice = "";
    private string _firstVoice = "";
    /// <summary>
    /// Stands before the first bar and counts as done, so that the first call of Current moves to
    /// bar 0.
    /// </summary>
    private Cursor _now = new(-1, 0, true);
    private Cursor _phraseStart;
    private Cursor? _fine;

    private sealed record Sound(string Voice, int Offset, int Length, int Pitch, bool IsTied);

    /// <summary>The reader's position: a bar, the ticks within it, and whether its end has been read.</summary>
    private readonly record struct Cursor(int Bar, int Offset, bool IsDone);

    /// <summary>
    /// A bar as written, which may be played several times. Ending is 1 or 2 only on the bar where
    /// that ending begins.
    /// </summary>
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
                    // The first value of a field stays, and only the first K: calls Start. M: and
                    // L: must come before it; T:, C: and Q: are looked up at the end.
                    _fields.TryAdd(text[0], text[2..].Trim());
                    if (text[0] == 'K') key ??= Start();
                }
                else if (text != "") Phrase(key is null ? throw Wrong("The music begins before the line K:") : text);
            }
            return Assemble(key ?? throw Wrong("The line K: is missing"));
        }
        catch (FormatException fault)
        {
            // _line is the line being read, or later the line of the bar being placed, so errors
            // of both stages point into the file.
            throw new FormatException($"{_file}.abc({_line}): {fault.Message}", fault);
        }
    }

    private string Field(char name) => _fields.TryGetValue(name, out var text) ? text : throw Wrong($"The line {name}: is missing");

    private static FormatException Wrong(string what) => new(what + ".");

    // The key is the last line of the header.
    private Scale Start()
    {
        _meter = Meter.Parse(Field('M'));
        (_text, _at) = (Field('L'), 0);
        _unit = Length(4 * Score.Quarter);

        var tonic = Tone.Read(Field('K'), out var length);
        var kind = Field('K')[length..].Trim() switch { "" => "major", "m" => "minor", "dor" => "dorian", "mix" => "mixolydian", var mode => throw Wrong($"Unknown mode {mode}") };
        // A fifth is seven half steps, so this counts fifths from C: D gives 2 * 7 % 12 = 2
        // sharps, and F gives 35 % 12 = 11, which becomes -1, one flat. The mode shifts the count,
        // as in A minor with 3 - 3 = 0.
        var fifths = tonic * 7 % 12 + kind switch { "minor" => -3, "dorian" => -2, "mixolydian" => -1, _ => 0 };
        if (fifths > 6) fifths -= 12;
        // Sharps and flats join in a fixed order, so the count cuts the list: 2 gives F and C the
        // value 1, and -1 gives B the value -1.
        foreach (var letter in "ABCDEFG") _signature[letter] = (fifths > 0 ? "FCGDAEB"[..fifths] : "BEADGCF"[..-fifths]).Contains(letter) ? Math.Sign(fifths) : 0;
        return new(tonic, kind);
    }

    // Quarter notes per minute, from a tempo such as "3/8=96".
    private int Tempo()
    {
        var parts = Field('Q').Split('=');
        (_text, _at) = (parts[0], 0);
        // For 3/8=96 a beat is one and a half quarters, so the tempo is 144. A plain number counts
        // quarters already.
        var beat = parts.Length > 1 ? Length(4 * Score.Quarter) : Score.Quarter;
        return int.Parse(parts[^1], CultureInfo.InvariantCulture) * beat / Score.Quarter;
    }

    // The voices of a phrase are written below each other, and share its bars.
    private void Phrase(string text)
    {
        (_text, _at) = (text, 0);
        _voice = "";
        if (Take("[V:"))
        {
            _voice = text[_at..text.IndexOf(']')];
            _at += _voice.Length + 1;
        }
        // The first line of music decides which voice leads: it alone adds bars and sets their
        // lengths, and the others have to fit.
        if (_bars.Count == 0) _firstVoice = _voice;
        // For a further voice, this is where the voice above stopped. Reading goes back to the
        // start of the phrase and must arrive at the same place, including whether the bar line
        // was read.
        var end = _now;
        if (IsFirstVoice) _phraseStart = _now;
        else _now = _phraseStart;

        if (!_accidentals.TryGetValue(_voice, out var accidentals)) _accidentals[_voice] = accidentals = [];
        var inTriplet = 0;
        var dotted = 1.0;
        while (_at < text.Length)
        {
            if (text[_at] == ' ') _at++;
            else if (text[_at] == '"')
            {
                var close = text.IndexOf('"', _at + 1);
                if (close < 0) throw Wrong("A chord symbol doesn't end");
                // Current runs before the offset is read, so a symbol straight after a bar line
                // belongs to the new bar, at offset 0.
                Current().Chords.Add((_now.Offset, Chord.Parse(text[(_at + 1)..close])));
                _at = close + 1;
            }
            else if (Take("(3")) inTriplet = 3;
            else if (Take("!fine!")) _fine = text[_at..].Trim(' ', '|', ':', ']') == "" ? _now : throw Wrong("!fine! doesn't stand at the end of a line");
            else if (text[_at] is '|' or ':' or ']' || text[_at] == '[' && _at + 1 < text.Length && text[_at + 1] is '1' or '2' or '|')
            {
                BarLine();
                accidentals.Clear();
            }
            else if (Take("Z"))
                for (var bars = Length(1); bars > 0; bars--)
                {
                    Current();
                    Pass(_meter.Bar);
                    // Z3 ends two bars here and leaves the third open for the bar line that
                    // follows.
                    if (bars > 1) EndBar();
                }
            else
            {
                var bar = Current();
                var pitches = Pitches(accidentals);
                var length = Length(_unit) * dotted * (inTriplet-- > 0 ? 2 / 3.0 : 1);
                // A pair keeps its total: in A>B, this note gets 2 - 0.5 = 1.5 times its length
                // and the next one 0.5.
                dotted = Take(">") ? 0.5 : Take("<") ? 1.5 : 1;
                if (dotted != 1) length *= 2 - dotted;
                var isTied = Take("-");
                bar.Sounds.AddRange(pitches.Select(pitch => new Sound(_voice, _now.Offset, (int)Math.Round(length), pitch, isTied)));
                Pass((int)Math.Round(length));
            }
        }
        if (IsFirstVoice) _bars[^1].PhraseEnds.Add(_now.Offset);
        else if (_now != end) throw Wrong($"Voice {_voice} doesn't last as long as voice {_firstVoice}");
    }

    private bool IsFirstVoice => _voice == _firstVoice;

    private bool Take(string sign)
    {
        if (string.CompareOrdinal(_text, _at, sign, 0, sign.Length) != 0) return false;
        _at += sign.Length;
        return true;
    }

    private Bar Current()
    {
        // A bar is opened only when something needs it, so the closing bar line of a tune adds no
        // empty one.
        if (_now.IsDone) _now = new(_now.Bar + 1, 0, false);
        if (_now.Bar == _bars.Count) _bars.Add(IsFirstVoice ? new(_line) : throw Wrong($"Voice {_voice} is longer than voice {_firstVoice}"));
        return _bars[_now.Bar];
    }

    private void Pass(int length)
    {
        _now = _now with { Offset = _now.Offset + length };
        if (IsFirstVoice) _bars[_now.Bar].Length = _now.Offset;
    }

    private void EndBar()
    {
        if (_now.Offset != _bars[_now.Bar].Length) throw Wrong($"A bar of voice {_voice} isn't as long as in voice {_firstVoice}");
        _now = _now with { IsDone = true };
    }

    private void BarLine()
    {
        // Has to come before the cursor moves on, because this colon belongs to the bar that ends.
        // For :|2 that bar is closed first, then Current opens the next one to mark its ending.
        if (Take(":")) _bars[_now.Bar].ClosesRepeat = true;
        if (_now.Bar >= 0 && !_now.IsDone) EndBar();
        while (_at < _text.Length && _text[_at] is '|' or '[' or ']') _at++;
        if (Take(":")) Current().OpensRepeat = true;
        if (_at < _text.Length && _text[_at] is '1' or '2') Current().Ending = _text[_at++] - '0';
    }

    // One note, several in brackets, or none for a rest.
    private List<int> Pitches(Dictionary<(char, int), int> accidentals)
    {
        if (!Take("[")) return Pitch(accidentals) is { } single ? [single] : [];
        var pitches = new List<int>();
        while (!Take("]")) pitches.Add((_at < _text.Length ? Pitch(accidentals) : null) ?? throw Wrong("Notes struck together don't end"));
        return pitches;
    }

    private int? Pitch(Dictionary<(char, int), int> accidentals)
    {
        // Null means that no sign is written, so an earlier one in the bar or the key applies; 0
        // is a natural, which overrides both.
        int? accidental = null;
        for (; _text[_at] is '^' or '_' or '='; _at++) accidental = (accidental ?? 0) + (_text[_at] switch { '^' => 1, '_' => -1, _ => 0 });
        var letter = _text[_at++];
        if (letter == 'z') return null;
        var name = char.ToUpperInvariant(letter);
        if (!_signature.TryGetValue(name, out var own)) throw Wrong($"\"{letter}\" is no note");
        var octave = letter == name ? 0 : 1;
        for (; _at < _text.Length && _text[_at] is '\'' or ','; _at++) octave += _text[_at] == ',' ? -1 : 1;
        if (accidental is { } given) accidentals[(name, octave)] = given;
        // C is 60, c is 72, and B with a comma is 60 - 12 + 11 = 59. In G major, F is 60 + 5 + 1 =
        // 66.
        return 60 + 12 * octave + Tone.Read($"{name}", out _) + accidentals.GetValueOrDefault((name, octave), own);
    }

    // A length such as 2, 3/2, /2 or /.
    private int Length(int unit)
    {
        var from = _at;
        while (_at < _text.Length && (char.IsAsciiDigit(_text[_at]) || _text[_at] == '/')) _at++;
        var parts = _text[from.._at].Split('/');
        // Multiplies first, so that 3/2 isn't cut to 1. A lone / has two empty parts, read as 1
        // and 2, and gives half the unit.
        return unit * Number(parts[0], 1) / (parts.Length == 1 ? 1 : Number(parts[1], 2));

        static int Number(string digits, int otherwise) => digits == "" ? otherwise : int.Parse(digits, CultureInfo.InvariantCulture);
    }

    private Tune Assemble(Scale key)
    {
        var steps = new List<Step>();
        var chords = new List<(int, Chord)>();
        var phrases = new List<int>();
        // Open ties with the index of their step, because the step itself is replaced when it
        // grows.
        var ties = new Dictionary<(string Voice, int Pitch), int>();
        int? daCapo = null;
        var played = Unfold();
        // A pickup is placed at the end of a separate bar.
        var at = _meter.Bar - played[0].Length;
        // In a bar of four quarters, a pickup of one quarter starts at 3 and a full bar at 0.
        if (at == _meter.Bar || at < 0) throw Wrong("The first bar is empty or too long");
        for (var i = 0; i < played.Count; i++)
        {
            var bar = played[i];
            _line = bar.Line;
            if (bar.OpensRepeat && i > 0 && bar.Length < _meter.Bar) at = Upbeat(at, bar.Length, steps.LastOrDefault()?.At ?? 0);
            // The last time is the da capo.
            if (_fine is not null && bar == _bars[0]) daCapo = at;
            // What is left of the bar after this part: for a pickup of one quarter at 3, 4 - 3 - 1
            // = 0. It is negative if the part runs over the bar line.
            var missing = _meter.Bar - at % _meter.Bar - bar.Length;
            // Only bars next to a repeat, and the last one, may be incomplete.
            if (missing < 0 || missing > 0 && !bar.ClosesRepeat && i + 1 < played.Count && !played[i + 1].OpensRepeat)
                throw Wrong($"A bar lasts {bar.Length / (double)_meter.Beat:0.##} beats instead of {_meter.Beats}");
            // The bar of the fine may also hold the next phrase's pickup.
            var end = i + 1 == played.Count && _fine is { } fine ? fine.Offset : bar.Length;
            chords.AddRange(bar.Chords.Where(chord => chord.Offset < end).Select(chord => (at + chord.Offset, chord.Chord)));
            phrases.AddRange(bar.PhraseEnds.Select(phraseEnd => at + phraseEnd));
            foreach (var sound in bar.Sounds.Where(sound => sound.Offset < end))
            {
                if (ties.Remove((sound.Voice, sound.Pitch), out var tied)) steps[tied] = steps[tied] with { Length = steps[tied].Length + sound.Length };
                else
                {
                    tied = steps.Count;
                    steps.Add(new(at + sound.Offset, sound.Length, sound.Pitch) { Voice = sound.Voice });
                }
                if (sound.IsTied) ties[(sound.Voice, sound.Pitch)] = tied;
            }
            at += end;
        }
        if (ties.Count > 0) throw Wrong("A tie leads nowhere");
        // The last phrase lasts to the end of its bar: 7 quarters in bars of 4 are rounded up to
        // 8.
        phrases[^1] = (at + _meter.Bar - 1) / _meter.Bar * _meter.Bar;
        return new(_file, Field('T'), Field('C'), _meter, Tempo(), key)
        {
            Steps = _firstVoice == "" ? steps : Joined(steps), Chords = chords, PhraseEnds = phrases, DaCapo = daCapo, IsSolo = _firstVoice != "", Style = _fields.GetValueOrDefault('R', ""),
        };
    }

    // A pickup ends at a bar line. If the last bar was complete, the pickup replaces its final rest or the end of its last note.
    private int Upbeat(int at, int length, int lastStrike)
    {
        // In bars of four quarters, after 16 quarters a pickup of 1 goes to 15, or to 19 if the
        // last note begins at 15.
        var start = (at + _meter.Bar - 1) / _meter.Bar * _meter.Bar - length;
        return start > lastStrike ? start : start + _meter.Bar;
    }

    // In order, from the lowest note to the highest. A note shared by two voices is played once, with the longer duration, but ends
    // when it is played again.
    private static List<Step> Joined(List<Step> steps)
    {
        var joined = new List<Step>();
        foreach (var same in steps.GroupBy(step => step.Pitch))
        {
            var struck = same.GroupBy(step => step.At).OrderBy(sounds => sounds.Key).Select(sounds => sounds.MaxBy(step => step.Length)!).ToArray();
            for (var i = 0; i < struck.Length; i++)
                joined.Add(i + 1 < struck.Length && struck[i + 1].At < struck[i].At + struck[i].Length ? struck[i] with { Length = struck[i + 1].At - struck[i].At } : struck[i]);
        }
        return [.. joined.OrderBy(step => step.At).ThenBy(step => step.Pitch)];
    }

    // Writes out the repeats and the da capo.
    private List<Bar> Unfold()
    {
        var played = new List<Bar>();
        var start = 0;
        var pass = 1;
        // Bars 0 and 1 with a first ending 2 and a second ending 3 are played as 0, 1, 2, 0, 1, 3.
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
            // The loop adds 1, so start - 1 leads back to the first bar of the repeat.
            if (bar.ClosesRepeat && pass == 1) (pass, i) = (2, start - 1);
            else if (bar.ClosesRepeat) (pass, start) = (1, i + 1);
            else if (bar.Ending == 2) pass = 1;
        }
        // The beginning returns without its repeats, and with its pickup.
        if (_fine is not null) _bars[0].OpensRepeat = true;
        // Without a fine the comparison with null is false, and nothing is added. The returning
        // bars are the same objects, which lets Assemble recognise the da capo by the first of
        // them.
        for (var i = 0; i <= _fine?.Bar; i++)
        {
            if (_bars[i].Ending == 1) i = _bars.FindIndex(i, bar => bar.ClosesRepeat) + 1;
            played.Add(_bars[i]);
        }
        return played;
    }
}
