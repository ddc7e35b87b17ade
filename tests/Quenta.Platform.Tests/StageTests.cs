/*
 * Tests the stage and its views without a window: layout, tasks, tweens, failures, painting on
 * demand and pointer input. A test builds a small tree under `Stage.Scenes`, lets frames pass with
 * `Step` or `Run` where it needs them, and then compares bounds, values or events. The views and
 * iterators nested here record what reaches them or fail on purpose, so that an order of events
 * can be compared as one text or list.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform.Tests;

public class StageTests
{
    [Fact]
    public void Views_are_placed_by_anchor_pivot_and_margin()
    {
        using var headless = new Headless();
        View corner, middle, bar, text;
        headless.Stage.Scenes.Add(new View
        {
            Anchor = Anchor.Fill,
            Children =
            [
                corner = new View { Anchor = Anchor.BottomRight, X = -10, Y = -20, Width = 100, Height = 50 },
                middle = new View { Anchor = Anchor.Middle, Width = 100, Height = 50 },
                bar = new View { Anchor = Anchor.TopEdge, Margin = new Edges(30, 5, 50, 0), Height = 40 },
                new Row
                {
                    Y = 100, Width = 500, Gap = 10, Align = Align.Center,
                    Children = [new View { Width = 50, Height = 80 }, text = new View { Grow = 1, Height = 20 }, new View { Width = 40, Height = 20 }],
                },
            ],
        });
        headless.Step();
        // The stage is 1280 by 720. X and Y are added to the anchored place, so the left edge is
        // 1280 - 100 - 10 = 1170.
        Assert.Equal(SKRect.Create(1170, 650, 100, 50), corner.Bounds);
        Assert.Equal(SKRect.Create(590, 335, 100, 50), middle.Bounds);
        // An edge anchor stretches the view between its margins: 1280 - 30 - 50 = 1200.
        Assert.Equal(SKRect.Create(30, 5, 1200, 40), bar.Bounds);
        // Bounds count from the parent, so the row's own Y of 100 doesn't appear. The text gets
        // the width the others leave, 500 - 50 - 40 - 2 * 10 = 390, and is centered in the height
        // of the tallest child: (80 - 20) / 2 = 30.
        Assert.Equal(SKRect.Create(60, 30, 390, 20), text.Bounds);

        corner.Width = 200;
        headless.Step();
        // The right edge stays in place, so the left one moves by the added 100.
        Assert.Equal(1070, corner.Bounds.Left);
    }

    [Fact]
    public void Tasks_start_at_once_and_end_with_their_view()
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View());
        var steps = new List<string>();
        var task = view.StartTask(Outer());
        // `StartTask` runs through the nested task up to its first wait, without any frame.
        Assert.Equal(["start", "inner"], steps);
        headless.Run(.5);
        // The inner wait of .4 s is over, and the outer one of .5 s has begun.
        Assert.Equal(["start", "inner", "after"], steps);
        // A view switched off by `Enabled` keeps its tasks, unlike one switched off by `Active`
        // further down.
        view.Enabled = false;
        headless.Run(.6);
        Assert.Equal("end", steps[^1]);
        Assert.True(task.IsDone);

        task = view.StartTask(Outer());
        view.Active = false;
        headless.Run(2);
        // The second task ended in its first wait, so "after" must not follow.
        Assert.Equal("inner", steps[^1]);
        Assert.True(task.IsDone);

        IEnumerator Outer()
        {
            steps.Add("start");
            yield return Inner();
            steps.Add("after");
            yield return Wait.Seconds(.5);
            steps.Add("end");
        }

        IEnumerator Inner()
        {
            steps.Add("inner");
            yield return Wait.Seconds(.4);
        }
    }

    /// <summary>
    /// The newer fade has to win whether the older one is running or still waits for its delay. The
    /// zoom changes another property, so it goes on to 2.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(.3f)]
    public void A_view_can_fade_out_while_it_is_still_fading_in(float delay)
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View { Alpha = 0 });
        Tween.Fade(view, 1, .4f).After(delay);
        Tween.Zoom(view, 2, .4f).After(delay);
        headless.Run(.1);
        // After .1 s, a fade with a delay of .3 s hasn't touched the opacity yet.
        Assert.Equal(delay > 0, view.Alpha == 0);
        Tween.Fade(view, 0, .1f);
        headless.Run(1);
        Assert.Equal((0, 2), (view.Alpha, view.Scale.X));
    }

    [Fact]
    public void Several_sizes_follow_each_other_in_one_tween()
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View());
        Tween.Zoom(view, (2, .2f), (0, .1f), (1, .3f));
        var seen = new List<float>();
        for (var i = 0; i < 6; i++)
        {
            headless.Step(.1);
            seen.Add(MathF.Round(view.Scale.X, 3));
        }
        // Each part begins where the last one ended, and the values follow t * t * (3 - 2 * t): a
        // third of the way from 0 to 1 gives 1/9 * 7/3 = .259.
        Assert.Equal([1.5f, 2, 0, .259f, .741f, 1], seen);
    }

    [Theory]
    [InlineData("runs to its end")]
    [InlineData("is stopped")]
    [InlineData("gives way to a newer one")]
    [InlineData("isn't seen any more")]
    public void Then_runs_once_even_if_the_tween(string ends)
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View());
        var follows = 0;
        var tween = Tween.Fade(view, 0, .2f).Then(() => follows++);
        headless.Step(.1);
        Assert.Equal((0, .5f), (follows, view.Alpha));
        if (ends == "is stopped") tween.Stop();
        if (ends == "gives way to a newer one") Tween.Fade(view, 1, .1f);
        // An inactive root takes the view off the stage in the middle of its fade, and the action
        // still has to run.
        headless.Stage.Scenes.Active = ends != "isn't seen any more";
        headless.Run(1);
        Assert.Equal(1, follows);
    }

    /// <summary>
    /// After .1 s the view is half gone and turns back from about .5. After .3 s the fade of .2 s
    /// is over and the view inactive, so it starts again from 0. In the last case nothing turns it
    /// back.
    /// </summary>
    [Theory]
    [InlineData(.1, 1, true)]
    [InlineData(.3, 1, true)]
    [InlineData(.1, 0, false)]
    public void A_fading_view_turns_back_from_its_current_opacity_and_is_inactive_when_it_is_gone(double seconds, float end, bool isActive)
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View { Active = false });
        Tween.FadeIn(view, .2f);
        // A view that fades in gets clicks at once, and blocks those below.
        Assert.InRange(view.Alpha, float.Epsilon, .01f);
        headless.Run(1);
        Tween.FadeOut(view, .2f);
        headless.Run(seconds);
        // An inactive view counts as fully transparent, whatever `Alpha` it was left with.
        var alpha = view.Active ? view.Alpha : 0;
        if (isActive) Tween.FadeIn(view, .2f);
        Assert.Equal(alpha, view.Alpha, .01f);
        headless.Run(1);
        Assert.Equal((end, isActive), (view.Alpha, view.Active));
    }

    [Fact]
    public void A_task_that_fails_or_stops_itself_still_cleans_up()
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View());
        var ends = new List<string>();
        view.StartTask(Outer("throws", Throws()));
        view.StartTask(Outer("waits for what throws", WaitsBadly()));
        view.StartTask(Outer("reads what is missing", ReadsBadly()));
        view.StartTask(Outer("switches itself off", SwitchesOff()));
        headless.Run(.1);
        // `Throws` starts first but has to get past a `yield return null`, so the two that fail in
        // their first wait end before it. `SwitchesOff` waits twice and comes last, with its inner
        // cleanup before the outer one.
        Assert.Equal(["waits for what throws", "reads what is missing", "throws", "inner", "switches itself off"], ends);

        IEnumerator Outer(string name, IEnumerator inner)
        {
            try
            {
                yield return inner;
                // Not reached: after a failed or stopped inner task the outer one isn't resumed,
                // and just its `finally` block runs.
                ends.Add("never");
            }
            finally
            {
                ends.Add(name);
            }
        }

        IEnumerator Throws()
        {
            yield return null;
            throw new InvalidOperationException("A task may fail");
        }

        IEnumerator WaitsBadly()
        {
            yield return Wait.Until(static () => throw new InvalidOperationException("A condition may fail"));
        }

        IEnumerator ReadsBadly()
        {
            // The exception of a yielded `Task` ends the task that waits for it.
            yield return Task.FromException(new IOException("Work on another thread may fail"));
        }

        IEnumerator SwitchesOff()
        {
            yield return null;
            yield return null;
            try
            {
                // This stops the task from within. An iterator can't be disposed while it is
                // running, so the cleanup has to wait until it reaches the next `yield`.
                view.Active = false;
                yield return null;
                ends.Add("never");
            }
            finally
            {
                ends.Add("inner");
            }
        }
    }

    [Fact]
    public void A_failing_view_does_not_affect_others()
    {
        using var headless = new Headless();
        var after = new Listener { X = 50 };
        var scene = headless.Stage.Scenes.Add(new View { Children = [new Listener { Fails = true }, after] });
        headless.Step();
        headless.Stage.Input.Move(Vector2.One);
        headless.Stage.Input.Move(new Vector2(51, 1));
        scene.Destroy();
        // The neighbor throws in each of its callbacks, yet `after` misses none of its own. The
        // one hover is the arrival of the pointer; destruction must not send another.
        Assert.Equal("create hover destroy", string.Join(' ', after.Heard));
    }

    [Fact]
    public void Views_are_destroyed_together_even_if_one_misbehaves()
    {
        using var headless = new Headless();
        var last = new Listener();
        var odd = new Odd { Sibling = last };
        var scene = headless.Stage.Scenes.Add(new View { Children = [odd, new View(), last] });
        headless.Step();
        headless.Stage.Focus(odd);
        scene.Active = false;
        // Switching the scene off takes the focus from `odd`, whose exception must not keep `last`
        // active.
        Assert.False(last.IsActive);
        // One frame makes one call; the private overload must not be taken for the callback.
        Assert.Equal(1, odd.Steps);
        scene.Destroy();
        // `odd` destroys `last` while the scene is destroying its children, and `last` may still
        // hear of it just once.
        Assert.Equal("create destroy", string.Join(' ', last.Heard));
    }

    [Fact]
    public void Frames_are_painted_only_when_something_may_have_changed()
    {
        using var headless = new Headless();
        var label = new Label("Here", new TextStyle(20));
        var scene = headless.Stage.Scenes.Add(new View { Children = [label, new ScrollView { Width = 100, Height = 100 }] });
        Assert.True(Rests());
        (string What, Action Act)[] changes =
        [
            ("a text", () => label.Text = "There"), ("a color", () => label.Color = SKColors.Red), ("a place", () => label.Offset = Vector2.One),
            ("a task", () => label.StartTask(Twice())), ("a tween", () => Tween.Fade(label, .5f, .02f)), ("a posted action", () => headless.Stage.Post(() => { })),
        ];
        foreach (var (what, act) in changes)
        {
            act();
            headless.Step();
            // The step after a change must leave the stage awake; `Rests` then gives it ten frames
            // to settle again.
            Assert.False(headless.Stage.IsAtRest, what);
            Assert.True(Rests(), what);
        }
        var clock = scene.Add(new Clock());
        // What `Clock` draws depends on the time, so no painted frame stays valid.
        Assert.False(Rests());
        clock.Destroy();
        Assert.True(Rests());
        scene.Add(new Odd());
        // `Odd` overrides `OnStep`, which may change something in any frame, so the stage can't
        // rest.
        Assert.False(Rests());
        var cover = headless.Stage.Scenes.Add(new Cover());
        // The opaque cover hides the scene behind it, so `Odd` no longer keeps the stage awake. At
        // half opacity below, the scene shows through and counts again.
        Assert.True(Rests());
        cover.Alpha = .5f;
        Assert.False(Rests());

        bool Rests()
        {
            for (var frame = 0; frame < 10; frame++)
            {
                headless.Step();
                // Paints just while the stage asks for it, and frees the picture at once.
                if (!headless.Stage.IsAtRest) headless.Render().Dispose();
            }
            return headless.Stage.IsAtRest;
        }

        static IEnumerator Twice()
        {
            // One wait is short enough for the task to end within the ten frames of `Rests`.
            yield return null;
        }
    }

    private sealed class Cover : View
    {
        public Cover() => Anchor = Anchor.Fill;

        /// <summary>
        /// Promises that nothing behind this view shows through, which holds only at full `Alpha`;
        /// the stage has to check that itself.
        /// </summary>
        protected override bool IsOpaque => true;
    }

    private sealed class Clock : View
    {
        protected override void Draw(SKCanvas canvas) => canvas.RotateDegrees((float)FrameTime.Now);
    }

    /// <summary>Throws when it loses the focus, destroys a sibling, and has another method named OnStep.</summary>
    private sealed class Odd : View
    {
        public View? Sibling { get; init; }

        public int Steps { get; private set; }

        protected internal override void OnStep() => OnStep(1);

        /// <summary>
        /// It throws on gaining the focus as well, so `Stage.Focus` has to cope with that too.
        /// </summary>
        protected internal override void OnFocusChanged(bool focused) => throw new InvalidOperationException("A view may fail");

        protected internal override void OnDestroy() => Sibling?.Destroy();

        /// <summary>
        /// Called from the callback alone, so `Steps` equals the number of frames that reached the
        /// view.
        /// </summary>
        private void OnStep(int count) => Steps += count;
    }

    private sealed class Listener : View
    {
        public readonly List<string> Heard = [];
        public bool Fails;

        public Listener()
        {
            TakesPointer = true;
            Width = Height = 50;
        }

        protected internal override void OnCreate() => Hear("create");

        protected internal override void OnDestroy() => Hear("destroy");

        protected internal override void OnHover(bool over) => Hear("hover");

        private void Hear(string what)
        {
            // Throws before it records, so the list of a failing listener stays empty.
            if (Fails) throw new InvalidOperationException("A view may fail");
            Heard.Add(what);
        }
    }

    [Fact]
    public void A_task_started_within_a_frame_continues_in_the_next()
    {
        using var headless = new Headless();
        var view = headless.Stage.Scenes.Add(new View());
        var steps = 0;
        headless.Stage.Post(() => view.StartTask(Count()));
        headless.Step();
        // The posted action runs within the step and takes the task to its first `yield`. Resuming
        // it in the same frame would already give 2.
        Assert.Equal(1, steps);
        headless.Step();
        Assert.Equal(2, steps);

        IEnumerator Count()
        {
            while (++steps < 9) yield return null;
        }
    }

    [Fact]
    public void A_click_reaches_the_topmost_view_through_scaled_parents()
    {
        using var headless = new Headless(2560, 1440);
        var below = new Target { Width = 100, Height = 100 };
        // Its parent doubles it around the top left corner, so it covers 200 by 200 from x 50 on.
        var above = new Target { Width = 100, Height = 100 };
        headless.Stage.Scenes.Children =
        [
            below,
            new View { X = 50, Width = 100, Height = 100, Scale = new Vector2(2), Origin = Vector2.Zero, Children = [above] },
        ];
        headless.Step();
        headless.Stage.Input.Down(new Vector2(40, 10));
        headless.Stage.Input.Up(new Vector2(40, 10));
        headless.Stage.Input.Down(new Vector2(240, 190));
        headless.Stage.Input.Up(new Vector2(900, 10));
        Assert.Equal((1, 1), (below.Downs, above.Downs));
        // The second release, at x 900, is far outside `above`, but goes to the view that took the
        // press.
        Assert.Equal((1, 1), (below.Ups, above.Ups));
    }

    private sealed class Target : View
    {
        public int Downs;
        public int Ups;

        public Target() => TakesPointer = true;

        protected internal override bool OnPointerDown(Pointer pointer)
        {
            Downs++;
            // True takes the press, so that the matching release comes here wherever the pointer
            // is by then.
            return true;
        }

        protected internal override void OnPointerUp(Pointer pointer) => Ups++;
    }
}
