using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Tests.Content;

/// <summary>Items for a small catalogue.</summary>
internal static class Items
{
    private static readonly Lazy<Catalogue> Read = new(() =>
    {
        // Neither the catalogue nor the rest of the test may depend on which test is the first to read it.
        Device.Random = new Random(1);
        var catalogue = Quenta.Content.Catalogue.Read();
        Device.Random = new Random(1);
        return catalogue;
    });

    /// <summary>The shipped catalogue, read once for all tests.</summary>
    public static Catalogue Shipped => Read.Value;

    /// <summary>An item with a number of drills; each of them has one note.</summary>
    public static IEnumerable<Annotation> Item(string id, int drills = 0, string instrument = "guitar")
    {
        var drillIds = Enumerable.Range(0, drills).Select(drill => $"{id}.drill.{drill}").ToArray();
        return drillIds.Select(drillId => Music(drillId, instrument, "0 0")).Prepend(Music(id, instrument, "0 0", drillIds));
    }

    /// <summary>Events separated by spaces; a note is a fret and a finger, "2i", or only a fret.</summary>
    public static Annotation Music(string id, string instrument, string events, params string[] drillIds) => new()
    {
        Id = id,
        Ann = drillIds.Length == 0 ? null : new ANN { Href = string.Join(',', drillIds) },
        Inline = new MusicSheet { Id = id, Instrument = instrument, DisplayName = "Name of " + id, rehrs = new([Section(events)]) },
    };

    public static Rehearsal Section(string events) => new()
    {
        Name = "Section",
        Measures = [new() { Beats = 4, BeatType = 4, Tempo = 60, Divisions = 480, Voices = [new() { PlayEvents = events.Split(' ').Select(Event).ToList() }] }],
    };

    private static PlayEvent Event(string notes) => new()
    {
        Notes = notes.Split('+').Select(note => new Note
        {
            Pitch = new() { PitchNumber = 64 },
            Technical = new() { Fret = int.Parse(note.TrimEnd('a', 'b', 'c', 'd')), Finger = note.TrimStart("0123456789".ToCharArray()) },
        }).ToList(),
    };

    /// <summary>A catalogue with the trainers' exercises.</summary>
    public static Catalogue WithExercises(params List<Annotation> annotations)
    {
        var catalogue = new Catalogue(new() { Values = annotations }, new());
        new TrainerExercises(catalogue).Add();
        return catalogue;
    }

    public static APIClient Catalogue(IEnumerable<Annotation> annotations, params Song[] songs)
    {
        var client = APIClientSingleton.Instance;
        client.drillsOnlyAnnotationIdMap.Clear();
        client.SetData(new Catalogue(new() { Values = [.. annotations] }, new() { Songs = [.. songs] }));
        return client;
    }
}
