/*
 * Tests the choice of difficulty and playstyle for the list of songs: the rule by which a press
 * changes a range, the popup that returns the filter, and the slider with two ends. The rule is
 * called directly, while popup and slider get clicks and pointer moves on a headless stage.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Ui;

public sealed class FilterTests : IDisposable
{
    private readonly Headless _headless = new();

    public void Dispose() => _headless.Dispose();

    /// <summary>
    /// The range before is 3 to 6. A press on 4 is one away from 3 and two from 6, so the lower end
    /// moves; 5 moves the upper. A press on an end brings the other one to it, as with 3 and 6.
    /// </summary>
    [Theory]
    [InlineData(2, 2, 6)]
    [InlineData(7, 3, 7)]
    [InlineData(4, 4, 6)]
    [InlineData(5, 3, 5)]
    [InlineData(3, 3, 3)]
    [InlineData(6, 6, 6)]
    public void A_pressed_difficulty_moves_the_nearer_end(int pressed, int min, int max) =>
        Assert.Equal(new SongDifficulty(min, max), SongsFilterPopup.Press(new SongDifficulty(3, 6), pressed));

    [Fact]
    public void The_filter_that_comes_back_keeps_what_was_not_asked_for()
    {
        var answers = new List<(SongsListFilterInfo Filter, bool HasChanged)>();
        var popup = _headless.Stage.Scenes.Add(new SongsFilterPopup { filterDone = (filter, changed) => answers.Add((filter, changed)) });
        popup.StartTask(popup.Show(new SongsListFilterInfo(GuitarPlaystyle.Plectrum, new SongDifficulty(0, 9), 27, 4), FilterType.Both));
        // The range 0 to 9 is cut to 1 to 8 on showing, before a frame has passed.
        Assert.Equal((1, 8), (popup.minDifficulty, popup.maxDifficulty));
        _headless.Run(.5);
        Click("3");
        Click("Fingerstyle");
        Click("OK");
        Assert.True(answers[0].HasChanged);
        // 3 is nearer to 1 than to 8, so the lower end moved. The 4 was never touched and must
        // come back.
        Assert.Equal((GuitarPlaystyle.Fingerstyle, new SongDifficulty(3, 8), 4), (answers[0].Filter.playstyle, answers[0].Filter.difficulty, answers[0].Filter.levelUpDifficulty));
    }

    [Fact]
    public void The_ends_of_a_range_meet_but_never_pass()
    {
        var slider = _headless.Stage.Scenes.Add(new RangeSlider(1, 8) { Width = 724, Y = 100 });
        var heard = new List<(int, int)>();
        slider.onValueChanged = (min, max) => heard.Add((min, max));
        slider.SetValue(3, 6);
        _headless.Step();
        var input = _headless.Stage.Input;
        input.Down(new(212, 120)); // On the ball at 3
        input.Move(new(700, 120));
        input.Up(new(700, 120));
        // The lower end is dragged far beyond 6 and stops there. There is one message only:
        // SetValue isn't reported, and neither is letting go.
        Assert.Equal([(6, 6)], heard);
    }

    private void Click(string words)
    {
        _headless.Click(words);
        _headless.Run(.4);
    }
}
