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

        // The second half of a double click.
        headless.Run(.1);
        input.Down(new Vector2(101, 1), clicks: 2);
        input.Up(new Vector2(101, 1));
        Assert.Equal(1, clicks);

        headless.Run(1);
        input.Down(new Vector2(150, 20));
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
    public void A_button_is_reached_and_clicked_by_keys()
    {
        using var headless = new Headless();
        var clicked = "";
        headless.Stage.Scenes.Children =
        [
            new Button { Clicked = () => clicked += "a" },
            new Button { Clicked = () => clicked += "b", Usable = false },
            new Button { Clicked = () => clicked += "c" },
        ];
        headless.Step();
        var input = headless.Stage.Input;
        input.Press(new KeyPress(Key.Enter));
        input.Press(new KeyPress(Key.Tab));
        input.Press(new KeyPress(Key.Enter));
        input.Press(new KeyPress(Key.Enter, IsRepeat: true));
        input.Press(new KeyPress(Key.Tab));
        input.Press(new KeyPress(Key.Space));
        Assert.Equal("ac", clicked);
    }
}
