/*
 * Presents a piece, lesson or exercise with its preview, and starts it through PlayFlow. The
 * Configure methods build an Offer and pass it to Open, which sets the way and mode and then calls
 * Follow, or Start for automatic play. _offer is what is wanted and _shown what the popup
 * displays; Move is the loop that brings _shown in line, one animation at a time. Closing clears
 * _offer and lets the same loop hide the popup. The chosen mode is also handed to GameModes, so it
 * has to be reset on closing.
 */
using System.Collections;
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using Quenta.Ui.Animation;

namespace Quenta.Menu;

/// <summary>
/// Opens a piece, a lesson or an exercise: it is heard at once, and starts in the way that the player chooses. What was asked for
/// last is shown, also when the popup was still moving then.
/// </summary>
public sealed class SelectedContentViewPopup : DetailPopup
{
    private const float SmallestTitle = .6f;
    private const float Bounce = 1.06f;
    private const float TimeToBounce = .2f;

    /// <summary>The button is almost as wide as the popup, so it can't grow by much.</summary>
    private const float BounceOfStart = 1.03f;

    /// <summary>All lessons sound like this.</summary>
    private const string LessonRecording = "ambiant.mp3";

    /// <summary>
    /// Entry i belongs to button i of _modes, which is built from this array.
    /// </summary>
    private static readonly GameMode[] Modes = [GameMode.Normal, GameMode.Mastery, GameMode.Memory, GameMode.Speed, GameMode.SuperSpeed, GameMode.Insanity];
    /// <summary>
    /// Has to match the order of the three buttons written out in the constructor: Practice is
    /// entry 1 and the second button.
    /// </summary>
    private static readonly PlayMode[] Ways = [PlayMode.Drill, PlayMode.Practice, PlayMode.Play];

    private readonly PlayFlow _flow;
    private readonly ContentPreview _preview;
    private readonly Spotlight _light;

    private readonly SongArtView _art;
    private readonly Head _level = new("");
    private readonly Label _title = new("", Look.TypeTitle) { MaxLines = 1, SmallestZoom = SmallestTitle };
    private readonly Label _about = new("", Look.TypeLabel) { Color = Look.TextSoft, MaxLines = 1 };
    private readonly IconView _trackIcon = new();
    private readonly Label _trackName = new("", Look.TypeStrong);
    private readonly Tail _progress = new() { Grow = 1 };
    private readonly Label _progressWords = new("", Look.TypeStrong);
    private readonly Row _track;
    private readonly Row _modes;
    private readonly Row _ways;
    private readonly StartButton _start = new(Localized.String("ACTION_GO", "Go"), Icon.Play) { Rest = 1 };

    private Offer? _offer;
    /// <summary>
    /// Changed only by Move and Reset, and null as soon as hiding begins. During a change it can
    /// differ from _offer.
    /// </summary>
    private Offer? _shown;
    private bool _isAside;
    private FrameTask? _moving;
    private GameMode _mode;
    private PlayMode _way;

    public SelectedContentViewPopup(PlayFlow flow, ContentPreview preview, Spotlight light) : this(flow, preview, light, new SongArtView { ClipRadius = 0 })
    {
    }

