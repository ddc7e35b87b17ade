/*
 * Sets a progress against a goal of 10 on a bar in a headless stage. Below the goal the text also
 * names the goal; at 12 only the number remains and the fill stays at 1.
 */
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
    public void The_goal_disappears_when_it_is_reached(int progress, string text, float filled)
    {
        _bar.SetValueProgress(progress, 10);
        Assert.Equal((text, filled), (_bar.Text, _bar.Filled));
    }
}
