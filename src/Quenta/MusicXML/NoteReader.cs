using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Reads the notes of a part in order, and remembers clefs, transpositions and other signs that apply until they change.</summary>
public sealed class NoteReader
{
    /// <summary>Far longer than any measure.</summary>
    public const int Longest = 100_000_000;

    // Rounding an odd tuplet to this isn't audible.
    private const int Finest = 100_800;

    private static readonly int[] Steps = [0, 2, 4, 5, 7, 9, 11];

    private readonly StaffSigns<int> _transpositions = [];
    private readonly StaffSigns<bool> _slashes = [];
    private readonly StaffSigns<int> _repeatedMeasures = [];
    private int _writtenDivisions = 1;

    /// <param name="divisions">Divisions of a quarter note, for all times; see <see cref="CommonDivisions"/>.</param>
    public NoteReader(int divisions) => this.divisions = divisions;

    public int divisions { get; }

    /// <summary>For each staff, how many measures before this one it repeats; 0 if it has music of its own. Staff 0 stands for all.</summary>
    public IReadOnlyDictionary<int, int> repeatedMeasures => _repeatedMeasures;

    /// <summary>
    /// Divisions of a quarter note in which all times are integers. Parts may use different divisions, and even change them within
    /// a measure. A few write fractions of them.
    /// </summary>
    public static int CommonDivisions(XContainer score) => score.Descendants("duration").Any(duration => duration.Value.Contains('.')) ? Finest : (int)score.Descendants("divisions").Select(ScoreText.Number).Where(said => said > 0)
        .Aggregate(1L, (common, said) => Math.Min(Finest, common / Gcd(common, said) * said));

    public void Follow(XElement attributes)
    {
        if (ScoreText.Number(attributes.Element("divisions")) is > 0 and var said) _writtenDivisions = said;
        foreach (var transpose in attributes.Elements("transpose"))
            _transpositions.Set(transpose, ScoreText.Number(transpose.Element("chromatic")) + 12 * ScoreText.Number(transpose.Element("octave-change")));
        foreach (var style in attributes.Elements("measure-style"))
        {
            if (style.Element("slash") is { } slash) _slashes.Set(style, IsStart(slash));
            if (style.Element("measure-repeat") is { } repeat) _repeatedMeasures.Set(style, IsStart(repeat) ? Math.Max(1, ScoreText.Number(repeat)) : 0);
        }

        static bool IsStart(XElement sign) => sign.Attribute("type")?.Value == "start";
    }

    /// <summary>Converts a length or a distance.</summary>
    public int Ticks(XElement? written) => (int)Math.Clamp(Math.Round(ScoreText.Fraction(written) * divisions / _writtenDivisions), -Longest, Longest);

    /// <summary>Null if there is nothing to play.</summary>
    public Note? Read(XElement note, int onset, int duration)
    {
        var staff = ScoreText.Number(note.Element("staff"));
        // A cue shows what another part plays. A slash only marks a beat of the chord above it, and a cross a muted string.
        if (note.Element("cue") is not null || note.Element("notehead")?.Value is "slash" or "x" || _slashes.On(staff)) return null;
        // Fingerings are among the technical marks, too.
        var technical = note.Elements("notations").Elements("technical").ToList();
        var line = ScoreText.Number(technical.Elements("string").FirstOrDefault());
        var fret = technical.Elements("fret").FirstOrDefault();
        var transposition = _transpositions.On(staff);
        var pitch = PitchOf(note.Element("pitch"), transposition);
        if (line <= 0 || fret is null) line = 0;
        if (line == 0 && pitch <= 0) return null;
        return new Note(onset, duration, line == 0 ? 0 : Math.Clamp(ScoreText.Number(fret), 0, 36), line)
        {
            pitch = pitch, alter = transposition % 12 == 0 ? AlterOf(note.Element("pitch")) : null, staff = staff,
            finger = technical.Elements("fingering").FirstOrDefault()?.Value.Trim() is [>= '1' and <= '5'] finger ? finger : "",
            // Some programs only write the sound of a tie, and some only its look.
            isTied = note.Elements("tie").Concat(note.Elements("notations").Elements("tied")).Any(tie => tie.Attribute("type")?.Value == "stop"),
        };
    }

    private static int PitchOf(XElement? pitch, int transposition) => pitch is null || "CDEFGAB".IndexOf(pitch.Element("step")?.Value is { Length: 1 } name ? name[0] : '?') is not (>= 0 and var step)
        ? 0
        : 12 * (ScoreText.Number(pitch.Element("octave")) + 1) + Steps[step] + ScoreText.Number(pitch.Element("alter")) + transposition;

    private static int? AlterOf(XElement? pitch) => pitch is not null && ScoreText.Number(pitch.Element("alter")) is >= -1 and <= 1 and var alter ? alter : null;

    private static long Gcd(long a, long b) => b == 0 ? a : Gcd(b, a % b);

    /// <summary>Signs that apply to one staff, or to all.</summary>
    private sealed class StaffSigns<T> : Dictionary<int, T>
    {
        public void Set(XElement sign, T value)
        {
            var staff = ScoreText.Number(sign.Attribute("number")?.Value);
            if (staff == 0) Clear();
            this[staff] = value;
        }

        public T? On(int staff) => TryGetValue(Math.Max(1, staff), out var own) ? own : this.GetValueOrDefault(0);
    }
}
