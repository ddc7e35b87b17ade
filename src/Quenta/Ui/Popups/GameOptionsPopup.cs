/*
 * Builds a popup of six switches and a latency test button, and passes each flipped switch on to
 * the delegate. The owner sets Delegate and TimingTest, calls Configure to bring the rows in line
 * with the game, and shows the popup with the methods inherited from VadPopup. What is on is kept
 * in the rows alone; acting on a change is up to the delegate.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Hears what the player changes while a song is paused.</summary>
public interface IGameOptionsDelegate
{
    /// <summary>
    /// True means that the notes are now hidden, not shown; hidesNotes in Configure has the same
    /// sense.
    /// </summary>
    void GameOptionsDidToggleHideNotes(bool active);

    void GameOptionsDidToggleSurvivalMode(bool active);

    void GameOptionsDidToggleMetronome(bool active);

    void GameOptionsDidToggleBouncingBall(bool active);

    void GameOptionsDidToggleTimingLine(bool active);

    void GameOptionsDidToggleMuteMusic(bool active);
}

/// <summary>What can be switched in the game. Some of it makes sense on a real instrument only.</summary>
public sealed class GameOptionsPopup : SmallPopup
{
    private readonly OptionRow _hideNotes = new(Localized.String("GAME_OPTIONS_HIDE_NOTES", "Hide notes"), Localized.String("GAME_OPTIONS_HIDE_NOTES_HELP", "Only their rhythm can be seen"));
    private readonly OptionRow _survival = new(Localized.String("GAME_OPTIONS_SURVIVAL_MODE", "Survival mode"), Localized.String("GAME_OPTIONS_SURVIVAL_MODE_HELP", "Too many misses end the run"));
    private readonly OptionRow _metronome = new(Localized.String("GAME_OPTIONS_METRONOME", "Metronome"), Localized.String("GAME_OPTIONS_METRONOME_HELP", "A click on every beat"));
    private readonly OptionRow _ball = new(Localized.String("GAME_OPTIONS_BALL", "Ball"), Localized.String("GAME_OPTIONS_BALL_HELP", "Hops from note to note"));
    private readonly OptionRow _timingLine = new(Localized.String("GAME_OPTIONS_TIMING_LINE", "Timing line"), Localized.String("GAME_OPTIONS_TIMING_LINE_HELP", "Shows when to play"));
    private readonly OptionRow _mute = new(Localized.String("GAME_OPTIONS_MUTE_MUSIC", "Mute music"), Localized.String("GAME_OPTIONS_MUTE_MUSIC_HELP", "You play without the band"));
    private readonly QuietButton _latency = new(Localized.String("LATENCY_TEST", "Latency test"), Icon.Waveform) { Ground = Ground.Panel, Margin = new Edges(0, Look.SpaceNear, 0, 0) };

    public GameOptionsPopup()
    {
        Title = Localized.String("GAME_OPTIONS_TITLE", "Options");
        // Nothing in Controls closes the popup, so the player needs the X.
        HasCross = true;
        // Each handler looks up Delegate only when its row is flipped, so it can be set or
        // replaced after construction; while it is null, the change reaches nobody.
        _hideNotes.OnToggled = on => Delegate?.GameOptionsDidToggleHideNotes(on);
        _survival.OnToggled = on => Delegate?.GameOptionsDidToggleSurvivalMode(on);
        _metronome.OnToggled = on => Delegate?.GameOptionsDidToggleMetronome(on);
        _ball.OnToggled = on => Delegate?.GameOptionsDidToggleBouncingBall(on);
        _timingLine.OnToggled = on => Delegate?.GameOptionsDidToggleTimingLine(on);
        _mute.OnToggled = on => Delegate?.GameOptionsDidToggleMuteMusic(on);
        // Enter clicks nothing here: SmallPopup searches only the direct entries for a PushButton
        // that isn't a QuietButton, and these are a column and a quiet button.
        Controls = [new Column { Gap = Look.SpaceRow, Align = Align.Stretch, Children = [_hideNotes, _survival, _metronome, _ball, _timingLine, _mute] }, _latency];
    }

    public IGameOptionsDelegate? Delegate { get; set; }

    /// <summary>The latency test was asked for.</summary>
    public Action? TimingTest { get => _latency.Clicked; set => _latency.Clicked = value; }

    /// <summary>Shows how things stand, without telling the delegate.</summary>
    public void Configure(bool hidesNotes, bool survivalModeEnabled, bool hasMetronome, bool hasBallEnabled, bool hasTimingLineEnabled, bool hasMusicMuted, bool isOnScreen)
    {
        _hideNotes.IsOn = hidesNotes;
        _survival.IsOn = survivalModeEnabled;
        _metronome.IsOn = hasMetronome;
        _ball.IsOn = hasBallEnabled;
        _timingLine.IsOn = hasTimingLineEnabled;
        _mute.IsOn = hasMusicMuted;
        // The ball's row gets its state above in either case: with hasBallEnabled and isOnScreen
        // both true, it is on but inactive.
        _ball.Active = _latency.Active = !isOnScreen;
    }
}
