/*
 * Lets the player pick a mode and a way to play, and shows the progress that belongs to the pick.
 * Show takes an offer, decides which rows are visible, then assigns Mode and Way; clicks on the
 * buttons go through the same two setters. Setting Mode marks its button and recalculates the
 * progress, while setting Way marks its button and tells the listener.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The choices before a piece starts: the mode, and drills, practice or play. Shows the player's progress in the chosen mode.</summary>
public sealed class PlayChoices : Column, IShowsPlayerData
{
    /// <summary>
    /// The order matters: _modes is built from this list, and both loops over it pair the two by
    /// index.
    /// </summary>
    private static readonly GameMode[] Modes = [GameMode.Normal, GameMode.Mastery, GameMode.Memory, GameMode.Speed, GameMode.SuperSpeed, GameMode.Insanity];

    private readonly IconView _trackIcon = new();
    private readonly Label _trackName = new("", Look.TypeStrong);
    private readonly Tail _progress = new() { Grow = 1 };
    private readonly Label _progressWords = new("", Look.TypeStrong);
    private readonly Row _track;
    private readonly ModeButton[] _modes;
    private readonly Row _modeRow;

    /// <summary>The mode that the course has chosen.</summary>
    private readonly Row _given = new();
    private readonly (PlayMode Way, WayButton Button)[] _ways;
    private readonly Row _wayRow;
    /// <summary>
    /// Null if the offer isn't a song; the track and way rows are then hidden, and ShowProgress
    /// does nothing.
    /// </summary>
    private SongViewInfo? _song;

    /// <summary>The player chooses the mode; otherwise, the course does.</summary>
    private bool _isFree;

    public PlayChoices()
    {
        Gap = Look.SpaceRow;
        Align = Align.Stretch;
        _modes = [.. Modes.Select(mode => new ModeButton(GameModes.NameOf(mode), Icon.Of(mode)) { Clicked = () => Mode = mode })];
        _ways =
        [
            Button(PlayMode.Drill, Localized.String("ACTION_DRILLS", "Drills"), Icon.Target),
            Button(PlayMode.Practice, Localized.String("ACTION_PRACTICE", "Practice"), Icon.Metronome),
            Button(PlayMode.Play, Localized.String("ACTION_PLAY", "Play"), GameInfo.currentInstrument == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar),
        ];
        Children =
        [
            _track = new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_trackIcon, _trackName, _progress, _progressWords] },
            _modeRow = new Row { Justify = Justify.Between, Children = _modes },
            _given,
            _wayRow = new Row { Gap = Look.SpaceNear, Children = [.. _ways.Select(way => way.Button)] },
        ];
    }

    /// <summary>The player has chosen drills, practice or play.</summary>
    public Action<PlayMode>? WayChanged { get; set; }

    /// <summary>
    /// Raises WayChanged on every assignment, even of the same value, so listeners also hear the
    /// reset to drills in Show.
    /// </summary>
    public PlayMode Way
    {
        get;
        set
        {
            field = value;
            foreach (var (way, button) in _ways) button.IsPicked = way == value;
            WayChanged?.Invoke(value);
        }
    }

    public GameMode Mode
    {
        get;
        private set
        {
            field = value;
            for (var i = 0; i < Modes.Length; i++) _modes[i].IsPicked = Modes[i] == value;
            ShowProgress();
        }
    }

    /// <summary>
    /// Song and _isFree come first, because setting Mode reads both through ShowProgress. A song
    /// that the course wants in Speed mode shows the track, a Speed chip and the ways, but no mode
    /// buttons. An exercise in Normal mode has none of these, so the whole column is hidden.
    /// </summary>
    public void Show(ContentOffer offer)
    {
        (_song, _isFree) = (offer.Song, offer.HasAllModes);
        _track.Active = _wayRow.Active = _song is not null;
        _modeRow.Active = offer.HasAllModes;
        _given.Active = !offer.HasAllModes && offer.Mode != GameMode.Normal;
        _given.Children = _given.Active ? [new Chip(GameModes.NameOf(offer.Mode), Icon.Of(offer.Mode))] : [];
        Active = _track.Active || _modeRow.Active || _given.Active;
        _progress.Tone = Look.Level(offer.Level);
        Mode = offer.Mode;
        Way = PlayMode.Drill;
    }

    /// <summary>
    /// New player data changes only the progress; the chosen mode and way stay.
    /// </summary>
    void IShowsPlayerData.Refresh() => ShowProgress();

    private (PlayMode, WayButton) Button(PlayMode way, string name, Icon icon) =>
        (way, new WayButton(name, icon, VadColorUtility.GetPlayModeColor(way)) { Clicked = () => Way = way });

    private void ShowProgress()
    {
        if (_song is not { annotation: var annotation } song) return;
        _trackIcon.Icon = SongIcons.StyleOf(song);
        _trackIcon.Active = _trackIcon.Icon is not null;
        _trackName.Text = song.HasChords ? Localized.String("RHYTHM", "Rhythm") : Localized.String("MELODY", "Melody");
        _trackName.Active = GameInfo.currentInstrument != Instrument.Piano;

        // The rhythm track has its own score id and its own drills, so score and drills must be
        // chosen by the same IsRhythm test.
        var score = SongProgress.GetAnnotationScoreMerged(song.IsRhythm ? APIClient.getRhythmTrackId(annotation.Id) : annotation.Id);
        // As on the results screen. If the course asks for Mastery mode, only a run in that mode counts.
        if (_isFree && score.IsMastered) score.mst = score.mstp = 100;
        var drills = song.IsRhythm ? annotation.RhythmDrills : annotation.Drills;
        var progress = SongProgress.GetSongProgressFromScore(Mode, score, drills);
        _progress.MoveTo(progress.GetTrackProgress());
        _progressWords.Text = progress.Words;
        _progressWords.Active = progress.Words.Length > 0;
        // Each button is judged in its own mode, not the selected one: a practiceProgress of 99
        // leaves it open, 100 marks it done.
        for (var i = 0; i < Modes.Length; i++) _modes[i].IsDone = SongProgress.GetSongProgressFromScore(Modes[i], score, drills).practiceProgress >= 100;
    }
}
