/*
 * Checks which fields of a score record are filled for a mode of play, and which track an id
 * belongs to. The ways of playing are written as words, which Setup turns into a RunSetup.
 * ScoreRecords makes a record of it, and Marks lists the names of the fields that hold the
 * expected value, in alphabetical order, as the expectations must be too.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;

namespace Quenta.Tests.Game;

public sealed class ScoreRecordTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>The flags match the fields of the record.</summary>
    [Theory]
    [InlineData(PlayMode.Play, "", 18000, "play")]
    [InlineData(PlayMode.Play, "", 19500, "mst play")]
    [InlineData(PlayMode.Play, "super memory", 18000, "ins mem play spd ssd")]
    [InlineData(PlayMode.Play, "super ear", 18000, "ear ins play spd ssd")]
    [InlineData(PlayMode.Play, "super ear given up", 18000, "play spd ssd")]
    [InlineData(PlayMode.Practice, "", 18000, "play practice")]
    [InlineData(PlayMode.Practice, "speed mastery", 18000, "mst mstp play practice spd spdp")]
    [InlineData(PlayMode.Practice, "memory", 18000, "mem memp play practice")]
    [InlineData(PlayMode.Practice, "super memory", 18000, "ins insp mem memp play practice spd spdp ssd ssdp")]
    public void Say_in_which_modes_a_song_was_played(PlayMode mode, string ways, int score, string expected)
    {
        // A run that was given up keeps its marks for playing and for speed, but loses those for
        // playing by ear.
        var record = ScoreRecords.OfSong(new RunState { Setup = Setup(mode, ways), isRetired = ways.Contains("given up") }, 60, score);
        // 60 is the percentage that was played. It differs from the score and from 100, so a field
        // that was filled with anything else is not listed.
        Assert.Equal(expected, Marks(record, 60));
        Assert.Equal(score, record.score);
    }

    [Theory]
    [InlineData("speed", "practice spdp")]
    [InlineData("super", "practice ssdp")]
    [InlineData("super memory", "insp memp practice ssdp")]
    [InlineData("mastery", "mstp practice")]
    public void Say_in_which_modes_a_drill_was_played(string ways, string expected) =>
        Assert.Equal(expected, Marks(ScoreRecords.OfDrill(new RunState { Setup = Setup(PlayMode.Drill, ways) }, place: 1, count: 2), 100));

    /// <summary>
    /// The number after "annotation" decides, also when a drill follows: 0 is the melody and 1 the
    /// rhythm.
    /// </summary>
    [Theory]
    [InlineData("song.1.annotation.0", SongMode.Melody)]
    [InlineData("song.1.annotation.0.drill.2", SongMode.Melody)]
    [InlineData("song.1.annotation.1.drill.0", SongMode.Rhythm)]
    public void Know_the_track_of_a_drill(string id, SongMode expected) => Assert.Equal(expected, ScoreRecords.getSongModeFromAnnotationId(id));

    /// <summary>
    /// Looks for words anywhere in the text, so their order doesn't matter. "super" sets 150
    /// percent and wins over "speed" with 125; the records of super runs have the marks of both in
    /// a song.
    /// </summary>
    private static RunSetup Setup(PlayMode mode, string ways) => new()
    {
        Mode = mode, IsByHeart = ways.Contains("memory"), IsByEar = ways.Contains("ear"), IsMastery = ways.Contains("mastery"),
        TargetTempo = ways.Contains("super") ? 150 : ways.Contains("speed") ? 125 : 100,
    };

    /// <summary>The fields of a record that have this value.</summary>
    private static string Marks(AnnotationScore record, int value) =>
        string.Join(' ', typeof(AnnotationScore).GetFields().Where(field => field.FieldType == typeof(int) && value.Equals(field.GetValue(record))).Select(field => field.Name).Order());
}
