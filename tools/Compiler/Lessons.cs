/*
 * Turns a text file of lessons into pieces to play. The constructor parses the whole file once and
 * keeps the drills by lesson number, so that `Make` only has to look them up. Each indented line
 * goes through `Drill`, which keeps the time, and from there word by word through `Onsets` and
 * `Note`, which know only a length. Chord names get their notes from the chord book, so the book
 * must be set before the first line is read.
 */
using System.Globalization;

namespace Quenta.Compiler;

/// <summary>Reads the lessons that are written note by note. The top of their file explains the format.</summary>
public sealed class Lessons
{
    private readonly Dictionary<int, (Score[] Drills, bool IsFingerstyle)> _lessons = [];
    private readonly ChordBook _book;

    public Lessons(string path, ChordBook book)
    {
        _book = book;
        var number = 0;
        var drills = new List<Score>();
        var header = new Plan("lesson");
        // Lines are numbered before the filter, so that error messages give the true line despite
        // skipped comments and blanks.
        foreach (var (line, text) in File.ReadLines(path).Select((text, line) => (line + 1, text)).Where(line => line.text is not ("" or ['#', ..])))
        {
            try
            {
                if (text[0] != ' ')
                {
                    // Without a space or ", tempo", `IndexOf` gives -1 and the slice throws, which
                    // the catch below reports with the line number.
                    number = int.Parse(text[..text.IndexOf(' ')], CultureInfo.InvariantCulture);
                    // Titles may contain commas, so the options start at ", tempo".
                    header = new(text[text.IndexOf(", tempo", StringComparison.Ordinal)..][2..]);
                    drills = [];
                }
                else drills.Add(text.Trim() == "\"" ? drills[^1] : Drill(text, header));
                // Stored again after each line, so the last line of a lesson leaves the full list
                // and no end mark is needed.
                _lessons[number] = ([.. drills], header.Has("finger"));
            }
            catch (Exception fault) when (fault is FormatException or ArgumentException or IndexOutOfRangeException)
            {
                throw new FormatException($"{Path.GetFileName(path)}({line}): {fault.Message}", fault);
            }
        }
    }

    public Piece Make(Order order)
    {
        if (!_lessons.TryGetValue(order.Number, out var lesson)) throw new FormatException($"The lesson \"{order.Title}\" isn't written.");
        return new(order.Number, order.Level, order.Instrument, order.Title, new(lesson.Drills[^1], lesson.Drills)) { Playstyle = lesson.IsFingerstyle ? "finger" : "" };
    }

    private Score Drill(string text, Plan header)
    {
        var meter = header.Has("meter") ? Meter.Parse(header["meter"]) : Meter.Common;
        var unit = Score.Quarter;
        var at = 0;
        var onsets = new List<Onset>();
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // The shorter unit holds for the rest of the line; the next drill starts with quarters
            // again.
            if (word == "[8]") unit = Score.Quarter / 2;
            else if (word == "z") at += unit;
            else if (word == "-")
            {
                // Lengthens the whole previous onset: a quarter followed by "-" lasts two
                // quarters.
                onsets[^1] = onsets[^1] with { Notes = [.. onsets[^1].Notes.Select(note => note with { Length = note.Length + unit })] };
                at += unit;
            }
            else
            {
                var parts = word.Split('*');
                for (var times = parts.Length == 1 ? 1 : int.Parse(parts[1], CultureInfo.InvariantCulture); times > 0; times--)
                    foreach (var onset in Onsets(parts[0], unit))
                    {
                        onsets.Add(onset with { At = at });
                        at += unit;
                    }
            }
        }
        // Rounds up to full bars: with four quarters to a bar, five quarters of notes give a
        // length of eight.
        return new(meter, header.Number("tempo", 80), onsets, (at + meter.Bar - 1) / meter.Bar * meter.Bar);
    }

    private IEnumerable<Onset> Onsets(string word, int length)
    {
        var (name, marks) = word.Split(':') is [var first, var rest] ? (first, rest) : (word, "");
        var onset = new Onset(0, [])
        {
            Stroke = marks switch { "D" => Stroke.Down, "U" => Stroke.Up, _ => Stroke.None },
            Mute = marks switch { "~" => Mute.Palm, "x" => Mute.Dead, _ => Mute.None },
            Accent = marks == "!",
        };
        // A chord in parentheses is broken: one onset per string, each taking a full unit in
        // `Drill`.
        if (word[0] == '(')
            return _book.Shape(Chord.Parse(word[1..^1])).Select(stop => onset with { Notes = [stop.Ring(length)] });
        // An upper-case word without "." or "+" is a chord, so a single key for the right hand
        // needs its finger: "C4.1", not "C4".
        if (char.IsAsciiLetterUpper(name[0]) && !name.Any(c => c is '.' or '+'))
            return [onset with { Notes = [.. _book.Shape(Chord.Parse(name)).Select(stop => stop.Ring(length))], Chord = name }];

        var (keys, symbol) = word.Split('=') is [var left, var right] ? (left, right) : (word, "");
        return [onset with { Notes = [.. keys.Split('+').Select(key => Note(key, length)).OrderBy(note => note.Pitch)], Chord = symbol }];
    }

    // Notes such as "1/3.4:a" on the guitar, "F#4.2" or "c3.5" on the piano.
    private static Note Note(string key, int length)
    {
        var (spot, mark) = key.Split(':') is [var first, var rest] ? (first, rest) : (key, "");
        var (name, finger) = spot.Split('.') is [var place, var given] ? (place, int.Parse(given, CultureInfo.InvariantCulture)) : (spot, 0);
        if (char.IsAsciiLetter(name[0]))
        {
            var tone = Tone.Read(name.ToUpperInvariant(), out var letters);
            // Octaves count so that C4 is 60: "F#4.2" gives 6 + 12 * 5 = 66. Upper case means the
            // right hand, lower case the left.
            return new(tone + 12 * (int.Parse(name[letters..], CultureInfo.InvariantCulture) + 1), length) { Hand = char.IsAsciiLetterUpper(name[0]) ? 1 : 2, Finger = finger };
        }
        var fret = int.Parse(name[2..], CultureInfo.InvariantCulture);
        // Without a given finger, frets 1 to 4 take the finger of the same number, fret 5 takes 2,
        // fret 6 takes 3, and higher ones take 4.
        return Neck.Note(name[0] - '0', fret, length, finger > 0 ? finger : fret <= 4 ? fret : Math.Min(4, fret - 3)) with { Pluck = mark is ['p' or 'i' or 'm' or 'a'] ? mark[0] : '\0' };
    }
}
