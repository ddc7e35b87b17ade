/*
 * Shows two guitar cards, real and on screen, and stores which one the player clicks. Ask opens
 * the popup with a short rise, and a click on a card leads to Choose, which closes it and records
 * that the question was answered. The callback from the constructor runs if the answer differs
 * from the current mode.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>Real or virtual guitar? Asked once, where the first start hasn't asked it.</summary>
internal sealed class NeverSeenGameModePopup : VadPopup
{
    private const float Wide = 720;
    private const float Rise = 24;
    private const float TimeToRise = .3f;

    private readonly Action _restart;

    public NeverSeenGameModePopup(Action restart)
    {
        _restart = restart;
        animationMode = VadPopupAnimationMode.Alpha;
        showEventName = "never_seen_game_mode_show";
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = Wide, Padding = Look.SpaceSection, Gap = Look.SpaceGroup, Align = Align.Stretch, Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children =
            [
                new Label(Localized.String("GAME_MODE_POPUP_TITLE", "Real or virtual guitar?"), Look.TypeTitle) { TextAlign = Align.Center, MaxLines = 1, SmallestZoom = .6f },
                new Row { Gap = Look.SpaceGroup, Height = 390, Align = Align.Stretch, Children = [Card(isOnScreen: false), Card(isOnScreen: true)] },
            ],
        };
    }

    /// <summary>Only a player with results comes to the menu without the first start.</summary>
    public static bool IsWanted => GameInfo.currentInstrument == Instrument.Guitar && VadPlayerPrefs.HasResults() && !VadPlayerPrefs.HasSeenGameModePopup();

    /// <summary>
    /// Show comes first; then the content is put 24 lower, so that the move back to zero has a
    /// distance to cover while it fades in.
    /// </summary>
    public void Ask()
    {
        Show();
        ContentView!.Offset = new(0, Rise);
        Tween.Fade(ContentView, 1, TimeToRise);
        Tween.Move(ContentView, default, TimeToRise);
    }

    private InstrumentCard Card(bool isOnScreen) => new(Instrument.Guitar, isOnScreen) { Grow = 1, Clicked = () => Choose(isOnScreen) };

    private void Choose(bool isOnScreen)
    {
        // Clicks during the popup's animation are ignored, so a second click while it closes can't
        // answer again.
        if (isAnimating) return;
        HideAnimated();
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        // The question counts as seen even if nothing changes. A player in virtual mode who clicks
        // the on-screen card stops here, without an event or a restart.
        if (GameInfo.isVirtualGuitarMode == isOnScreen) return;
        VadFirebase.LogEvent("never_seen_game_mode_change");
        // The choice is stored before the restart, so that it is in place when the callback runs.
        VadPlayerPrefs.SetIsVirtualInstrument(isOnScreen);
        _restart();
    }
}
