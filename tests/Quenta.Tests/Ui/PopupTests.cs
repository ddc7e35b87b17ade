/*
 * Tests popups on a headless stage: how they move, what keys and clicks do meanwhile, and what
 * remains after an interruption. The constructor adds one hidden popup with content of 200 × 100
 * in the middle of the stage; tests that need a second one add it above. Show and Hide act at
 * once, whereas the animated calls need stage time, so the tests run the stage for part of an
 * animation to interfere or for longer to see the end. isShowing, isAnimating and the content's
 * offset or scale tell the result.
 */
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Ui;

public sealed class PopupTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly VadPopup _popup;

    public PopupTests()
    {
        _popup = _headless.Stage.Scenes.Add(new VadPopup
        {
            ContentView = new View { Anchor = Anchor.Middle, Width = 200, Height = 100 },
        });
        _headless.Step();
    }

    private View Content => _popup.ContentView!;

    public void Dispose() => _headless.Dispose();

    /// <summary>
    /// The numbers are sides of the stage, with y growing downwards: where the content comes from,
    /// then where it goes. RightToLeft comes from the right (1, 0) and also leaves there, while
    /// Left comes from the right and leaves to the left (-1, 0).
    /// </summary>
    [Theory]
    [InlineData(VadPopupAnimationMode.RightToLeft, 1, 0, 1, 0)]
    [InlineData(VadPopupAnimationMode.Left, 1, 0, -1, 0)]
    [InlineData(VadPopupAnimationMode.LeftToRight, -1, 0, -1, 0)]
    [InlineData(VadPopupAnimationMode.Right, -1, 0, 1, 0)]
    [InlineData(VadPopupAnimationMode.UpToDown, 0, -1, 0, -1)]
    [InlineData(VadPopupAnimationMode.DownToUp, 0, 1, 0, 1)]
    public void A_popup_slides_in_from_outside_and_leaves_to_its_side(VadPopupAnimationMode mode, int inX, int inY, int outX, int outY)
    {
        _popup.animationMode = mode;
        _popup.ShowAnimated();
        Assert.Equal(new Vector2(inX, inY), Side());
        _headless.Run(.4);
        Assert.Equal(Vector2.Zero, Content.Offset);
        Assert.True(_popup is { isShowing: true, isAnimating: false });

        var left = Vector2.Zero;
        // The side is taken at the moment of hiding. If onHidden were never called, the zero from
        // above would stay and match none of the cases.
        _popup.onHidden = () => left = Side();
        _popup.HideAnimated();
        _headless.Run(.4);
        Assert.Equal(new Vector2(outX, outY), left);
        Assert.True(_popup is { isShowing: false, isAnimating: false } && !Content.Active);

        // The side of the stage behind which the content is.
        Vector2 Side()
        {
            var place = Content.Bounds;
            place.Offset(Content.Offset.X, Content.Offset.Y);
            // Only content that is wholly outside counts; as long as a part can be seen, the side
            // is 0.
            return new Vector2(place.Left >= 1280 ? 1 : place.Right <= 0 ? -1 : 0, place.Top >= 720 ? 1 : place.Bottom <= 0 ? -1 : 0);
        }
    }

    [Fact]
    public void The_default_animation_overshoots_once_and_settles()
    {
        _popup.ShowAnimated();
        var largest = 0f;
        for (var i = 0; i < 30; i++)
        {
            // Measured before each step, so the peak is caught whichever frame it falls on. The
            // content grows to almost 1.2 and ends at exactly 1.
            largest = Math.Max(largest, Content.Scale.X);
            _headless.Step();
        }
        Assert.InRange(largest, 1.19f, 1.2f);
        Assert.Equal(Vector2.One, Content.Scale);
    }

    [Fact]
    public void Resizing_the_window_leaves_no_trace_of_a_popup_in_the_one_below()
    {
        _popup.Backdrop = new OutOfFocus();
        var upper = _headless.Stage.Scenes.Add(new SmallPopup { Title = "Above" });
        // The same scene is drawn twice, once with a second popup open during the resize. Both
        // pictures must be equal byte for byte.
        Assert.Equal(Resized(isCovered: false), Resized(isCovered: true));

        byte[] Resized(bool isCovered)
        {
            _headless.Stage.Resize(1280, 720);
            _popup.Show();
            if (isCovered) upper.Show();
            _headless.Step();
            _headless.Stage.Resize(1000, 800);
            _headless.Run(.1);
            // Closed before the drawing, so that only a trace left in the lower popup could make a
            // difference.
            upper.Hide();
            _headless.Step();
            using var picture = _headless.Render();
            // Leaves the popup hidden, so the second call starts from the same state as the first.
            _popup.Hide();
            return picture.Bytes;
        }
    }

    [Fact]
    public void A_request_during_an_animation_is_ignored()
    {
        _popup.ShowAnimated();
        // Comes in the middle of the opening and is dropped, not put off: a second later the popup
        // is still there.
        _popup.HideAnimated();
        _headless.Run(1);
        Assert.True(_popup.isShowing && _popup.ContentViewIsActive());
    }

    [Fact]
    public void Clicks_are_blocked_only_during_an_animation_that_someone_waits_for()
    {
        var pressed = false;
        Content.Add(new Pad(() => pressed = true));
        _popup.StartTask(_popup.ShowAnimatedCoroutine());
        // The task has begun the animation at once, so the click is blocked without a frame in
        // between.
        Assert.False(Press());
        // A refused request must not leave the blocker on, and neither must one that nobody waits for anymore.
        _popup.StartTask(_popup.HideAnimatedCoroutine());
        _headless.Run(.5);
        Assert.True(Press());
        var hide = _popup.StartTask(_popup.HideAnimatedCoroutine());
        _headless.Step();
        // Stops only the waiting. The popup still finishes hiding, and the blocker must be gone
        // when it is shown again.
        hide.Stop();
        _headless.Run(.5);
        Assert.Equal((false, false), (_popup.isShowing, _popup.isAnimating));
        _popup.Show();
        _headless.Run(.5);
        Assert.True(Press());

        bool Press()
        {
            // Reset for each click, so that an earlier one can't count.
            pressed = false;
            _headless.Stage.Input.Down(new Vector2(640, 360));
            _headless.Stage.Input.Up(new Vector2(640, 360));
            return pressed;
        }
    }

    [Fact]
    public void Each_press_of_Escape_closes_one_popup_however_fast()
    {
        var upper = _headless.Stage.Scenes.Add(new SmallPopup());
        // Nothing is open yet, so this press must not be kept and close a popup later.
        _headless.Press(Key.Escape);
        _popup.Show();
        upper.Show();
        _headless.Press(Key.Escape);
        _headless.Run(.05);
        // A key held down sends repeats; they must not close the lower popup, which only a new
        // press may do.
        _headless.Stage.Input.Press(new KeyPress(Key.Escape, IsRepeat: true));
        Assert.Equal((true, false), (_popup.isShowing, _popup.isAnimating));
        // Follows .05 s after the first press, when the upper popup may still be closing.
        _headless.Press(Key.Escape);
        _headless.Run(.5);
        Assert.False(_popup.isShowing || upper.isShowing);
    }

    [Fact]
    public void Escape_also_works_on_a_popup_that_is_still_opening()
    {
        _popup.ShowAnimated();
        _headless.Run(.1);
        // Unlike a call of HideAnimated, which is dropped during an animation, Escape must lead to
        // a closed popup.
        _headless.Press(Key.Escape);
        _headless.Run(1);
        Assert.False(_popup.isShowing);
        // The Escape has been used up and must not close the popup at its next opening.
        _popup.ShowAnimated();
        _headless.Run(1);
        Assert.True(_popup.isShowing);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_animation_on_a_page_that_was_hidden_is_completed(bool comes)
    {
        _popup.animationMode = VadPopupAnimationMode.Left;
        if (!comes) _popup.Show();
        (comes ? (Action)_popup.ShowAnimated : _popup.HideAnimated)();
        _headless.Run(.1);
        // A hidden page gets no frames for its animations, so the popup would be stuck halfway if
        // nothing completed it.
        _headless.Stage.Scenes.Active = false;
        _headless.Run(.1);
        _headless.Stage.Scenes.Active = true;
        _headless.Run(.2);
        Assert.Equal((comes, comes, false), (_popup.isShowing, _popup.ContentViewIsActive(), _popup.isAnimating));
        // The offset counts only for a popup that has come; for one that has left, the factor 0
        // takes it out of the comparison.
        Assert.Equal(Vector2.Zero, Content.Offset * (comes ? 1 : 0));
    }

    [Fact]
    public void Enter_presses_the_main_button()
    {
        var answers = new List<string>();
        var popup = _headless.Stage.Scenes.Add(new SmallPopup
        {
            Controls = [new QuietButton("Not now") { Clicked = () => answers.Add("not now") }, new PushButton("Yes") { Clicked = () => answers.Add("yes") }],
        });
        // The popup is still hidden, so its buttons must not hear the key.
        _headless.Press(Key.Enter);
        popup.Show();
        // Pressed right after the opening, this is ignored too, so a key meant for the page before
        // can't answer the popup.
        _headless.Press(Key.Enter);
        Assert.Empty(answers);
        _headless.Run(.5);
        _headless.Press(Key.Enter);
        // Enter has pressed "Yes", although it is the second button. Tab then moves to "Not now",
        // and Enter presses that one.
        _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        Assert.Equal(["yes", "not now"], answers);
    }

    [Fact]
    public void The_player_is_told_once_that_nothing_can_be_saved()
    {
        using var installation = new Installation();
        var disk = new Disk();
        Device.Settings = disk;
        CoroutineSingleton.Instance.StartTask(SavingTrouble.Watch());
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Quenta can't save"));
        // One second without saving is too short for a message, even 15 s later. Only when the
        // trouble lasts does it appear.
        disk.IsFull = true;
        _headless.Run(1);
        disk.IsFull = false;
        _headless.Run(15);
        Assert.Null(_headless.Stage.FindWords("Quenta can't save"));
        disk.IsFull = true;
        _headless.Run(15);
        Assert.NotNull(_headless.Stage.FindWords("Quenta can't save"));
        _headless.Click("OK");
        // The disk is still full here, yet the message must not come back.
        _headless.Run(1);
        Assert.Null(_headless.Stage.FindWords("Quenta can't save"));
    }

    private sealed class Disk : MemorySettings
    {
        public bool IsFull { set => CanSave = !value; }
    }

    private sealed class Pad : View
    {
        private readonly Action _pressed;

        public Pad(Action pressed)
        {
            _pressed = pressed;
            Anchor = Anchor.Fill;
            TakesPointer = true;
        }

        /// <summary>
        /// Returning true marks the press as taken.
        /// </summary>
        protected override bool OnPointerDown(Pointer pointer)
        {
            _pressed();
            return true;
        }
    }
}
