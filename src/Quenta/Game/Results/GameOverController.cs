/*
 * Presents the stored result of a song and leads on to practice, the menu or the next challenge.
 * The constructor builds the whole view tree behind a cover, with the later parts transparent.
 * OnStart then runs FadeInScene, which removes the cover, plays the awards if there is a result,
 * and fades in the rest. The buttons start coroutines that close the cover, load the next scene
 * and unload this one at the end.
 */
using System.Collections;
using System.Numerics;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The results of a song, from <see cref="GameInfo.gameOverInfo"/>, and buttons to continue.</summary>
public sealed class GameOverController : Scene
{
    private const float BetweenStars = .35f;
    private const float CountSeconds = .8f;

    /// <summary>
    /// Without a result, the title is empty, practice is inactive, the score stays a dash and no
    /// award is played.
    /// </summary>
    private readonly GameOverInfo? _result = GameInfo.gameOverInfo;

    /// <summary>The track that was played, which may be the chords of the song.</summary>
    private readonly Annotation? _played;
    private readonly UITransitionOverlay _cover = new();
    private readonly AudioSource _source;
    private readonly AudioClip? _starSound = Sounds.Read("sounds/effects/star.ogg");
    private readonly Label _praise = new("", Look.TypeTitle) { Wrap = false, Alpha = 0 };
    private readonly Label _score = new("-", Look.TypeTitle with { Size = 2 * Look.TypeTitle.Size, LineHeight = .8f }) { Wrap = false };
    private readonly View _total;

    /// <summary>Appears after the last star.</summary>
    private readonly View[] _rest;
    private readonly AwardStar[] _stars;
    private readonly PushButton _back;
    /// <summary>
    /// Decides both the text of the sign-up button and whether the form opens as a login.
    /// </summary>
    private readonly bool _hasAccount = LoginController.HasLostLogin;
    private readonly QuietButton _signUp;

