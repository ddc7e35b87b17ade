using Quenta.Content;

namespace Quenta.Highway;

/// <summary>How a training changes a sheet before it is played. The lessons use these numbers.</summary>
public enum TrainingPlay
{
    None = 0,

    /// <summary>Each chord becomes a measure of strokes.</summary>
    Chords = 1,

    /// <summary>Each note becomes a quarter note.</summary>
    Scales = 2,

    /// <summary>Like <see cref="Chords"/>, but always at level 1 and played twice.</summary>
    Rhythm = -1,
}

/// <summary>Creates sheets with notes from the catalogue and rhythms from a pattern.</summary>
internal static class TrainingSheet
{
    private const int Quarter = 480;
    private const int Eighth = Quarter / 2;

    // Lengths of strokes in eighths, and their direction. From easy to hard; the last group is drawn from at random.
    private static readonly string[][] Strokes =
    [
        ["4D"],
        ["2D 2D 2D"],
        [
            "2D 2D 2D 1D", "2D 2D 1D 2U", "2D 2D 1D 1U 1D", "2D 3D 1U 1D", "1D 1U 2D 2D 1D", "2D 1D 1U 2D 1D", "2D 1D 2U 1U 1D",
            "1D 1U 2D 1D 1U 1D", "1D 2U 1U 2D 1D", "1D 2U 2U 1U 1D", "1D 2U 2U 2U", "1D 1U 1D 1U 2D 1D", "1D 1U 1D 2U 1U 1D",
        ],
    ];

    // The index of the chord's note that each stroke plucks.
    private static readonly int[] Plucked = [0, 1, 2, 3, 0, 4];
    private static readonly int[] PluckedOnScreen = [0, 1, 2, 3, 0, 1];

    /// <summary>The sheet to play.</summary>
    public static MusicSheet Make(MusicSheet song, SheetOptions options) => options.Training switch
    {
        TrainingPlay.Chords => MakeStrokes(song, options.TrainingLevel < 0 ? 1 : options.TrainingLevel, options),
        TrainingPlay.Rhythm => MakeStrokes(song, 1, options),
        TrainingPlay.Scales => MakeQuarters(song, options),
        _ => song,
    };

    /// <summary>The chords are plucked note by note.</summary>
    public static bool IsBroken(MusicSheet song) => song.Id.Contains(".bc-");

    private static MusicSheet MakeStrokes(MusicSheet song, int level, SheetOptions options)
    {
        var isOnScreen = options.Setup.Instrument.IsVirtualGuitar;
        var isPlucked = isOnScreen || IsBroken(song);
        var group = isPlucked ? Math.Clamp(level - 1, 1, 2) : Math.Clamp(level - 3, 0, 2);
        var strokes = Strokes[group][options.Pattern % Strokes[group].Length].Split(' ').Select(stroke => (Length: (stroke[0] - '0') * Eighth, IsDown: stroke[1] == 'D')).ToArray();
        var tempo = isPlucked ? 80 + 5 * level : 80;
        var measures = Events(song).Select((chord, number) =>
        {
            var events = new List<PlayEvent>();
            var offset = 0;
            for (var i = 0; i < strokes.Length; i++)
            {
                var (length, isDown) = strokes[i];
                var notes = isPlucked
                    ? [Copy(chord.Notes[(isOnScreen ? PluckedOnScreen : Plucked)[i] % chord.Notes.Count], offset, length)]
                    : chord.Notes.Select(note => Copy(note, offset, length)).ToList();
                if (!isPlucked) notes[isDown ? 0 : ^1].Technical.StrokeDirection = isDown ? StrokeDirection.Down : StrokeDirection.Up;
                events.Add(new PlayEvent { Offset = offset, Notes = notes, Harmony = offset == 0 ? chord.Harmony : null });
                offset += length;
            }
            return Measure(number, tempo, events);
        });
        return Sheet(song, measures);
    }

    /// <summary>All notes in a row, with the first one again at the end.</summary>
    private static MusicSheet MakeQuarters(MusicSheet song, SheetOptions options)
    {
        var tempo = song.Rehearsals.SelectMany(section => section.Measures).Select(measure => measure.Tempo).FirstOrDefault();
        var notes = Events(song).SelectMany(playEvent => playEvent.Notes).ToList();
        var measures = notes.Concat(notes.Take(1)).Chunk(4).Select((four, number) => Measure(number, tempo, [.. four.Select((note, i) =>
        {
            var copy = Copy(note, i * Quarter, Quarter);
            if (options.Setup.Instrument.IsVirtualGuitar) copy.Technical.Finger = "";
            return new PlayEvent { Offset = i * Quarter, Notes = [copy] };
        })]));
        return Sheet(song, measures);
    }

    private static IEnumerable<PlayEvent> Events(MusicSheet song) =>
        song.Rehearsals.SelectMany(section => section.Measures)
            .Where(measure => measure is { Number: >= 0, Tempo: not 0, Voices.Count: > 0 })
            .SelectMany(measure => measure.Voices[0].PlayEvents)
            .Where(playEvent => playEvent.Notes.Count > 0);

    private static Note Copy(Note note, int offset, int length)
    {
        var copy = note.CopyPitchAndTechnical();
        copy.Id = $"{note.Id}.{offset}";
        copy.Duration = length;
        copy.Technical.StrokeDirection = StrokeDirection.None;
        return copy;
    }

    private static Measure Measure(int number, int tempo, List<PlayEvent> events) => new()
    {
        Number = number, Tempo = tempo, Beats = 4, BeatType = 4, Divisions = Quarter, Voices = [new Voice { PlayEvents = events }],
    };

    private static MusicSheet Sheet(MusicSheet song, IEnumerable<Measure> measures)
    {
        var sheet = new MusicSheet { Id = song.Id + ".trainiing" };
        sheet.SetRehearsals([new Rehearsal { Measures = [.. measures] }]);
        return sheet;
    }
}
