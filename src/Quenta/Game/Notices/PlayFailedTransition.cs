using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has lost a run. Shows how far it went, and offers to practice the piece at a lower speed.</summary>
public sealed class PlayFailedTransition : PassingNotice
{
    private const float Thickness = 16;

    /// <summary>The player doesn't want to wait.</summary>
    public Action? RestartPressed { get; set; }

    public Action? PracticePressed { get; set; }

    public Action? ExitPressed { get; set; }

    /// <param name="share">The share of the piece that was played.</param>
    /// <param name="lacksTiming">Too many notes were early or late, and not just missed.</param>
    public IEnumerator Show(float share, bool canPractice, bool lacksTiming)
    {
        var tone = Look.TimingMiss;
        var ring = new GainRing(Look.SizeNoticePicture, Thickness)
        {
            Tone = tone, Value = share, Children = [new Label(VadStringFormatter.Percent(MathF.Floor(100 * share)), Look.TypeTitle) { Anchor = Anchor.Middle, Wrap = false }],
        };
        return Show(new Column
        {
            Gap = Look.SpaceGroup, Align = Align.Stretch,
            Children =
            [
                new Notice(tone, ring, lacksTiming ? Localized.String("PLAY_FAILED_TIMING", "Too often early or late for this mode") : Localized.String("PLAY_FAILED_TITLE", "Too many misses")),
                new PushButton(Localized.String("PAUSE_RESTART", "Restart"), Icon.Restart) { Shortcut = Key.Enter, Clicked = () => RestartPressed?.Invoke() },
                new QuietButton(Localized.String("ACTION_PRACTICE", "Practice"), Icon.Metronome) { Ground = Ground.Panel, Active = canPractice, Clicked = () => PracticePressed?.Invoke() },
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
