/*
 * Checks how the tempo of a run, in percent, climbs after success and gives way after failure.
 * Climb returns the points gained and Percentage the tempo reached. How much they change depends
 * on the time since the last change, so the tests move the clock of the headless stage between
 * calls.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;

namespace Quenta.Tests.Game;

public sealed class AdaptiveTempoTests : IDisposable
{
    /// <summary>
    /// The length of a pass in seconds.
    /// </summary>
    private const double Pass = 4;

    private readonly Installation _installation = new();
    private readonly Headless _stage = new();

    public void Dispose()
    {
        _stage.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData(0, 60)]
    [InlineData(3, 58)]
    [InlineData(30, 52)]
    public void Rises_more_the_sooner_a_riff_is_mastered(int passes, int expected)
    {
        var tempo = new AdaptiveTempo(new RunSetup { StartTempo = 50 });
        tempo.Play();
        _stage.Run(passes * Pass + .1, frame: .1);
        Assert.Equal(expected - 50, tempo.Climb(Pass));
        Assert.Equal(expected, tempo.Percentage);
    }

    [Fact]
    public void Rises_in_larger_steps_again_after_a_slow_success()
    {
        var tempo = new AdaptiveTempo(new RunSetup { StartTempo = 50 });
        tempo.Play();
        _stage.Run(30 * Pass, frame: .1);
        // The long wait makes the first step small. No time passes between the calls after it, so
        // each counts as a quick success and the steps grow again.
        Assert.Equal([2, 5, 8, 10], Enumerable.Range(0, 4).Select(_ => tempo.Climb(Pass)));
    }

    [Fact]
    public void Rises_quickly_in_the_first_lessons()
    {
        var tempo = new AdaptiveTempo(new RunSetup { StartTempo = 70, Rules = SongRules.Of("song.86.annotation.0") });
        // From 70, two steps of 15 reach 100, and there is nothing left to climb.
        Assert.Equal([15, 15, 0], Enumerable.Range(0, 3).Select(_ => tempo.Climb(Pass)));
    }

    [Theory]
    [InlineData(100)]
    [InlineData(150)]
    public void Never_rises_above_its_target(int target)
    {
        // A quick success is worth 10 points elsewhere, but only 4 remain here.
        var tempo = new AdaptiveTempo(new RunSetup { StartTempo = target - 4, TargetTempo = target });
        Assert.Equal(4, tempo.Climb(Pass));
        Assert.True(tempo.IsAtTarget);
    }

    /// <summary>
    /// Four climbs of 10 lead from 50 to 90, and the fall stops 25 lower, at 65. From 80 the choice
    /// itself stops it earlier. Two climbs from 130 reach the target of 150, which is kept.
    /// </summary>
    [Theory]
    [InlineData(80, 1, 80)]
    [InlineData(80, 2, 80)]
    [InlineData(50, 4, 65)]
    [InlineData(130, 2, 150)]
    public void Falls_once_per_pass_but_not_below_the_choice_of_the_player_far_below_the_best_or_from_the_target(int chosen, int climbs, int lowest)
    {
        var tempo = new AdaptiveTempo(new RunSetup { StartTempo = 50, TargetTempo = 150 });
        tempo.Choose(chosen);
        tempo.Play();
        for (var i = 0; i < climbs; i++) tempo.Climb(Pass);
        // No pass has gone by since the climb, so the tempo must not fall yet.
        Assert.False(tempo.GiveWay(Pass));
        for (var i = 0; i < 30; i++)
        {
            _stage.Run(2 * Pass, frame: .1);
            tempo.GiveWay(Pass);
        }
        Assert.Equal(lowest, tempo.Percentage);
    }

    [Theory]
    [InlineData(PlayMode.Practice, GameMode.Normal, 100)]
    [InlineData(PlayMode.Drill, GameMode.Normal, 50)]
    [InlineData(PlayMode.Drill, GameMode.Speed, 75)]
    [InlineData(PlayMode.Drill, GameMode.SuperSpeed, 100)]
    [InlineData(PlayMode.Drill, GameMode.Memory, 100)]
    public void Starts_slowly_with_drills(PlayMode playMode, GameMode mode, int expected)
    {
        var song = Items.Catalogue(Items.Item("song.1.annotation.0", drills: 1).ToArray()).GetAnnotationById("song.1.annotation.0");
        // SetUp takes no arguments and reads this choice, so it has to be made first.
        GameInfo.Choose(new Choice { Item = song, PlayMode = playMode, Mode = mode });
        Assert.Equal(expected, ChosenRun.SetUp().StartTempo);
    }
}
