/*
 * Offers a switch for each option of a paused run, and a button for the latency test. For each
 * option the constructor gives Add three functions: one reads it from a RunSetup, one returns a
 * copy with it changed, and one saves it. Assigning Setup runs _show, which brings the rows in
 * line with the new setup, so the pause menu assigns it before opening the popup.
 */
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Options that the player can change while a song is paused. Each one is a line below, and a member of <see cref="RunSetup"/>.</summary>
public sealed class GameOptionsPopup : SmallPopup
{
    private readonly Column _options = new() { Gap = Look.SpaceRow, Align = Align.Stretch };
    private readonly QuietButton _latency = new(Localized.String("LATENCY_TEST", "Latency test"), Icon.Waveform) { Ground = Ground.Panel, Margin = new Edges(0, Look.SpaceNear, 0, 0) };
    /// <summary>
    /// Add appends one refresh step per row and the constructor a last one; they run in that order.
    /// </summary>
    private Action? _show;

    public GameOptionsPopup()
    {
        Title = Localized.String("GAME_OPTIONS_TITLE", "Options");
        HasCross = true;
        Controls = [_options, _latency];

        // The saving function reads GameInfo.choice at the moment of the toggle, so the other
        // choices in it are kept.
        Add(new OptionRow(Localized.String("GAME_OPTIONS_HIDE_NOTES", "Hide notes"), Localized.String("GAME_OPTIONS_HIDE_NOTES_HELP", "Shows only their rhythm")),
            static setup => setup.IsByHeart, static (setup, on) => setup with { IsByHeart = on }, static on => GameInfo.Choose(GameInfo.choice with { HidesNotes = on }));
        Add(new OptionRow(Localized.String("GAME_OPTIONS_SURVIVAL_MODE", "Survival mode"), Localized.String("GAME_OPTIONS_SURVIVAL_MODE_HELP", "Judges your playing more strictly")),
            static setup => setup.IsMastery, static (setup, on) => setup with { IsMastery = on }, static on => GameInfo.Choose(GameInfo.choice with { IsSurvival = on }));
        // HasMetronome can also be null, which shows as off.
        Add(new OptionRow(Localized.String("GAME_OPTIONS_METRONOME", "Metronome"), Localized.String("GAME_OPTIONS_METRONOME_HELP", "A click on every beat")),
            static setup => setup.HasMetronome == true, static (setup, on) => setup with { HasMetronome = on }, static on => GameInfo.Choose(GameInfo.choice with { HasMetronome = on }));
        var ball = Add(new OptionRow(Localized.String("GAME_OPTIONS_BALL", "Ball"), Localized.String("GAME_OPTIONS_BALL_HELP", "Hops from note to note")),
            static setup => setup.HasBall, static (setup, on) => setup with { HasBall = on }, VadPlayerPrefs.SetHasBallEnabled);
        Add(new OptionRow(Localized.String("GAME_OPTIONS_TIMING_LINE", "Timing line"), Localized.String("GAME_OPTIONS_TIMING_LINE_HELP", "Shows when to play")),
            static setup => setup.HasTimingLine, static (setup, on) => setup with { HasTimingLine = on }, VadPlayerPrefs.SetHasTimingLineEnabled);
        Add(new OptionRow(Localized.String("GAME_OPTIONS_MUTE_MUSIC", "Mute music"), Localized.String("GAME_OPTIONS_MUTE_MUSIC_HELP", "You play without the band")),
            static setup => setup.IsMusicMuted, static (setup, on) => setup with { IsMusicMuted = on }, VadPlayerPrefs.SetHasMusicMuted);
        // Checked again for each assigned setup, as the instrument may differ. With one on screen,
        // the ball row and the latency test are inactive.
        _show += () => ball.Active = _latency.Active = !Setup.Instrument.IsOnScreen;
    }

    /// <summary>The current options.</summary>
    public RunSetup Setup
    {
        get;
        // The initial value bypasses this setter, so the rows are first refreshed when Setup is
        // assigned.
        set
        {
            field = value;
            _show?.Invoke();
        }
    } = new();

    /// <summary>The player has changed an option. The run continues with this setup.</summary>
    public Action<RunSetup>? Changed { get; set; }

    /// <summary>The player has asked for the latency test.</summary>
    public Action? TimingTest { get => _latency.Clicked; set => _latency.Clicked = value; }

    /// <param name="keep">Saves the option for the next run.</param>
    private OptionRow Add(OptionRow row, Func<RunSetup, bool> isOn, Func<RunSetup, bool, RunSetup> with, Action<bool> keep)
    {
        row.OnToggled = on =>
        {
            keep(on);
            // The handler's argument is evaluated first, so the rows are up to date when it runs.
            // Turning on the ball, for example, passes on the same setup with only HasBall
            // changed.
            Changed?.Invoke(Setup = with(Setup, on));
        };
        _show += () => row.IsOn = isOn(Setup);
        return _options.Add(row);
    }
}
