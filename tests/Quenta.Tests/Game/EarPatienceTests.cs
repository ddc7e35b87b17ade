/*
 * Checks when a player by ear gets help, by stepping a headless clock and asking EarPatience in
 * every frame.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class EarPatienceTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _stage = new();

    public void Dispose()
    {
        _stage.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Skips_ahead_once_then_shows_the_notes_but_not_during_a_pause()
    {
        var run = new RunState { Setup = new RunSetup { IsByEar = true } };
        var patience = new EarPatience(run);
        // The lead comes between 79 and 81 seconds; the 300 seconds of pause don't count.
        Assert.Equal(0, LeadsWithin(79));
        VadGameTime.ToggleGameTimePause(true);
        Assert.Equal(0, LeadsWithin(300));
        VadGameTime.ToggleGameTimePause(false);
        Assert.Equal(1, LeadsWithin(2));
        Assert.Equal(0, LeadsWithin(18));
        Assert.False(run.isRetired);
        // About 20 seconds after the lead the run is retired, without a second lead.
        Assert.Equal(0, LeadsWithin(2));
        Assert.True(run.isRetired);

        int LeadsWithin(int seconds)
        {
            var count = 0;
            for (var i = 0; i < seconds * 4; i++)
            {
                // Four steps make a second, and LeadsOn is asked once in each, so the count shows
                // whether a lead repeats.
                _stage.Step(.25);
                if (patience.LeadsOn()) count++;
            }
            return count;
        }
    }
}
