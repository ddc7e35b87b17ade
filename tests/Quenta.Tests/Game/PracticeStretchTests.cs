using Quenta.Game;

namespace Quenta.Tests.Game;

public sealed class PracticeStretchTests
{
    /// <summary>The piece takes ten seconds, and half of it is selected. The player then moves one end.</summary>
    [Theory]
    [InlineData(.1f, false, .1f, .5f)]
    [InlineData(.7f, false, .7f, .9f)]
    [InlineData(1, false, .8f, 1)]
    [InlineData(.1f, true, 0, .2f)]
    public void Each_end_pushes_the_other_one_ahead(float share, bool isEnd, float from, float to)
    {
        var stretch = new PracticeStretch(passSeconds: 10);
        stretch.SetTo(.5f);
        if (isEnd) stretch.SetTo(share);
        else stretch.SetFrom(share);
        Assert.Equal((from, to), (MathF.Round(stretch.From, 3), MathF.Round(stretch.To, 3)));
    }
}
