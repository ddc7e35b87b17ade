/*
 * Checks that the middle of the sounding string lies under the middle of the open tab's label,
 * although the stage was resized while the page was inactive.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Ui;

public class TabBarTests
{
    [Theory]
    [InlineData(0, "General")]
    [InlineData(1, "Account")]
    public void The_string_vibrates_under_the_open_tab_even_if_the_window_was_resized_meanwhile(int tab, string name)
    {
        using var headless = new Headless();
        var bar = new TabBar("General", "Account");
        var page = headless.Stage.Scenes.Add(new Scene { Children = [bar] });
        headless.Run(.1);
        page.Active = false;
        headless.Stage.Resize(1600, 720);
        headless.Run(.1);
        page.Active = true;
        bar.Open = tab;
        headless.Run(1);
        var label = headless.Stage.FindWords(name)!;
        var shown = bar.Find<SoundingString>()!;
        // Both middles are compared in stage coordinates, with a tolerance of 1.
        Assert.Equal(label.ToStage(new(label.Size.Width / 2, 0)).X, (shown.From + shown.To) / 2, 1f);
    }
}
