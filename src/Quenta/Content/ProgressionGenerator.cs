namespace Quenta.Content;

/// <summary>
/// Generates the exercises for chord and arpeggio progressions from their ids: "song." + family + "," + "M" or "m" for the key +
/// "," + chords + ".annotation.0". All are in E, at fret 12 of the low string.
/// </summary>
public static class ProgressionGenerator
{
    /// <summary>The fret of the key's root. Trainings and previews play in a key closer to the nut.</summary>
    public const int Home = 12;

    private const int Divisions = 480;

    // By level, starting at 1.
    private static readonly int[] ChordTempos = [40, 47, 56, 66, 79, 93, 111, 132, 156, 185, 200];
    private static readonly int[] ArpeggioTempos = [40, 54, 73, 49, 67, 90, 61, 82, 111, 75, 85];

    /// <summary>Three or four chords of half a bar each.</summary>
    public static Annotation makeChordProgressionAnnotationFromId(string id, int level)
    {
        var (_, chords) = Parse(id, isArpeggio: false);
        if (chords.Count < 3) throw new FormatException("A progression has at least three chords");
        var lowest = Math.Min(Home, Home + chords.Min(chord => chord.Step));
        var events = chords.Select((chord, index) => new PlayEvent
        {
            Offset = index % 2 * 2 * Divisions,
            Harmony = new Harmony { Chord = chord.Name },
            Notes = Grip(chord, Home + chord.Step, lowest, index),
        }).ToList();
        var tempo = ChordTempos[level - 1];
        return MakeExercise(id, [MakeMeasure(tempo, events[..2]), MakeMeasure(tempo, events[2..Math.Min(4, events.Count)])]);
    }

    /// <summary>Four notes per chord: root, third, fifth, and the seventh or the third again.</summary>
    public static Annotation makeArpeggioProgressionAnnotationFromId(string id, int level)
    {
        var (isMajor, chords) = Parse(id, isArpeggio: true);
        // Half notes at first, twice as fast after every three levels.
        var length = 2 * Divisions >> (level - 1) / 3;
        var measures = new List<Measure>();
        var events = chords.SelectMany((chord, index) => Arpeggio(chord, isMajor, length, index));
        foreach (var (index, playEvent) in events.Index())
        {
            playEvent.Offset = index * length % (4 * Divisions);
            if (playEvent.Offset == 0) measures.Add(MakeMeasure(ArpeggioTempos[level - 1], []));
            var restsOnLastNote = level <= 5 && index % 4 == 3;
            if (!restsOnLastNote) measures[^1].Voices[0].PlayEvents.Add(playEvent);
        }
        return MakeExercise(id, measures);
    }

    private static (bool IsMajor, List<ProgressionChord> Chords) Parse(string id, bool isArpeggio)
    {
        var items = id.Split('.')[1].Split(',');
        return (items[1] != "m", items[2..].Select(token => ProgressionChord.Parse(token, items[0], isArpeggio)).ToList());
    }

    // Chords close to the lowest one have their root on the low E string, higher ones on the A string.
    private static List<Note> Grip(ProgressionChord chord, int root, int lowest, int index)
    {
        var onLowString = root - lowest <= 4;
        // Strings and frets above the root, and the finger.
        (int Strings, int Frets, int Finger)[] above = (chord.Type, onLowString) switch
        {
            (ChordType.MajorThird, true) => [(3, 1, 2)],
            (ChordType.MajorThird, false) => [(3, 2, 4)],
            (ChordType.MinorThird, true) => [(3, 0, 2)],
            (ChordType.MinorThird, false) => [(3, 1, 2)],
            (ChordType.Power, _) => [(1, 2, 3), (2, 2, 4)],
            (ChordType.Major, true) => [(1, 2, 3), (2, 2, 4), (3, 1, 2)],
            (ChordType.Major, false) => [(1, 2, 2), (2, 2, 3), (3, 2, 4)],
            (ChordType.Minor, true) => [(1, 2, 3), (2, 2, 4), (3, 0, 1)],
            (ChordType.Minor, false) => [(1, 2, 3), (2, 2, 4), (3, 1, 2)],
            (ChordType.Seventh, true) => [(1, 2, 3), (2, 0, 1), (3, 1, 2)],
            (ChordType.Seventh, false) => [(1, 2, 3), (2, 0, 1), (3, 2, 4)],
            (ChordType.MinorSeventh, true) => [(1, 2, 3), (2, 0, 1), (3, 0, 1)],
            (ChordType.MinorSeventh, false) => [(1, 2, 3), (2, 0, 1), (3, 1, 2)],
            (ChordType.MajSeventh, true) => [(1, 2, 4), (2, 1, 2), (3, 1, 3)],
            (ChordType.MajSeventh, false) => [(1, 2, 3), (2, 1, 2), (3, 2, 4)],
            _ => [],
        };
        var (rootString, fret) = onLowString ? (5, root) : (4, root - 5);
        return above.Prepend((0, 0, 1))
            .Select(place => MakeNote(index, rootString - place.Item1, fret + place.Item2, place.Item3, 2 * Divisions))
            .ToList();
    }

