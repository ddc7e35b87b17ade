/*
 * Checks which view receives a key, a click or typed text when views overlap, open, close or
 * disappear. The tests build small scenes in a Headless, where later children lie above earlier
 * ones, and log which callbacks run. Many results depend on time: a press that follows another too
 * quickly, or that reaches a popup which has only just opened, is ignored. The calls to Run
 * therefore belong to what is tested, and changing their lengths can change the results.
 */
using System.Numerics;

namespace Quenta.Platform.Tests;

public class InputTests
{
    private sealed class Listener(string name, List<string> log) : View
    {
        public bool Uses = true;

        /// <summary>
        /// Logs each key it is asked about, even one it passes on, so the log shows the whole
        /// route. Returning true ends the route.
        /// </summary>
        protected internal override bool OnKey(KeyPress key)
        {
            log.Add(name);
            return Uses;
        }
    }

    [Fact]
    public void Keys_go_to_the_focus_then_to_the_topmost_view_and_never_below_a_popup()
    {
        using var headless = new Headless();
        var log = new List<string>();
        Listener page, focused, popup;
        headless.Stage.Scenes.Children =
        [
            page = new Listener("page", log) { Children = [focused = new Listener("focused", log) { Focusable = true, Uses = false }] },
            popup = new Listener("popup", log) { TrapsFocus = true, Uses = false, Active = false },
            new Listener("above", log) { Uses = false },
        ];
        // The focused view is asked first and declines, then its parent uses the key, so "above"
        // isn't asked although it is on top.
        headless.Stage.Focus(focused);
        headless.Press(Key.Enter);
        Assert.Equal(["focused", "page"], log);

        log.Clear();
        popup.Active = true;
        // Gives the popup time to open, since one that has just appeared ignores input.
        headless.Run(.5);
        headless.Press(Key.Enter);
        // The page would use the key, but the route ends at the popup even though the popup
        // declines it.
        Assert.Equal(["above", "popup"], log);

        log.Clear();
        popup.Active = false;
        // Without a focus the views are asked from top to bottom, children before their parent.
        // The inactive popup is left out.
        headless.Stage.Focus(null);
        page.Uses = false;
        headless.Press(Key.Escape);
        Assert.Equal(["above", "focused", "page"], log);
    }

    [Fact]
    public void A_popup_takes_the_focus_and_gives_it_back()
    {
        using var headless = new Headless();
        TextField field;
        Button close;
        View popup;
        headless.Stage.Scenes.Children = [field = new TextField(), popup = new View { TrapsFocus = true, Active = false, Children = [close = new Button()] }];
        field.Focus();
        popup.Active = true;
        // The popup has taken the focus from the field but nothing in it is focused yet, so this
        // text goes nowhere. Closing the popup returns the focus without another call to Focus.
        headless.Stage.Input.Text("lost");
        headless.Press(Key.Tab);
        Assert.True(close.HasFocus);
        popup.Active = false;
        headless.Stage.Input.Text("typed");
        Assert.Equal("typed", field.Text);
    }

