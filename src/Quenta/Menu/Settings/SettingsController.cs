/*
 * Holds the general and the account tab on one page, and the attributions on a second page that
 * slides over it from the right. ShowAnimated resets the pages, refreshes both tabs and then opens
 * one, while HideAnimated fades the whole view out. Push and Pop start the slides between the
 * pages, and ShowPage sets the state in which a slide ends. The shared tween in _moving keeps a
 * second slide from starting before the first is done.
 */
using System.Numerics;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The settings, on top of the menu. A change of the instrument or the language restarts the program.</summary>
public sealed class SettingsController : View, IShowsPlayerData
{
    private const float TimeToFade = .3f;
    private const float TimeToPush = .35f;
    private const float HeadWidth = 420;

    /// <summary>
    /// The tabs with their background, moved as one when the attributions slide in or out.
    /// </summary>
    private readonly View _page;
    private readonly TabBar _tabs;
    private readonly GeneralSettings _general;
    private readonly AccountSettingsController _account;
    private readonly AttributionsController _attributions;
    /// <summary>
    /// The last slide of the attributions, or null before the first. The slide of _page that goes
    /// with it isn't kept here, which is why ShowPage stops that one by its view.
    /// </summary>
    private Tween? _moving;

    public SettingsController(MenuAccount? account = null)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Active = false;
        Children =
        [
            new Night(),
            _page = new View
            {
                Anchor = Anchor.Fill, Overflow = 0,
                Children =
                [
                    new View
                    {
                        Anchor = Anchor.Fill, Overflow = 0, Cached = true,
                        Children =
                        [
                            new Stars(50, 490, 640),
                            new Hill(Hill.Crest(580, 24, .0052f, 5.2f), Look.GroundHillFar, Look.GroundSky),
                            new Hill(Hill.Crest(622, 20, .0071f, 2.2f), Look.GroundHillMid, Look.GroundSky),
                            new Hill(Hill.Crest(656, 14, .0049f, .4f), Look.GroundHillNear, Look.GroundSky),
                        ],
                    },
                    _tabs = new TabBar(BackendClient.IsAvailable
                        ? [Localized.String("SETTINGS_GENERAL", "General"), Localized.String("SETTINGS_ACCOUNT", "Account")]
                        : [Localized.String("SETTINGS_GENERAL", "General")])
                    {
                        Pressed = Open,
                        Left = new Row
                        {
                            Width = HeadWidth, Gap = Look.SpacePart, Align = Align.Center,
                            Children =
                            [
                                new IconButton(Icon.CaretLeft) { Name = "Back", Shortcut = Key.Escape, Clicked = GoBack },
                                new Label(Localized.String("SETTINGS_TITLE", "Settings"), Look.TypeHeading) { MaxLines = 1, Grow = 1 },
                            ],
                        },
                    },
                    _general = new GeneralSettings { ShowAttributions = Push },
                    _account = new AccountSettingsController(account),
                ],
            },
            _attributions = new AttributionsController { Back = Pop },
        ];
    }

    /// <summary>
    /// Turns false as soon as closing begins, while the view is still fading out.
    /// </summary>
    public bool isShowingSettings { get; private set; }

    /// <summary>Restarts the program and opens the course, because a change of the instrument affects everything.</summary>
    public Action? Restart { set => _general.Restart = value; }

    /// <summary>Restarts the program in another language, and returns to the settings.</summary>
    public Action? Reread { set => _general.Reread = value; }

    /// <summary>
    /// Brings everything to a known state before a tab opens, since the view is kept between visits
    /// and the login or settings may have changed.
    /// </summary>
    public void ShowAnimated()
    {
        isShowingSettings = TrapsFocus = true;
        Tween.FadeIn(this, TimeToFade, Ease.SmoothStep);
        // The settings may have been closed while a page was still moving.
        _moving?.Stop();
        ShowPage(isAttributions: false);
        _general.Refresh();
        _account.Refresh();
        Refresh();
        // Players who have to log in again come here because of the warning, so show the account.
        Open(LoginController.HasLostLogin ? 1 : 0);
    }

    /// <summary>A player who follows the dot on the settings button finds it again on the account's tab.</summary>
    public void Refresh()
    {
        // Without a backend the bar is built with the general tab alone, so there is no tab 1 to
        // mark.
        if (BackendClient.IsAvailable) _tabs.NewsOf(1).Active = MenuAccount.NeedsLook;
    }

    public void HideAnimated()
    {
        if (!isShowingSettings) return;
        // The focus is released at once and not after the fade, so the menu below can be used
        // right away.
        isShowingSettings = TrapsFocus = false;
        Tween.FadeOut(this, TimeToFade, Ease.SmoothStep);
    }

    private void GoBack()
    {
        // A step back first closes an open list of instruments or languages, and only the next one
        // leaves the settings.
        if (!_general.CloseChoice()) HideAnimated();
    }

    private void Open(int tab)
    {
        _tabs.Open = tab;
        // Both tabs are switched off first, so that only the one that fades in is left.
        _general.Active = _account.Active = false;
        Tween.FadeIn(tab == 0 ? _general : _account, TimeToFade, Ease.SmoothStep);
    }

    private void Push()
    {
        // A press during a slide is ignored, as a second one would start from a position halfway.
        if (_moving is { IsDone: false }) return;
        VadFirebase.LogEvent("settings_show_attributions");
        _attributions.Show();
        // The attributions start just beyond the right edge. With a width of 1200 they travel from
        // 1200 to 0, while the page below moves from 0 to -400, which makes it look farther away.
        _attributions.Offset = new Vector2(Size.Width, 0);
        Tween.Move(_page, new Vector2(-Size.Width / 3, 0), TimeToPush);
        _moving = Tween.Move(_attributions, default, TimeToPush).Then(() => ShowPage(isAttributions: true));
    }

    private void Pop()
    {
        if (_moving is { IsDone: false }) return;
        // ShowPage switched the page off after the slide in, so it has to be active again to be
        // seen sliding back. It starts from the third of the width where Push left it.
        _page.Active = true;
        Tween.Move(_page, default, TimeToPush);
        _moving = Tween.Move(_attributions, new Vector2(Size.Width, 0), TimeToPush).Then(() => ShowPage(isAttributions: false));
    }

    private void ShowPage(bool isAttributions)
    {
        _attributions.Active = isAttributions;
        _page.Active = !isAttributions;
        // The page's own slide takes as long as the other but may not have had its last step, and
        // after a reopening it may be in full motion. Stopping it keeps it from changing the
        // offset set below.
        Tween.StopAll(_page);
        // The offset is only reset when the page is shown. Under the attributions it stays
        // shifted, as the starting point for Pop.
        if (!isAttributions) _page.Offset = default;
    }
}