    public GameOverController()
    {
        _source = Own(new AudioSource());
        _signUp = new QuietButton(_hasAccount ? Localized.String("LOGIN_AGAIN", "Log in again") : Localized.String("LOGIN_CREATE_ACCOUNT", "Create Account"), Icon.UserPlus)
        {
            // The menu loads a stored login, but a piece can be started without it.
            Active = BackendClient.IsAvailable && !GameInfo.isLoggedIn && (_hasAccount || !VadPlayerPrefs.HasLogin()), Clicked = SignUp,
        };
        // A rhythm result carries the annotation of the song, so its chord track is looked up
        // under a separate id. If there is none, the song's annotation is used. This stays null
        // just when there is no result.
        _played = _result is { songType: SongType.Rhythm } ? APIClientSingleton.Instance.FindAnnotationById(APIClient.getRhythmTrackId(_result.annotation.Id)) ?? _result.annotation : _result?.annotation;
        // Normal, Mastery and PlayByEar have three stars, other modes one icon of their own. A
        // missing result doesn't match the pattern and also gets three. AnimateSuccess and ToGo
        // recognize the single icon by the length of 1.
        _stars = _result is { Mode: var mode and not (GameMode.Normal or GameMode.Mastery or GameMode.PlayByEar) }
            ? [Star(Icon.Of(mode), 640, 158, 144)]
            : [Star(Icon.Star, 466, 184, 108), Star(Icon.Star, 640, 158, 144), Star(Icon.Star, 814, 184, 108)];
        // After a perfect result, the main button continues: to the next challenge, or to the other songs.
        var isPerfect = _result is not null && Award.ToGo(_result.totalScore) == 0;
        var isOnCourse = NavigationInfo.displayView == NavigationInfo.View.HerosJourney;
        // The three isMain conditions exclude each other, so one button gets the Enter key:
        // practice below the perfect score, otherwise the next challenge on the course, or back
        // elsewhere.
        _back = Way(NavigationInfo.NameOf(NavigationInfo.displayView), OnBackButtonPressed, isMain: isPerfect && !isOnCourse);
        var again = Way(Localized.String("ACTION_PRACTICE", "Practice"), Practice, isMain: !isPerfect);
        var next = Way(Localized.String("GAME_OVER_NEXT_CHALLENGE", "Next challenge"), OnLetsGoPressed, isMain: isPerfect && isOnCourse);
        (_back.Icon, again.Icon, again.Active, next.IconAfter) = (Icon.CaretLeft, Icon.Restart, _result is not null, Icon.CaretRight);
        View toGo, counts, modes, ways;
        Children =
        [
            new ResultScenery(),
            new View
            {
                Anchor = Anchor.Middle, Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Overflow = 0,
                Children =
                [
                    .. _stars,
                    new Column { Anchor = Anchor.Top, Y = 262, Align = Align.Center, Children = [_praise, new Label(Title(), Look.TypeBody) { Color = Look.TextSoft, Wrap = false }] },
                    toGo = ToGo(),
                ],
            },
            new Row
            {
                Anchor = Anchor.BottomEdge, Margin = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, 176), Align = Align.End,
                Children =
                [
                    counts = Third(new HitCounts(_result)),
                    _total = Third(_score, Caption(Localized.String("GAME_OVER_SCORE", "Score"))),
                    modes = Third(new ModesWon(_played?.Id ?? ""), Caption(Mastery(), isWon: true)),
                ],
            },
            ways = new Row
            {
                Anchor = Anchor.Bottom, Y = -Look.SpaceSection, Gap = Look.SpacePart,
                Children =
                [
                    _signUp,
                    _back,
                    again,
                    next,
                ],
            },
            _cover,
        ];
        // Progress in the player's own scores isn't stored, so no mode would ever have a check mark.
        modes.Visible = _played?.Id.StartsWith(VadPlayerPrefs.PassingPiece, StringComparison.Ordinal) != true;
        _cover.Show();
        // Four of these views are assigned inside the tree above, so the list can't be made
        // earlier. FadeInScene brings their alpha back to 1.
        _rest = [_total, toGo, counts, modes, ways];
        foreach (var view in _rest) view.Alpha = 0;
    }

    /// <summary>
    /// Opens the form over the results, so the player stays in this scene. After a login, the
    /// button has to be switched off here, because its Active state was worked out once, in the
    /// constructor.
    /// </summary>
    private void SignUp()
    {
        var form = Add(new LoginController());
        form.onBackButtonPressed = form.Destroy;
        form.onLoggedIn = () =>
        {
            _signUp.Active = false;
            form.Destroy();
        };
        form.Show(showKeyboard: true, isLogin: _hasAccount);
    }

    /// <summary>
    /// Escape clicks the back button and so takes the same way as a pointer. Other keys are left
    /// unhandled.
    /// </summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        _back.Click();
        return true;
    }

    protected override void OnStart() => StartTask(FadeInScene());

    private IEnumerator FadeInScene()
    {
        yield return Wait.Seconds(.1);
        yield return _cover.AnimateHide(.4f);
        // Runs after the cover is gone, so that it doesn't hide the first star, and ends before
        // the other views appear.
        if (_result is not null) yield return AnimateSuccess(_result);
        foreach (var view in _rest) Tween.Fade(view, 1, Look.TimeMove, Ease.SmoothStep);
    }

    /// <summary>Shows the stars one by one while the score counts up, and then the text and the voice of the last one.</summary>
    private IEnumerator AnimateSuccess(GameOverInfo result)
    {
        yield return Wait.Seconds(.2);
        // The total comes in ahead of the other views, so that the player can see it count.
        Tween.Fade(_total, 1, Look.TimeMove, Ease.SmoothStep);
        // Not awaited, so the score counts for .8 seconds while the stars light up at about 0, .35
        // and .7. When the eased t is .5, a score of 10000 reads 5000; at 1 it is complete.
        Tween.Run(CountSeconds, t => _score.Text = Localized.Grouped((int)(t * result.totalScore)), Ease.SmoothStep, this);
        // The first limit is 0, so a score from 0 up earns at least one award, which the index
        // [^1] below relies on. There are three limits and three stars, so i stays within _stars.
        Award[] awards = _stars.Length == 1 ? [Award.OfMode] : [.. Award.OfScore(result.totalScore, result.previousTotalScore)];
        for (var i = 0; i < awards.Length; i++)
        {
            _source.PlayOneShot(_starSound);
            _stars[i].LightUp();
            // Also waits after the last star, which puts the praise .35 seconds behind it.
            yield return Wait.Seconds(BetweenStars);
        }
        // OfScore goes through the limits from the first star up, so the last award is the highest
        // one reached.
        _praise.Text = awards[^1].Praise;
        _praise.Alpha = 1;
        // Runs on its own, so that loading the voice delays neither the bounce nor the views that
        // follow.
        StartTask(Speak(awards[^1].Voice));
        _praise.Bounce(1.2f);
    }

    /// <summary>
    /// Result is read after the load has been awaited. The voice shares its source with the star
    /// sounds.
    /// </summary>
    private IEnumerator Speak(string path)
    {
        var voice = Voices.Load(path);
        yield return voice;
        _source.PlayOneShot(voice.Result, Voices.Volume);
    }

    /// <summary>
    /// Leaves displayView as it is, so it still matches the name on the button. OnLetsGoPressed
    /// sets it to the course instead.
    /// </summary>
    private void OnBackButtonPressed()
    {
        VadFirebase.LogEvent("gameover_show_songs_list");
        StartTask(ShowMainMenu());
    }

    /// <summary>Returns to the menu, which starts the next challenge of the course at once.</summary>
    private void OnLetsGoPressed()
    {
        VadFirebase.LogEvent("gameover_lets_go");
        // These static values outlive the scene and are set before ShowMainMenu loads the menu.
        NavigationInfo.LetsGoAutoStart = true;
        UITransitionOverlay.ShowDefaultArt();
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        StartTask(ShowMainMenu());
    }

    /// <summary>Starts practice of the same song, to improve the next result.</summary>
    private void Practice()
    {
        // Relies on a result: without one, the button that calls this is inactive. _played is then
        // not null either.
        var type = _result!.songType;
        VadFirebase.LogEvent(type == SongType.Rhythm ? "gameover_play_chords_song" : "gameover_play_song", "annotation_id", _played!.Id);
        // Passes the played track and not the song's annotation, so that practice after a chord
        // result is on the chords again.
        GameInfo.SetSelectedAnnotation(_played, PlayMode.Practice, PlayType.Normal, type, onlyDrills: false, drillId: null, learnObj: null);
        StartTask(LoadGameScene());
    }

    /// <summary>
    /// The cover closes first to hide the change. This scene goes last, after the game has loaded,
    /// because it started this coroutine.
    /// </summary>
    private IEnumerator LoadGameScene()
    {
        yield return _cover.AnimateShow(.4f);
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        yield return VadSceneManager.Instance.LoadGameScene();
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOver);
    }

    /// <summary>
    /// The same order as in LoadGameScene, with one more step: the menu is made active before this
    /// scene is unloaded. The sleep timeout goes back to the system, which undoes the setting made
    /// for the game.
    /// </summary>
    private IEnumerator ShowMainMenu()
    {
        yield return _cover.AnimateShow(.4f);
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(0);
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.GameOver);
    }

    /// <summary>
    /// Joins the two parts with a dot, as in "Song · Arrangement", or gives the title alone if the
    /// second part is empty. Escaping comes last and covers the joined text.
    /// </summary>
    private string Title()
    {
        var (title, about) = SongTitle.Of(_result?.annotation.DisplyName ?? "");
        return RichText.Escape(about.Length == 0 ? title : $"{title} · {about}");
    }

    /// <summary>
    /// The main button gets the Enter key, so a row should have one at most.
    /// </summary>
    private static PushButton Way(string text, Action clicked, bool isMain) =>
        isMain ? new PushButton(text) { Clicked = clicked, Shortcut = Key.Enter } : new QuietButton(text) { Clicked = clicked };

    private static AwardStar Star(Icon icon, float x, float y, float size) => new(icon, size) { X = x, Y = y, Pivot = new Vector2(.5f, .515f) };

    /// <summary>Shows the missing points below the next star.</summary>
    private Label ToGo()
    {
        // 0 stands for no result, a single mode icon or a full set of stars. The label is then
        // inactive, and the first star merely gives it a position.
        var missing = _result is null || _stars.Length == 1 ? 0 : Award.ToGo(_result.totalScore);
        // Limits and _stars have the same order, so the index of the first limit above the score
        // is that of the next star. With points missing, such a limit exists and the index can't
        // be -1. A score of 0 has passed the first limit, so the label goes below the middle star.
        var next = _stars[missing > 0 ? Array.FindIndex(Award.Limits, limit => limit > _result!.totalScore) : 0];
        return new Label(Localized.Format("GAME_OVER_TO_GO", "{0} to go", Localized.Grouped(missing)), Look.TypeLabel)
        {
            X = next.X, Y = next.Y + 64, Pivot = new Vector2(.5f, 0), Color = Look.TextSoft, Wrap = false, Active = missing > 0,
        };
    }

    /// <summary>
    /// The equal Grow gives the three columns the same share of the row, which keeps the score
    /// between the counts and the modes.
    /// </summary>
    private static Column Third(params View[] lines) => new() { Grow = 1, Align = Align.Center, Gap = Look.SpaceNear, Children = lines };

    private static Label Caption(string text, bool isWon = false) => new(text, Look.TypeLabel) { Color = isWon ? Look.Success : Look.TextSoft, Wrap = false };

    /// <summary>
    /// The higher limit is tested first, because a perfected score also passes the lower one. A
    /// missing result matches neither and gives an empty caption.
    /// </summary>
    private string Mastery() => _result?.totalScore switch
    {
        >= GameScoreObject.PerfectedScoreLimit => Localized.String("SONG_PERFECTED", "Perfected!"),
        >= GameScoreObject.MasteredScoreLimit => Localized.String("SONG_MASTERED", "Mastered!"),
        _ => "",
    };
}
