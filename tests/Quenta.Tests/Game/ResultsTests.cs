using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Game;

public sealed class ResultsTests : IDisposable
{
    private const string Melody = "song.1.annotation.0", Chords = "song.1.annotation.1";

    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData(SongType.Melody, 18000, 0)]
    [InlineData(SongType.Rhythm, 18000, 1)]
    [InlineData(SongType.Rhythm, 19000, 2)]
    public void Marks_the_modes_in_which_the_played_track_is_won(SongType played, int score, int won)
    {
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = Chords, play = 100, score = score }, AnnotationScoreType.SongPlay);
        Assert.Equal(won, Show(played).Find<ModesWon>()!.All().OfType<Mark>().Count(mark => mark.Active));
    }

    [Theory]
    [InlineData(GameMode.PlayByEar, 3)]
    [InlineData(GameMode.Memory, 1)]
    public void Songs_by_heart_have_one_sign_in_place_of_the_stars(GameMode mode, int stars)
    {
        Assert.Equal(stars, Show(SongType.Melody, mode: mode).All().OfType<AwardStar>().Count());
    }

    [Theory]
    [InlineData(20000, true)]
    [InlineData(18000, false)]
    public void On_the_course_Enter_leads_on_from_what_can_not_be_played_better(int score, bool goesOn)
    {
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        Show(SongType.Melody, score);
        _headless.Run(5);
        _headless.Press(Key.Enter);
        Assert.Equal(goesOn, NavigationInfo.LetsGoAutoStart);
    }

    private GameOverController Show(SongType played, int score = 18000, GameMode mode = GameMode.Normal)
    {
        var catalogue = Items.Catalogue([.. Items.Item(Melody), .. Items.Item(Chords)]);
        GameInfo.SetGameOverInfo(new GameOverInfo(catalogue.GetAnnotationById(Melody), played, score, 10, 0, 0, 0, 0) { Mode = mode });
        return _headless.Stage.Scenes.Add(new GameOverController());
    }
}
