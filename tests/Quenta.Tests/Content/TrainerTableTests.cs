/*
 * Checks how LearnControllerData places the trainers' exercises in levels and trims those levels
 * to the catalogue and the instrument. Its tables are static: trimming works on the fields that
 * have a twin ending in Raw, and the tests compare the outcome with that twin. Dispose puts the
 * tables back, so that one test's trimming doesn't reach the next.
 */
using Quenta.Content;
using Quenta.Foundation;
using static Quenta.Tests.Content.Items;

namespace Quenta.Tests.Content;

public sealed class TrainerTableTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose()
    {
        _installation.Dispose();
        // A field whose name with Raw added is also a field gets that array again. The Raw fields
        // themselves have no such twin and are left alone.
        foreach (var table in typeof(LearnControllerData).GetFields())
            if (typeof(LearnControllerData).GetField(table.Name + "Raw") is { } raw) table.SetValue(null, raw.GetValue(null));
    }

    [Fact]
    public void Exercises_get_name_level_and_tempo_from_their_place()
    {
        var chords = LearnControllerData.chordTrainingLevelAnnotationsRaw.Select(level => level.FirstOrDefault("")).ToArray();
        var scales = LearnControllerData.scalesTrainingLevelAnnotations.Select(level => level.FirstOrDefault("")).ToArray();
        // A level without exercises gave "" above, which is no id and is left out here.
        var catalogue = WithExercises([.. chords.Concat(scales).Where(id => id != "").SelectMany(id => Item(id, 2))]);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);

        Assert.Equal([60, 60, 65, 88, 115, 149, 188, 236, 293], chords[1..].Select(Tempo));
        Assert.Equal([45, 45, 56, 75, 98, 137, 176, 223, 281, 352], scales[1..].Select(Tempo));
        var scale = catalogue.Annotations[scales[4]];
        // Index 4 becomes difficulty 5, and the section's name replaces the "Name of" text that
        // Music had set.
        Assert.Equal((5, "Section", 75), (scale.Difficulty, scale.Inline.DisplayName, LearnControllerData.targetBpmMap[scales[4] + ".drill.1"]));
        // The exercise itself has 60 as its target, although its last drill runs at 293.
        Assert.Equal(60, LearnControllerData.targetBpmMap[chords[9]]);

        int Tempo(string id) => catalogue.Annotations[id + ".drill.1"].Inline.Rehearsals[0].Measures[0].Tempo;
    }

    [Fact]
    public void The_virtual_guitar_keeps_what_it_can_play()
    {
        var (ear, riff) = (LearnControllerData.earTrainingLevelAnnotationsRaw, LearnControllerData.melodyRiffAnnotationsRaw);
        var catalogue = WithExercises(
            Music(ear[2][0], "guitar", "0"), Music(ear[2][1], "guitar", "1 7"), Music(ear[2][2], "guitar", "2 7"),
            Music(riff[4][0], "guitar", "0", "none"), Music(riff[4][1], "guitar", "1 9", "none"));
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);
        Assert.Equal(ear[2], LearnControllerData.earTrainingLevelAnnotations[2]);
        Assert.Equal(riff[4][..2], LearnControllerData.melodyRiffAnnotations[4]);

        // Trimming looks at the instrument when it is called, so the same catalogue now loses ear
        // training with "1 7", while "2 7" stays, and the riff with "1 9".
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);
        Assert.Equal([ear[2][0], ear[2][2]], LearnControllerData.earTrainingLevelAnnotations[2]);
        Assert.Equal(riff[4][..1], LearnControllerData.melodyRiffAnnotations[4]);
        // Levels are kept even when they lose pieces, so an index still means the same level.
        Assert.Equal(ear.Length, LearnControllerData.earTrainingLevelAnnotations.Length);
    }
}
