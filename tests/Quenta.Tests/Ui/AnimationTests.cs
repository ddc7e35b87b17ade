/*
 * Pins the timing of animations frame by frame and the way arrays are shuffled. The constructor's
 * step of .1 s matters: a started task runs at once with the length of the current frame, so an
 * animation is already .1 s old before the next step. Expected values build on that.
 */
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui.Animation;

namespace Quenta.Tests.Ui;

public sealed class AnimationTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly View _view;

    public AnimationTests()
    {
        _view = _headless.Stage.Scenes.Add(new View());
        _headless.Step(.1);
    }

    public void Dispose() => _headless.Dispose();

    [Fact]
    public void A_scaling_starts_at_once_lands_exactly_and_ends_a_frame_later()
    {
        var task = _view.StartTask(ObjectAnimator.ScaleTo(_view, 2, .3f));
        // After .1 of .3 s the way is t = 1/3, and easing gives 3t² - 2t³ = 9/27 - 2/27 = 7/27.
        Assert.Equal(1 + 7 / 27f, _view.Scale.X, 4);
        _headless.Step(.1);
        // The time is now .35 s, past the end, yet the scale has to be exactly 2.
        _headless.Step(.15);
        Assert.Equal(new Vector2(2), _view.Scale);
        Assert.False(task.IsDone);
        // Shows that the frame in which the task ends doesn't write the scale again.
        _view.Scale = new Vector2(3);
        _headless.Step(.1);
        Assert.True(task.IsDone);
        Assert.Equal(new Vector2(3), _view.Scale);
    }

    [Fact]
    public void A_tick_hears_the_raw_way_and_the_completion_comes_a_frame_after_the_last()
    {
        var heard = new List<float>();
        _view.StartTask(ObjectAnimator.Animate(.16f, heard.Add, () => heard.Add(-1)));
        _headless.Step(.1);
        // The values are .1/.16 and .2/.16: neither eased nor limited to 1.
        Assert.Equal([.625f, 1.25f], heard);
        _headless.Step(.1);
        Assert.Equal(-1, heard[^1]);
    }

    [Fact]
    public void Stages_follow_each_other_without_a_frame_between()
    {
        var task = _view.StartTask(_view.Bounce(1.2f));
        for (var i = 0; i < 8; i++) _headless.Step(.1);
        Assert.True(task.IsDone);
        Assert.Equal(Vector2.One, _view.Scale);
    }

    [Fact]
    public void A_shuffle_goes_from_the_last_to_the_first_with_one_draw_each()
    {
        int[] array = [1, 2, 3, 4];
        var rng = new Zeroes();
        rng.Shuffle(array, 0);
        // Each draw is 0, so the last element changes places with the first, then the third, then
        // the second: 4231, 3241, 2341. The first needs no draw, which makes three.
        Assert.Equal([2, 3, 4, 1], array);
        Assert.Equal(3, rng.Draws);
    }

    [Fact]
    public void Shuffles_leave_in_place_what_they_are_told_to()
    {
        var rng = new Random(1);
        for (var round = 0; round < 20; round++)
        {
            var array = Enumerable.Range(0, 6).ToArray();
            rng.Shuffle(array, 2);
            Assert.Equal([0, 1], array[..2]);
            // Sorted, the array must be complete again: nothing lost, nothing doubled.
            Assert.Equal(Enumerable.Range(0, 6), array.Order());
        }
    }

    private sealed class Zeroes : Random
    {
        public int Draws { get; private set; }

        public override int Next(int maxValue)
        {
            Draws++;
            return 0;
        }
    }
}
