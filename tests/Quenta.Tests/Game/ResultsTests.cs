/*
 * Shows the results of a song on a stage without a window and checks marks, praise, stars and the
 * way on. Show puts a result into GameInfo and then adds a GameOverController, which gets no
 * arguments. Records of earlier runs come from VadPlayerPrefs, so a test that needs one stores it
 * before it calls Show. The installation is disposed last, after the stage.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Game;

public sealed class ResultsTests : IDisposable
{
    /// <summary>
    /// Two tracks of the same song: what was won on one must not show up on the other.
    /// </summary>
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
    public void Mark_the_modes_that_were_won_on_the_played_track(SongType played, int score, int won)
    {
        // The record belongs to the chords. The same score therefore gives one mark after the
        // rhythm track, and none after the melody.
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = Chords, play = 100, score = score }, AnnotationScoreType.SongPlay);
        Assert.Equal(won, Show(played).Find<ModesWon>()!.All().OfType<Mark>().Count(mark => mark.Active));
    }

    /// <summary>A song that the results call mastered has its mark there, and on the card in the menu.</summary>
    [Theory]
    [InlineData(18999, "", 1)]
    [InlineData(19000, "Mastered!", 2)]
    [InlineData(19500, "Perfected!", 2)]
    public void Call_a_song_mastered_when_its_mark_is_shown(int score, string praise, int won)
    {
        var run = new RunState { Setup = new RunSetup { Piece = new Annotation { Id = Melody } } };
        // Stored the way a run stores it, with all of the song played; the results and the card
        // both have to find this record.
        VadPlayerPrefs.PatchAnnotationScore(ScoreRecords.OfSong(run, 100, score), AnnotationScoreType.SongPlay);
        var results = Show(SongType.Melody, score);
        // Joined rather than searched, so that praise which appears twice, or both kinds at once,
        // fails as well. Without praise, the result is empty: 18999 is one point short of it.
        Assert.Equal(praise, string.Concat(results.All().OfType<Label>().Select(label => label.Text).Where(text => text is "Mastered!" or "Perfected!")));
        Assert.Equal(won, Marks(results.Find<ModesWon>()!));

        // The card is a second view of the same record. It must agree with the results, or the
        // player would see a song as mastered in one place and not in the other.
        var card = _headless.Stage.Scenes.Add(new PlayChoices());
        card.Show(ContentOffer.OfSong(new SongViewInfo(APIClientSingleton.Instance.GetAnnotationById(Melody), 1, SongDisplayType.Melody)));
        Assert.Equal(won, Marks(card));

        static int Marks(View view) => view.All().OfType<Mark>().Count(mark => mark.Active);
    }

    [Theory]
    [InlineData(GameMode.PlayByEar, 3)]
    [InlineData(GameMode.Memory, 1)]
    public void Show_one_icon_instead_of_stars_for_songs_from_memory(GameMode mode, int stars)
    {
        Assert.Equal(stars, Show(SongType.Melody, mode: mode).All().OfType<AwardStar>().Count());
    }

    /// <summary>To the next challenge, or to the other songs.</summary>
    [Theory]
    [InlineData(NavigationInfo.View.HerosJourney, 20000, "gameover_lets_go")]
    [InlineData(NavigationInfo.View.HerosJourney, 18000, "gameover_play_song")]
    [InlineData(NavigationInfo.View.SongsList, 20000, "gameover_show_songs_list")]
    [InlineData(NavigationInfo.View.SongsList, 18000, "gameover_play_song")]
    [InlineData(NavigationInfo.View.SongsList, 18000, "gameover_show_songs_list", Key.Escape)]
    [InlineData(NavigationInfo.View.SongsList, 20000, "gameover_show_songs_list", Key.Escape)]
    public void Enter_continues_after_a_perfect_result(NavigationInfo.View from, int score, string way, Key key = Key.Enter)
    {
        // Listens before the results open, as the last event is compared and none may be missed.
        var told = ToldEvents.Listen();
        NavigationInfo.displayView = from;
        Show(SongType.Melody, score);
        // The key comes after five seconds, when the results have been on the stage for a while.
        _headless.Run(5);
        _headless.Press(key);
        // Enter repeats the song after 18000 points and moves on after 20000. Escape goes to the
        // list of songs with either score.
        Assert.Equal(way, told.Names.Last());
    }

    private GameOverController Show(SongType played, int score = 18000, GameMode mode = GameMode.Normal)
    {
        // The catalogue holds both tracks, although the result refers to the melody; the played
        // type alone tells which of them it was.
        var catalogue = Items.Catalogue([.. Items.Item(Melody), .. Items.Item(Chords)]);
        GameInfo.SetGameOverInfo(new GameOverInfo(catalogue.GetAnnotationById(Melody), played, score, 10, 0, 0, 0, 0) { Mode = mode });
        return _headless.Stage.Scenes.Add(new GameOverController());
    }
}