    [Fact]
    public void A_press_on_a_view_that_disappears_does_nothing()
    {
        using var headless = new Headless();
        var clicks = 0;
        var button = headless.Stage.Scenes.Add(new Button { Width = 50, Height = 50, Clicked = () => clicks++ });
        headless.Step();
        headless.Stage.Input.Down(Vector2.One);
        // Becoming inactive ends the press, so neither the release nor the return of the button
        // may complete a click.
        button.Active = false;
        headless.Stage.Input.Up(Vector2.One);
        button.Active = true;
        Assert.False(button.IsPressed);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Typed_text_goes_only_where_the_player_sees_it()
    {
        using var headless = new Headless();
        var page = headless.Stage.Scenes.Add(new View());
        var field = page.Add(new TextField());
        field.Focus();
        // Hiding the page only holds text back and keeps the focus, so "b" arrives once it is
        // visible again. Deactivating it drops the focus, so "c" is lost.
        page.Visible = false;
        headless.Stage.Input.Text("a");
        page.Visible = true;
        headless.Stage.Input.Text("b");
        page.Active = false;
        page.Active = true;
        headless.Stage.Input.Text("c");
        Assert.Equal("b", field.Text);
    }

    /// <summary>A button that puts another one in its place, like a row that opens a list.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("finger")]
    [InlineData("Enter")]
    public void A_double_click_counts_only_for_the_view_under_its_first_click(string by)
    {
        using var headless = new Headless();
        var pressed = "";
        var input = headless.Stage.Input;
        Button last = new() { Width = 50, Height = 50, Active = false, Clicked = () => pressed += "b" };
        // The callback refers to this variable, so it has to be assigned before the button is
        // created.
        Button first = null!;
        first = new()
        {
            Width = 50, Height = 50,
            Clicked = () =>
            {
                pressed += "a";
                (first.Active, last.Active) = (false, true);
                headless.Stage.Focus(last);
            },
        };
        headless.Stage.Scenes.Children = [first, last];
        headless.Run(1);
        headless.Stage.Focus(first);
        // Three presses, .09 seconds apart: the first swaps the buttons, and the other two meet
        // the new one, which must ignore them as parts of the same gesture.
        for (var press = 1; press <= 3; press++)
        {
            Press(press);
            headless.Run(.09);
        }
        Assert.Equal("a", pressed);
        headless.Run(1);
        // The mouse still reports a growing click count, but after a second's pause even a fourth
        // click is a new one for this button.
        Press(by == "mouse" ? 4 : 1);
        Assert.Equal("ab", pressed);

        void Press(int clicks)
        {
            if (by == "Enter")
            {
                headless.Press(Key.Enter);
                return;
            }
            // The mouse keeps one id and counts its clicks; each touch gets a new id and a count
            // of 1, so the count alone can't reveal a double tap. The place also moves by one each
            // time, as a hand would.
            var id = by == "mouse" ? StageInput.Mouse : clicks;
            input.Down(new Vector2(20 + clicks), id, by == "mouse" ? clicks : 1);
            input.Up(new Vector2(20 + clicks), id);
        }
    }

    /// <summary>Five pages, each with a back button in the same place.</summary>
    [Theory]
    [InlineData(.15, "1 2 3 ")]
    [InlineData(.35, "1 2 3 4 ")]
    public void Fast_clicks_go_back_through_pages_and_a_double_click_goes_back_once(double pause, string closed)
    {
        using var headless = new Headless();
        var pressed = "";
        // Added in reverse, so page 1 lies on top and each closed page uncovers the next number.
        foreach (var page in Enumerable.Range(1, 5).Reverse())
        {
            var back = headless.Stage.Scenes.Add(new Button { Width = 50, Height = 50, Shortcut = Key.Escape });
            back.Clicked = () =>
            {
                pressed += $"{page} ";
                back.Active = false;
            };
        }
        headless.Run(1);
        for (var click = 1; click <= 4; click++)
        {
            headless.Stage.Input.Down(new Vector2(10), clicks: click);
            headless.Stage.Input.Up(new Vector2(10));
            headless.Run(pause);
            // At .15 seconds the second click is taken as part of a double click and closes
            // nothing; the third and fourth close pages 2 and 3. At .35 seconds each of the four
            // clicks closes a page.
            if (click == 2 && pause < .3) Assert.Equal("1 ", pressed);
        }
        Assert.Equal(closed, pressed);
    }

    [Fact]
    public void An_opening_popup_ignores_clicks_and_the_page_beside_it_does_not()
    {
        using var headless = new Headless();
        var pressed = "";
        View popup;
        headless.Stage.Scenes.Children =
        [
            new Button { Width = 50, Height = 50, Clicked = () => pressed += "page " },
            popup = new View { X = 100, Active = false, Children = [new Button { Width = 50, Height = 50, Shortcut = Key.Enter, Clicked = () => pressed += "popup " }] },
        ];
        headless.Run(1);
        // The assignment runs from right to left, so the popup already traps the focus when it
        // becomes active.
        popup.Active = popup.TrapsFocus = true;
        Press();
        headless.Run(.4);
        Press();
        // The first round reaches only the page. In the second, Enter triggers the popup's
        // shortcut, the page takes its click, and the popup's click is ignored because it follows
        // Enter at once.
        Assert.Equal("page popup page ", pressed);

        void Press()
        {
            headless.Step();
            headless.Press(Key.Enter);
            foreach (var place in new Vector2[] { new(10), new(110, 10) })
            {
                headless.Stage.Input.Down(place);
                headless.Stage.Input.Up(place);
            }
        }
    }
}
