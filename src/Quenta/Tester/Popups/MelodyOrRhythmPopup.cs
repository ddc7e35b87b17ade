/*
 * Offers two modes, records the chosen one as an event and as a user property, and runs the
 * caller's action once the popup has gone.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Asks whether Let's Go should start with melody or rhythm.</summary>
internal sealed class MelodyOrRhythmPopup : SmallPopup
{
    private readonly Action _letsGo;

    public MelodyOrRhythmPopup(Action letsGo) : base(new SoundingSign(Icon.MusicNotes, Look.String))
    {
        _letsGo = letsGo;
        HasCross = true;
        Title = Localized.String("LETS_GO_POPUP_TITLE", "What should I play?");
        Controls =
        [
            new PushButton(Localized.String("MELODY", "Melody"), Icon.MusicNote) { Clicked = () => Choose("melody") },
            new PushButton(Localized.String("RHYTHM", "Rhythm"), Icon.Guitar) { Clicked = () => Choose("rhythm") },
        ];
    }

    private void Choose(string mode)
    {
        // A second click during the hiding would log again and attach the action twice.
        if (isAnimating) return;
        VadFirebase.LogEvent("selected_play_mode_" + mode);
        VadFirebase.SetUserProperty("selected_play_mode", mode);
        // Attached before the hiding starts, and only here, so that the action follows a choice.
        onHidden += _letsGo;
        HideAnimated();
    }
}
