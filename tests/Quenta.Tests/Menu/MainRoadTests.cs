using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Game;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>What a player does every day: choose a song, hear it, play it for a while, and see how far that has led.</summary>
public sealed class MainRoadTests : IDisposable
{
    private const string Song = "song.2744.annotation.0";

    private readonly Evening _evening = new();

    public void Dispose() => _evening.Dispose();

    [Fact]
    public void Half_a_practice_shows_in_the_list()
    {
        Scenes.Register(nameof(VadScene.Menu), () => new MenuController());
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        FrameTasks.Start(VadSceneManager.Instance.LoadMenuSceneIfNeeded());
        _evening.Stage.Step();
        VadSceneManager.Instance.SetMenuSceneActive();
        _evening.Stage.Run(1);
        Assert.Equal(0, Tile().Find<Tail>()!.Value);

        _evening.Stage.Click("Rain, Rain, Go Away");
        _evening.Stage.Run(1);
        _evening.Stage.Click("Practice");
        _evening.Press(Key.Enter);
        _evening.Stage.Run(2);
        _evening.Press(Key.Enter);
        _evening.PlayUntil(() => false, 20);
        _evening.Press(Key.Escape);
        _evening.Stage.Run(1);
        _evening.Stage.Click("Exit");
        Assert.True(_evening.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.Menu)!.Enabled, 30));
        _evening.Stage.Run(1);

        var progress = VadPlayerPrefs.GetPracticeScore(Song);
        Assert.InRange(progress, 5, 99);
        Assert.Equal(progress / 100f, Tile().Find<Tail>()!.Value);
        Assert.NotNull(_evening.Stage.Stage.FindWords($"{GameInfo.currentXP} XP"));
        Assert.InRange(GameInfo.currentXP, 3, 10);
    }

    private SongView Tile() => _evening.Stage.Stage.Find<SongView>()!;
}
