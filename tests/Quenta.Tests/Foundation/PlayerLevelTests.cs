/*
 * Tests how the scores and difficulties of songs become a level and a fraction. Each case is a
 * list of difficulty:percentage pairs, parsed into the scores and annotations that PlayerLevel.Of
 * gets, with matching Ids.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Tests.Foundation;

public class PlayerLevelTests
{
    [Theory]
    [InlineData("", 1, 0)]
    [InlineData("4:100", 4, 0)]
    [InlineData("4:100 4:100 4:100 4:100 4:100", 4, 0.3)]
    [InlineData("4:96", 3, 0)]
    [InlineData("4:90", 2, 0)]
    [InlineData("4:79", 1, 0)]
    [InlineData("1:100 1:100 1:100", 1, 0.3)]
    [InlineData("2:100 0:100 11:100", 2, 0)]
    public void Songs_played_make_a_level(string songs, int level, double fraction)
    {
        // The position is the Id, so equal entries count as different songs, and an empty string
        // gives no song and level 1.
        var played = songs.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((song, id) => (Id: $"{id}", Parts: song.Split(':'))).ToArray();
        var reached = PlayerLevel.Of(
            played.ToDictionary(song => song.Id, song => new AnnotationScore { play = int.Parse(song.Parts[1]) }),
            played.Select(song => new Annotation { Id = song.Id, Difficulty = int.Parse(song.Parts[0]) }));
        Assert.Equal((level, (float)fraction), reached);
    }
}