    private static IEnumerable<PlayEvent> Arpeggio(ProgressionChord chord, bool isMajorKey, int length, int index)
    {
        var (rootString, rootFret) = RootOfArpeggio(chord.Step, isMajorKey);
        var isMinor = chord.Type is ChordType.Minor or ChordType.MinorSeventh;
        // Strings and frets above the root, and the finger, for root, third, fifth, seventh and major seventh.
        (int Strings, int Frets, int Finger)[] places = (rootString, isMinor) switch
        {
            (1, false) => [(0, 0, 2), (1, -1, 1), (1, 2, chord.Type == ChordType.Major ? 4 : 3), (1, 5, 4), (1, 6, 4)],
            (2, false) => [(0, 0, 1), (0, 4, 4), (1, 3, 3), (2, 1, 2), (2, 2, 3)],
            (3, false) => [(0, 0, 2), (1, -1, 1), (1, 2, 4), (2, 1, 3), (2, 2, 4)],
            (_, false) => [(0, 0, 2), (1, -1, 1), (1, 2, 4), (2, 0, 2), (2, 1, 3)],
            (1, true) => [(0, 0, 1), (0, 3, 3), (1, 2, 2), (1, 5, 4)],
            (2, true) => [(0, 0, 1), (0, 3, 3), (1, 3, 4), (2, 1, 2)],
            (3, true) => [(0, 0, 1), (0, 3, 4), (1, 2, 3), (2, 1, 2)],
            (_, true) => [(0, 0, 1), (0, 3, 4), (1, 2, 3), (2, 0, 1)],
        };
        var last = chord.Type switch
        {
            ChordType.Seventh or ChordType.MinorSeventh => 3,
            ChordType.MajSeventh => 4,
            _ => 1,
        };
        foreach (var note in (int[])[0, 1, 2, last])
        {
            var (strings, frets, finger) = places[note];
            yield return new PlayEvent
            {
                Harmony = note == 0 ? new Harmony { Chord = chord.Name } : null,
                Notes = [MakeNote(index, rootString - strings, rootFret + frets, finger, length)],
            };
        }
    }

    // In a minor key, the hand stays on a string for one more fret.
    private static (int String, int Fret) RootOfArpeggio(int step, bool isMajorKey)
    {
        if (step is < 0 or > 44) throw new ArgumentOutOfRangeException(nameof(step), step, "An arpeggio starts on E or above it");
        var reach = isMajorKey ? step + 1 : step;
        var rootString = reach switch { < 5 => 5, < 10 => 4, < 15 => 3, < 19 => 2, _ => 1 };
        return (rootString, Home + step + Technical.OpenStrings[5] - Technical.OpenStrings[rootString]);
    }

    private static Note MakeNote(int chord, int stringNumber, int fret, int finger, int length) => new()
    {
        Id = chord.ToString(),
        Pitch = new Pitch { PitchNumber = Technical.OpenStrings[stringNumber] + fret },
        Technical = new Technical { StringNumber = stringNumber, Fret = fret, Finger = finger.ToString() },
        Duration = length,
        DurationType = NoteDurationType.Eighth,
    };

    private static Measure MakeMeasure(int tempo, List<PlayEvent> events) => new()
    {
        Beats = 4,
        BeatType = 4,
        Tempo = tempo,
        Divisions = Divisions,
        Voices = [new Voice { PlayEvents = events }],
    };

    private static Annotation MakeExercise(string id, List<Measure> measures)
    {
        var sheet = new MusicSheet { Id = id, DisplayName = id };
        sheet.SetRehearsals([new Rehearsal { Name = id, Measures = measures }]);
        return new Annotation { Id = id, DisplyName = id, isMinorKey = id.Contains(",m,"), Inline = sheet };
    }
}
