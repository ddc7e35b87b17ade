using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Ui;

public sealed class ProgressBarTests : IDisposable
{
    private const string Goal = "<color=#FFFFFFAA><size=70%> / 10";

    private readonly Headless _headless = new();
    private readonly UIProgressBar _bar;

    public ProgressBarTests() => _bar = _headless.Stage.Scenes.Add(new UIProgressBar());

    public void Dispose() => _headless.Dispose();

    [Theory]
    [InlineData(7, "7" + Goal, .7f)]
    [InlineData(12, "12", 1)]
    public void The_goal_goes_when_it_is_reached(int progress, string text, float filled)
    {
        _bar.SetValueProgress(progress, 10);
        Assert.Equal((text, filled), (_bar.Text, _bar.Filled));
    }

    [Theory]
    [InlineData(.3f, "30%")]
    [InlineData(1.7f, "100%")]
    public void A_share_is_a_percentage(float progress, string text)
    {
        _bar.SetPercentageProgress(progress);
        Assert.Equal(text, _bar.Text);
    }

    [Fact]
    public void The_number_runs_on_when_the_bar_is_full()
    {
        _bar.StartTask(_bar.AnimateValueProgress(0, 11, 10, 1));
        _bar.StartTask(_bar.AnimateValueProgress(0, 3, 10, 1)); // Dropped, since one runs already
        _headless.RunUntil(() => _bar.Filled >= 1);
        Assert.True(_bar.isAnimating);
        _headless.Run(1);
        Assert.Equal(("11" + Goal, 1f), (_bar.Text, _bar.Filled));
    }
}
