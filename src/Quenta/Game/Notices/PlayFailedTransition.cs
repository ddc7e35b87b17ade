using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has lost a run. Shows how far it went, and offers to practice the piece at a lower speed.</summary>
public sealed class PlayFailedTransition : PassingNotice
{
    private const float Thickness = 16;
    private const float WidthOfHelp = 560;

    /// <summary>The player doesn't want to wait.</summary>
    public Action? RestartPressed { get; set; }

    public Action? PracticePressed { get; set; }

    public Action? ExitPressed { get; set; }

    /// <param name="share">The share of the piece that was played.</param>
    public IEnumerator Show(float share, RunReport report)
    {
        var tone = Look.TimingMiss;
        var (why, help) = report.IsUnheard ? HearingAdvice.ForUnheard(report.Setup.Instrument.Kind)
            : new(report.LacksTiming ? Localized.String("PLAY_FAILED_TIMING", "Too often early or late for this mode") : Localized.String("PLAY_FAILED_TITLE", "Too many misses"), "");
        var ring = new GainRing(Look.SizeNoticePicture, Thickness)
        {
            Tone = tone, Value = share, Children = [new Label(VadStringFormatter.Percent(MathF.Floor(100 * share)), Look.TypeTitle) { Anchor = Anchor.Middle, Wrap = false }],
        };
        return Show(new Column
        {
            Gap = Look.SpaceGroup, Align = Align.Stretch,
            Children =
            [
                new Notice(tone, ring, why, help) { Width = help.Length > 0 ? WidthOfHelp : Look.SizeNotice },
                new PushButton(Localized.String("PAUSE_RESTART", "Restart"), Icon.Restart) { Shortcut = Key.Enter, Clicked = () => RestartPressed?.Invoke() },
                new QuietButton(Localized.String("ACTION_PRACTICE", "Practice"), Icon.Metronome) { Ground = Ground.Panel, Active = report.Setup.Mode == PlayMode.Play, Clicked = () => PracticePressed?.Invoke() },
                new QuietButton(Localized.String("PAUSE_EXIT", "Exit")) { Ground = Ground.Panel, Shortcut = Key.Escape, Clicked = () => ExitPressed?.Invoke() },
            ],
        });
    }

    /// <summary>As in the pause menu, the arrow keys move between the buttons.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (!TrapsFocus || key.Key is not (Key.Up or Key.Down)) return false;
        Stage!.FocusNext(backwards: key.Key == Key.Up);
        return true;
    }
}
