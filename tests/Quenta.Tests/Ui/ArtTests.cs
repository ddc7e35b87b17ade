/*
 * Pins the hash, the random sequence and the motifs to fixed values, because a change in any of
 * them would give songs other pictures.
 */
using Quenta.Ui;

namespace Quenta.Tests.Ui;

public class ArtTests
{
    [Fact]
    public void A_song_always_has_the_same_picture()
    {
        Assert.Equal(4203175946u, ArtRandom.Hash("greensleeves"));
        var random = new ArtRandom(1u);
        Assert.Equal(0.236455500, random.Next(), 8);
        Assert.Equal(0.369270623, random.Next(), 8);
        Assert.Equal(Motif.Reeds, SongArt.MotifOf("greensleeves"));
        Assert.Equal(Motif.Bloom, SongArt.MotifOf("au-clair-de-la-lune"));
    }
}
