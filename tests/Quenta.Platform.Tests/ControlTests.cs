/*
 * Drives buttons, a slider, a switch and a text field with simulated input and checks what their
 * callbacks report. Each test builds its own Headless, adds controls to the stage's scenes and
 * sends presses, moves and keys through Stage.Input. A Step comes before pointer input, because
 * layout must first give the controls their bounds. The callbacks write to a local counter, string
 * or list, so the assertions see the number and order of calls as well as the final state.
 */
using System.Numerics;

namespace Quenta.Platform.Tests;

public class ControlTests
{
    [Fact]
    public void A_button_is_clicked_once_where_it_was_pressed()
    {
        using var headless = new Headless();
        var clicks = 0;
        var button = headless.Stage.Scenes.Add(new Button { X = 100, Width = 100, Height = 50, Clicked = () => clicks++ });
        headless.Step();
        var input = headless.Stage.Input;

        input.Down(new Vector2(101, 1));
        headless.Run(.2);
        Assert.True(button.IsPressed);
        input.Up(new Vector2(101, 1));
        Assert.Equal(1, clicks);

        // The second click of a double click.
        headless.Run(.1);
        input.Down(new Vector2(101, 1), clicks: 2);
        input.Up(new Vector2(101, 1));
        Assert.Equal(1, clicks);

        // A full second separates the next press from the double click, so a missing click below
        // comes from leaving the button and not from quick repetition.
        headless.Run(1);
        input.Down(new Vector2(150, 20));
        // The button spans x from 100 to 200, so 300 is outside: the move alone ends the pressed
        // look, and the release out there is no click.
        input.Move(new Vector2(300, 20));
        Assert.False(button.IsPressed);
        input.Up(new Vector2(300, 20));
        input.Down(new Vector2(150, 20));
        input.CancelAll();
        Assert.Equal(1, clicks);

        button.Usable = false;
        input.Down(new Vector2(150, 20));
        input.Up(new Vector2(150, 20));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_button_can_be_focused_and_clicked_by_keyboard()
    {
        using var headless = new Headless();
        var clicked = "";
        headless.Stage.Scenes.Children =
        [
            new Button { Clicked = () => clicked += "a" },
            new Button { Clicked = () => clicked += "b", Usable = false },
            new Button { Clicked = () => clicked += "c" },
            new Button { Clicked = () => clicked += "<", Shortcut = Key.Escape },
        ];
        headless.Step();
        var input = headless.Stage.Input;
        // Nothing has the focus yet and no button has Enter as its shortcut, so this press adds
        // nothing.
        input.Press(new KeyPress(Key.Enter));
        input.Press(new KeyPress(Key.Tab));
        input.Press(new KeyPress(Key.Enter));
        input.Press(new KeyPress(Key.Enter, IsRepeat: true));
        // Tab passes over the unusable "b" and reaches "c". The repeated Enter before it added no
        // second "a".
        input.Press(new KeyPress(Key.Tab));
        input.Press(new KeyPress(Key.Space));
        input.Press(new KeyPress(Key.Escape));
        Assert.Equal("ac<", clicked);
    }

    [Fact]
    public void A_slider_reports_only_real_changes_and_lets_a_list_scroll()
    {
        using var headless = new Headless();
        var log = new List<string>();
        var slider = new Slider
        {
            Value = 5, Max = 10, Whole = true, Width = 220, Height = 44, Inset = 10,
            Changed = value => log.Add($"{value}"),
        };
        var scroll = headless.Stage.Scenes.Add(new ScrollView { Width = 300, Height = 100, Content = new Column { Children = [slider, new View { Height = 500 }] } });
        headless.Step();
        var input = headless.Stage.Input;

        // The inset leaves a track from x = 10 to 210, so one whole step is 20 wide. 112 gives 5.1
        // and 118 gives 5.4, both still 5 and unreported; 133 gives 6.15, reported as 6; 900 is
        // held at the maximum, 10.
        input.Down(new Vector2(112, 20));
        input.Move(new Vector2(118, 20));
        input.Move(new Vector2(133, 20));
        input.Move(new Vector2(900, 90));
        input.Up(new Vector2(900, 90));
        Assert.Equal(["6", "10"], log);

        log.Clear();
        // A value set by code is limited to the range, so 22 becomes 10, and it isn't reported.
        slider.Value = 22;
        Assert.Empty(log);

        // This drag starts on the slider but goes upwards, so the list takes it and the value
        // stays 10. The finger travels 30 in all, yet the list ends at 20: the first 10 don't
        // scroll.
        input.Down(new Vector2(20, 40));
        input.Move(new Vector2(20, 30));
        input.Move(new Vector2(20, 10));
        Assert.Equal((10, 20), (slider.Value, scroll.Position));
    }

    [Fact]
    public void A_switch_reports_only_real_changes()
    {
        using var headless = new Headless();
        var log = new List<bool>();
        var toggle = headless.Stage.Scenes.Add(new Switch { Changed = log.Add });
        // Setting the state that the switch already has must add nothing to the log; only the two
        // clicks change it, first to true and then to false.
        toggle.IsOn = false;
        toggle.Click();
        toggle.IsOn = true;
        toggle.Click();
        Assert.Equal([true, false], log);
    }

    [Fact]
    public void A_text_field_edits_as_people_expect()
    {
        using var headless = new Headless();
        string? submitted = null;
        var page = headless.Stage.Scenes.Add(new Button { Width = 300, Height = 300 });
        var field = page.Add(new TextField { Width = 200, Height = 30 });
        field.Submitted = () => submitted = field.Text;
        headless.Step();
        var input = headless.Stage.Input;
        input.Down(Vector2.One);
        input.Up(Vector2.One);
        input.Text("hello big wörld");
        Press(Key.Backspace);
        // The caret jumps before "wörl", then the same jump with Shift selects "big ", which the
        // cut moves to the clipboard.
        Press(Key.Left, command: true);
        Press(Key.Left, command: true, shift: true);
        Press(Key.X, command: true);
        Assert.Equal(("hello wörl", "big "), (field.Text, Device.System.Clipboard));
        Press(Key.End);
        Press(Key.V, command: true);
        input.Text("👍🏽 a");
        Assert.Equal("hello wörlbig 👍🏽 a", field.Text);
        // Two steps left pass "a" and the space. The emoji consists of two code points, a hand and
        // a skin tone, and Backspace must remove both at once; the two spaces left over stood on
        // either side of it.
        Press(Key.Left);
        Press(Key.Left);
        Press(Key.Backspace);
        Assert.Equal("hello wörlbig  a", field.Text);

        // The page must not take letters for commands, and Enter belongs to the field.
        Press(Key.Space);
        Press(Key.Enter);
        Assert.Equal(field.Text, submitted);

        field.IsMasked = true;
        // Selecting works in a masked field, but copying must leave the clipboard as it was. The
        // selection is still there, so "x" replaces the whole text.
        Press(Key.A, command: true);
        Press(Key.C, command: true);
        Assert.Equal("big ", Device.System.Clipboard);
        input.Text("x");
        Assert.Equal("x", field.Text);

        void Press(Key key, bool command = false, bool shift = false) => input.Press(new KeyPress(key, Shift: shift, Command: command));
    }
}
