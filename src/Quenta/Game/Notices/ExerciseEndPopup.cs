using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has played an exercise to its end without passing it. Asks whether to continue anyway, or to start over.</summary>
public sealed class ExerciseEndPopup : SmallPopup
{
    public ExerciseEndPopup() : base(new SoundingSign(Icon.Metronome, Look.String))
    {
        // Between two runs, the highway is out of focus already.
        Backdrop = new View { Anchor = Anchor.Fill, Overflow = 0, TakesPointer = true };
        Title = Localized.String("EXERCISE_END_TITLE", "End of the exercise");
        Text = Localized.String("EXERCISE_END_TEXT", "You weren't quite up to tempo. Continue anyway?");
        Controls =
        [
            new PushButton(Localized.String("ACTION_CONTINUE", "Continue")) { Clicked = () => Answer(continues: true) },
            new QuietButton(Localized.String("PAUSE_RESTART", "Restart"), Icon.Restart) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    /// <summary>The answer; null until the player has given it.</summary>
    public bool? Continues { get; private set; }

    /// <summary>Waits for the answer. The caller hides the popup.</summary>
    public Wait Ask()
    {
        Continues = null;
        ShowAnimated();
        return Wait.Until(() => Continues is not null);
    }

    /// <summary>Escape starts over, so that no exercise counts as passed by accident.</summary>
    public override void OnCloseButtonPressed() => Answer(continues: false);

    private void Answer(bool continues)
    {
        if (!isAnimating) Continues ??= continues;
    }
}
