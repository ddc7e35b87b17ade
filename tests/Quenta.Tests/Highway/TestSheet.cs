using Quenta.Content;

namespace Quenta.Tests.Highway;

/// <summary>Short scores for tests.</summary>
internal static class TestSheet
{
    public const int Quarter = 480;

    public static MusicSheet Of(params Measure[] measures)
    {
        var sheet = new MusicSheet { Id = "test" };
        sheet.SetRehearsals([new Rehearsal { Measures = [.. measures] }]);
        return sheet;
    }

    public static Measure Bar(int tempo, int beats, int beatType, params PlayEvent[] events) => new()
    {
        Tempo = tempo, Beats = beats, BeatType = beatType, Divisions = Quarter, Voices = [new Voice { PlayEvents = [.. events] }],
    };

    public static Measure Bar(params PlayEvent[] events) => Bar(120, 4, 4, events);

    public static PlayEvent At(int offset, params Note[] notes) => new() { Offset = offset, Notes = [.. notes] };

    /// <summary>A note by string (0 is the high E) and fret.</summary>
    public static Note Note(int stringNumber, int fret, int duration = Quarter, string id = "") => new()
    {
        Id = id,
        Duration = duration,
        Pitch = new Pitch { PitchNumber = Technical.OpenStrings[stringNumber] + fret },
        Technical = new Technical { StringNumber = stringNumber, Fret = fret },
    };

    /// <summary>Two bars of 4/4 at 120 beats per minute: two notes, then a chord of two.</summary>
    public static MusicSheet Small() => Of(
        Bar(At(0, Note(2, 0)), At(Quarter, Note(2, 2, 2 * Quarter))),
        Bar(At(0, Note(1, 1), Note(0, 0))));
}