    private SelectedContentViewPopup(PlayFlow flow, ContentPreview preview, Spotlight light, SongArtView art) : base(art)
    {
        (_flow, _preview, _light, _art) = (flow, preview, light, art);
        // The spotlight brings the night, and leaves the page in use.
        Backdrop = new View();
        ContentView!.Cached = true;
        ContentView.Overflow = Look.Shadow.Reach;
        preview.Looped = () => StartTask(_start.BounceUp(BounceOfStart, TimeToBounce));
        _start.Clicked = Start;
        Heading = [_level, new Column { Grow = 1, Children = [_title, _about] }];
        Body =
        [
            _track = new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_trackIcon, _trackName, _progress, _progressWords] },
            _modes = new Row { Justify = Justify.Between, Children = [.. Modes.Select(ButtonOf)] },
            _ways = new Row
            {
                Gap = Look.SpaceNear,
                Children =
                [
                    ButtonOf(PlayMode.Drill, Localized.String("ACTION_DRILLS", "Drills"), Icon.Target),
                    ButtonOf(PlayMode.Practice, Localized.String("ACTION_PRACTICE", "Practice"), Icon.Metronome),
                    ButtonOf(PlayMode.Play, Localized.String("ACTION_PLAY", "Play"), GameInfo.currentInstrument == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar),
                ],
            },
            _start,
        ];
    }

    /// <summary>The popup is about to go.</summary>
    public Action? onClosed { get; set; }

    /// <summary>Gets the keys that the popup has no use for, such as the arrows.</summary>
    public Func<KeyPress, bool>? KeyPassedOn { get; set; }

    /// <summary>Makes room for something that belongs to the piece, such as its drills, and comes back.</summary>
    public bool IsAside
    {
        set
        {
            if (value == _isAside) return;
            // _offer stays as it is, so coming back shows the same piece with the way and mode
            // still chosen.
            _isAside = value;
            if (value) _preview.Stop();
            else if (_offer is not null) _preview.Play(_offer.Heard, _offer.Recording);
            Follow();
        }
    }

    /// <summary>Without a mode the player chooses it himself.</summary>
    public void ConfigureForSong(SongViewInfo song, GameMode? gameMode = null) => Open(new Offer(song.annotation, song.annotation, song.customLevel)
    {
        Song = song, Mode = gameMode ?? GameMode.Normal, HasAllModes = gameMode is null,
    });

    /// <param name="autoPlay">Starts at once, without showing anything.</param>
    public void ConfigureForLesson(string annotationId, HJChallenge challenge, bool autoPlay)
    {
        var lesson = APIClientSingleton.Instance.GetAnnotationById(annotationId);
        Open(new Offer(lesson, lesson, lesson.Difficulty) { Challenge = challenge, Recording = LessonRecording }, autoPlay);
    }

    /// <inheritdoc cref="ConfigureForLesson"/>
    public void ConfigureForExercise(string annotationId, HJChallenge challenge, GameMode speed, bool autoPlay)
    {
        var exercise = APIClientSingleton.Instance.GetAnnotationById(annotationId);
        // The last drill is heard in place of the exercise: with drills a, b, c it is c. An empty
        // or missing list falls through to the exercise itself.
        var heard = exercise.Drills is [.., var last] ? APIClientSingleton.Instance.GetAnnotationById(last) : exercise;
        Open(new Offer(exercise, heard, exercise.Difficulty) { Challenge = challenge, Mode = speed }, autoPlay);
    }

    public override void OnCloseButtonPressed() => CloseButtonPressed();

    public void CloseButtonPressed()
    {
        // The game reads the mode that is forgotten here.
        if (_offer is null || _flow.IsLeaving || !IsActive) return;
        _offer = null;
        _preview.Stop();
        GameModes.Choose(GameMode.Normal);
        NavigationInfo.LetsGo = false;
        GameInfo.currentHerosJourneyChallengeId = "";
        // Comes before Follow: if the callback opens another piece, Move goes on to that one
        // instead of hiding the popup.
        onClosed?.Invoke();
        Follow();
    }

    /// <summary>Is gone at once, and forgets what it showed.</summary>
    public void Reset()
    {
        // Both are cleared, so a Move that is still running stops at its next check instead of
        // showing the popup again. Neither onClosed nor the mode is touched here.
        _offer = _shown = null;
        _isAside = false;
        _preview.Stop();
        Hide();
    }

    protected override bool OnKey(KeyPress key) => base.OnKey(key) || KeyPassedOn?.Invoke(key) == true;

    private ModeButton ButtonOf(GameMode mode) => new(GameModes.NameOf(mode), SongIcons.Of(mode)) { Clicked = () => Choose(mode) };

    private WayButton ButtonOf(PlayMode way, string name, Icon icon) => new(name, icon, VadColorUtility.GetPlayModeColor(way)) { Clicked = () => Choose(way) };

    private void Open(Offer offer, bool autoPlay = false)
    {
        _offer = offer;
        _isAside = false;
        Choose(PlayMode.Drill);
        Choose(offer.Mode);
        if (autoPlay)
        {
            // Relies on _offer and the mode set above. Preview and Follow are skipped, so the
            // popup isn't brought in.
            Start();
            return;
        }
        _preview.Play(offer.Heard, offer.Recording);
        Follow();
    }

    private void Start()
    {
        if (_offer is not { } offer) return;
        // A challenge goes first, so the way matters only for songs. The mode isn't an argument,
        // because Choose has already handed it to GameModes.
        if (offer.Challenge is { } challenge) _flow.Challenge(challenge);
        else if (_way == PlayMode.Drill) _flow.Drills(offer.Annotation, offer.SongType);
        else if (_way == PlayMode.Practice) _flow.Practice(offer.Annotation, offer.SongType);
        else _flow.Play(offer.Annotation, offer.SongType);
    }

    private void Choose(PlayMode way)
    {
        _way = way;
        for (var i = 0; i < Ways.Length; i++) ((WayButton)_ways.Children[i]).IsPicked = Ways[i] == way;
        _start.Tone = VadColorUtility.GetPlayModeColor(way);
    }

    private void Choose(GameMode mode)
    {
        _mode = mode;
        GameModes.Choose(mode);
        // While another piece is still on screen, its progress isn't redrawn for the new mode;
        // Fill does it once the new one is shown.
        if (_shown == _offer) ShowProgress();
    }

    /// <summary>Moves until it shows what is wanted.</summary>
    private void Follow()
    {
        // One task is enough: a running Move reads _offer and _isAside again after each animation,
        // so a request made meanwhile isn't lost. Two would fight over the same popup.
        if (_moving is null or { IsDone: true }) _moving = StartTask(Move());
    }

    private IEnumerator Move()
    {
        // Example: the popup shows A, is closed, and B is opened while it is still hiding. _shown
        // is null by then, so the next check finds B, fills the popup and shows it. Offers are
        // records and compare by value, so asking for an equal one again causes no animation.
        while (_shown != (_isAside ? null : _offer))
        {
            // Read before _shown is replaced: a visible popup only bounces, a hidden one has to
            // come in.
            var wasShown = _shown is not null;
            _shown = _isAside ? null : _offer;
            if (_shown is null)
            {
                yield return HideAnimatedCoroutine();
                continue;
            }
            // Needs _shown, which ShowProgress reads, and comes before the animation, whose
            // direction StandAside sets.
            Fill(_shown);
            if (wasShown) yield return ContentView!.BounceUp(Bounce, TimeToBounce);
            else yield return ShowAnimatedCoroutine();
        }
    }

    private void Fill(Offer offer)
    {
        var annotation = offer.Annotation;
        (_title.Text, _about.Text) = Escaped(SongTitle.Of(offer.Challenge is null ? annotation.Inline.DisplayName : APIClientSingleton.Instance.getAnnotationName(annotation.Id)));
        _art.Id = SongView.ArtOf(annotation);
        _art.Motif = offer.Challenge is null ? null : Motif.Strings;
        _art.Tone = _progress.Tone = _level.Tone = Look.Level(offer.Level);
        _level.Text = offer.Level.ToString();
        _level.TextColor = Look.On(_level.Tone);
        // Only songs have a track and a choice of ways; lessons and exercises start as challenges.
        _track.Active = _ways.Active = offer.Song is not null;
        // A mode that the course has chosen stands alone.
        _modes.Active = offer.HasAllModes || offer.Mode != GameMode.Normal;
        for (var i = 0; i < Modes.Length; i++)
        {
            // With HasAllModes the six buttons are visible and usable. An exercise in
            // GameMode.Speed shows just that one button, and not as usable.
            _modes.Children[i].Active = offer.HasAllModes || Modes[i] == offer.Mode;
            ((ModeButton)_modes.Children[i]).Usable = offer.HasAllModes;
        }
        ShowProgress();
        StandAside();
    }

    private void ShowProgress()
    {
        // Done before the song check, because an exercise can show a mode button too.
        for (var i = 0; i < Modes.Length; i++) ((ModeButton)_modes.Children[i]).IsPicked = Modes[i] == _mode;
        if (_shown?.Song is not { } song) return;
        var isRhythm = song.IsRhythm || VadPlayerPrefs.spacialRhythmAnnotationIds.Contains(song.annotation.Id);
        _trackIcon.Icon = SongIcons.StyleOf(song);
        _trackIcon.Active = _trackIcon.Icon is not null;
        _trackName.Text = isRhythm ? Localized.String("RHYTHM", "Rhythm") : Localized.String("MELODY", "Melody");
        _trackName.Active = GameInfo.currentInstrument != Instrument.Piano;

        // Scores and drills follow song.IsRhythm, not isRhythm above. A piece that is only in
        // spacialRhythmAnnotationIds is labelled Rhythm but keeps its own id and its ordinary
        // drills.
        var id = song.IsRhythm ? APIClient.getRhythmTrackId(song.annotation.Id) : song.annotation.Id;
        var drills = song.IsRhythm ? song.annotation.RhythmDrills : song.annotation.Drills;
        var score = SongProgress.GetAnnotationScoreMerged(id);
        var progress = SongProgress.GetSongProgressFromScore(_mode, score, drills);
        _progress.MoveTo(progress.GetTrackProgress());
        _progressWords.Text = progress.Words;
        _progressWords.Active = progress.Words.Length > 0;
        // The score was read once and is judged for each mode in turn; 99 in practiceProgress
        // isn't done yet, 100 is.
        for (var i = 0; i < Modes.Length; i++) ((ModeButton)_modes.Children[i]).IsDone = SongProgress.GetSongProgressFromScore(Modes[i], score, drills).practiceProgress >= 100;
    }

    /// <summary>Leaves the picked card in sight: stands in the other half of the page, and comes from there.</summary>
    private void StandAside()
    {
        var content = ContentView!;
        var before = content.Bounds.Left;
        var isLeft = _light.IsOnRight;
        animationMode = isLeft ? VadPopupAnimationMode.LeftToRight : VadPopupAnimationMode.RightToLeft;
        content.Anchor = isLeft ? Anchor.BottomLeft : Anchor.BottomRight;
        content.X = isLeft ? Look.SpaceEdge : -Look.SpaceEdge;
        Stage!.Arrange();
        // A hidden popup is brought in by its own animation, and one that stays on its side needs
        // no slide.
        if (!isShowing || content.Bounds.Left == before) return;
        // The offset puts the popup back where it was, and the tween takes it to zero. Going from
        // left edge 600 to 20, it starts at 580.
        content.Offset = new Vector2(before - content.Bounds.Left, 0);
        Tween.Move(content, Vector2.Zero, Look.TimeMove);
    }

    /// <summary>
    /// Keeps characters in a title from being read as rich-text markup.
    /// </summary>
    private static (string, string) Escaped(SongTitle title) => (RichText.Escape(title.Title), RichText.Escape(title.About));

    /// <summary>What is opened, and what is heard of it.</summary>
    private sealed record Offer(Annotation Annotation, Annotation Heard, int Level)
    {
        public SongViewInfo? Song { get; init; }

        public HJChallenge? Challenge { get; init; }

        public GameMode Mode { get; init; }

        public bool HasAllModes { get; init; }

        public string? Recording { get; init; }

        /// <summary>
        /// Without a song the comparison with null is false, so it gives Melody.
        /// </summary>
        public SongType SongType => Song?.IsRhythm == true ? SongType.Rhythm : SongType.Melody;
    }
}
