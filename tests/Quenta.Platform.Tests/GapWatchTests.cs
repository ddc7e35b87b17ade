namespace Quenta.Platform.Tests;

public sealed class GapWatchTests
{
    /// <summary>Each number is a second: the milliseconds that the device falls behind in it.</summary>
    [Theory]
    [InlineData("0 0 50 0 20 0 0 12 0 60", true)]
    // The device's clock is a little slow, and the frames don't always measure at the right moment.
    [InlineData("0 1 1 1 1 1 1 1 1 1 1 1 5 -5 5 -5 5 -5 5 -5 1 1 1 1 1 1", false)]
    // The window was minimized.
    [InlineData("0 0 90000 0 0 0 0", false)]
    public void Tells_a_busy_machine_from_a_calm_one(string seconds, bool expected)
    {
        var (watch, now, behind, isShort) = (new GapWatch(), 0, 0.0, false);
        foreach (var lost in seconds.Split(' ')) isShort = watch.Note(now++, behind += int.Parse(lost) / 1000.0);
        Assert.Equal(expected, isShort);
    }
}
