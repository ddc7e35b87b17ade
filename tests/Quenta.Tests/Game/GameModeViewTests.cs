/*
 * Checks how GameModeView turns its mode and counter into the values that the highway draws. The
 * view and the tests share one HighwayState: a test calls the view, steps the stage so that the
 * view can animate, and reads the state.
 */
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class GameModeViewTests : IDisposable
{
    private readonly Headless _headless = new();
    private readonly HighwayState _highway = new();
    private readonly GameModeView _view;

    /// <summary>
    /// The view has to be on the stage, because the steps of the stage drive its animation.
    /// </summary>
    public GameModeViewTests() => _view = _headless.Stage.Scenes.Add(new GameModeView(_highway));

    public void Dispose() => _headless.Dispose();

    /// <summary>
    /// Play starts full and can be lost, so at 40 the missing .6 appears as Fail. The other modes
    /// start empty and have no threat.
    /// </summary>
    [Theory]
    [InlineData(GameModeView.Mode.Play, 1, .4f, .6f)]
    [InlineData(GameModeView.Mode.Practice, 0, .4f, 0)]
    [InlineData(GameModeView.Mode.Drill, 0, .4f, 0)]
    public void The_charge_moves_to_its_value_and_the_rest_shows_as_a_threat(GameModeView.Mode mode, float before, float charge, float fail)
    {
        _view.SetMode(mode);
        Assert.Equal((before, 0f), (_highway.Charge, _highway.Fail));
        _view.SetCounter(40);
        _headless.Run(4);
        Assert.Equal((charge, fail), (_highway.Charge, _highway.Fail));
    }

    /// <summary>
    /// From 1 towards .4, the distance of .6 shrinks to .48, .384 and .3072, which gives .88, .784
    /// and .7072. Two half frames must lead to the same values as one whole frame.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_sixtieth_of_a_second_covers_a_fifth_of_the_distance(int frames)
    {
        _view.SetMode(GameModeView.Mode.Play);
        _view.SetCounter(40);
        foreach (var drawn in (float[])[.88f, .784f, .7072f])
        {
            for (var i = 0; i < frames; i++) _headless.Step(1 / 60.0 / frames);
            Assert.Equal(drawn, _highway.Charge, 4);
        }
        // Success skips the rest of the way: a single step goes from .7072 to exactly .4.
        _view.SetSuccess();
        _headless.Step();
        Assert.Equal((.4f, true), (_highway.Charge, _highway.IsPassed));
    }

    /// <summary>
    /// Setting the mode again ends listening and refills the charge at once, without a step in
    /// between.
    /// </summary>
    [Fact]
    public void The_charge_is_hidden_while_the_piece_is_played_to_the_player()
    {
        _view.SetMode(GameModeView.Mode.Play);
        _view.SetListenMode();
        _headless.Step();
        Assert.Equal((0f, true), (_highway.Charge, _highway.IsListening));
        _view.SetMode(GameModeView.Mode.Play);
        Assert.Equal((1f, false), (_highway.Charge, _highway.IsListening));
    }
}
