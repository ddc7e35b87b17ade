/*
 * Checks FingerHints.AreHidden on setups built in memory, without a stage: ChosenRun.Ways turns a
 * mode into a setup, and the test adds the song.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Tests.Content;

namespace Quenta.Tests.Game;

public sealed class FingerHintsTests : IDisposable
{
    private readonly Installation _installation = new();

    public FingerHintsTests() => APIClientSingleton.Instance.SetData(Items.Shipped);

    public void Dispose() => _installation.Dispose();

    /// <summary>Song 2746 is the first one of the second level, and song 2797 the last one of the third.</summary>
    [Theory]
    [InlineData("song.2746.annotation.0", GameMode.Normal, true)]
    [InlineData("song.2746.annotation.0", GameMode.Mastery, false)]
    [InlineData("song.2746.annotation.0", GameMode.Memory, false)]
    [InlineData("song.2746.annotation.0", GameMode.Speed, false)]
    [InlineData("song.2797.annotation.0", GameMode.Normal, false)]
    public void Finger_numbers_are_hidden_in_the_first_songs_but_not_in_harder_modes(string song, GameMode mode, bool areHidden)
    {
        // The song has only its id, so the result can't depend on its notes or title.
        var setup = ChosenRun.Ways(new Choice { Mode = mode }) with { Song = new Annotation { Id = song } };
        Assert.Equal(areHidden, FingerHints.AreHidden(setup));
        // Repeats each case on the piano. In the first one, where the numbers are hidden, the
        // instrument alone has to change the answer.
        Assert.False(FingerHints.AreHidden(setup with { Instrument = new PlayerInstrument(Instrument.Piano) }));
    }
}
