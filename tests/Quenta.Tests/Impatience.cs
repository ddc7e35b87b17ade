using System.Numerics;
using Quenta.Platform;

namespace Quenta.Tests;

/// <summary>Actions of impatient players: double clicks, several keys at once, and switches to other windows.</summary>
internal static class Impatience
{
    private static readonly Key[] Keys = [Key.Escape, Key.Enter, Key.Enter, Key.Space, Key.Tab];

    /// <summary>Presses something at least once a second, which is too fast to read a question.</summary>
    public static void Act(Random random, Headless stage)
    {
        switch (random.Next(5))
        {
            case 0:
                stage.Stage.SendFocus(false);
                stage.Run(random.NextDouble() * .2);
                stage.Stage.SendFocus(true);
                stage.Press(Key.Tab);
                break;
            case 1 or 2:
                for (var i = random.Next(2, 4); i > 0; i--)
                {
                    stage.Press(Keys[random.Next(Keys.Length)]);
                    stage.Run(random.NextDouble() * .05);
                }
                break;
            default:
                var top = stage.Stage.All().LastOrDefault(static view => view is { IsShown: true, TrapsFocus: true }) ?? stage.Stage;
                var buttons = top.All().OfType<Button>().Where(static button => button.IsShown).ToArray();
                if (buttons.Length == 0) break;
                var button = buttons[random.Next(buttons.Length)];
                Click(stage, button.ToStage(new Vector2(button.Size.Width, button.Size.Height) / 2), random.Next(1, 4), .05 + random.NextDouble() * .3);
                break;
        }
        stage.Run(random.NextDouble() * .3);
    }

    /// <summary>No view takes clicks while it is nearly transparent, and none traps the focus while it is invisible or off the screen.</summary>
    public static void AssertNothingIsUnseen(Stage stage)
    {
        const float seen = .05f;
        Assert.DoesNotContain(stage.All(), view =>
        {
            if (!view.IsShown || !(view.TakesPointer || view.TrapsFocus)) return false;
            var alpha = 1f;
            for (var parent = view; parent is not null; parent = parent.Parent) alpha *= parent.Alpha;
            var place = view.ToStage(default);
            var isAside = Math.Abs(place.X) >= stage.Width || Math.Abs(place.Y) >= stage.Height;
            return view.TrapsFocus ? alpha < seen || isAside : alpha is > 0 and < seen;
        });
    }

    private static void Click(Headless stage, Vector2 place, int clicks, double between)
    {
        stage.Stage.Input.Move(place);
        for (var click = 1; click <= clicks; click++)
        {
            stage.Stage.Input.Down(place, clicks: click);
            stage.Step();
            stage.Stage.Input.Up(place);
            stage.Run(between);
        }
    }
}
