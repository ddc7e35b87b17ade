using System.Collections;
using System.Numerics;
using Quenta.Account;
using Quenta.Backend;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using Quenta.Ui.Animation;

namespace Quenta.Menu;

/// <summary>The settings, which lie over the menu. What changes the instrument or the language starts the program anew.</summary>
public sealed class SettingsController : View
{
    private const float TimeToFade = .3f;
    private const float TimeToPush = .35f;
    private const float HeadWidth = 420;

    private readonly View _page;
    private readonly TabBar _tabs;
    private readonly GeneralSettings _general;
    private readonly AccountSettingsController _account;
    private readonly AttributionsController _attributions;
    private FrameTask? _moving;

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
                                new IconButton(Icon.CaretLeft) { Name = "Back", Clicked = GoBack },
                                new Label(Localized.String("SETTINGS_TITLE", "Settings"), Look.TypeHeading) { MaxLines = 1, Grow = 1 },
                            ],
                        },
                    },
                    _general = new GeneralSettings { ShowAttributions = () => Move(Push()) },
                    _account = new AccountSettingsController(account),
                ],
            },
            _attributions = new AttributionsController { Back = () => Move(Pop()) },
        ];
    }

    public bool isShowingSettings { get; private set; }

    /// <summary>Starts the program anew on the course, since what was chosen changes all of it.</summary>
    public Action? Restart { set => _general.Restart = value; }

    /// <summary>Starts the program anew in another language, and comes back here.</summary>
    public Action? Reread { set => _general.Reread = value; }

    public IEnumerator ShowAnimated()
    {
        Active = isShowingSettings = TrapsFocus = true;
        // It may have been left while the other page came.
        ShowPage(isAttributions: false);
        RefreshData();
        // Whoever has to log in again follows the mark on the way here.
        Open(LoginController.HasLostLogin ? 1 : 0);
        yield return this.FadeAlpha(0, 1, TimeToFade);
    }

    public void HideAnimated()
    {
        if (isShowingSettings) StartTask(Hide());
    }

    public void RefreshData()
    {
        _general.Refresh();
        _account.ReloadData();
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        if (_attributions.Active) _attributions.Back?.Invoke();
        else GoBack();
        return true;
    }

    private void GoBack()
    {
        if (!_general.CloseChoice()) HideAnimated();
    }

    private void Open(int tab)
    {
        _tabs.Open = tab;
        _general.Active = tab == 0;
        _account.Active = tab == 1;
        var shown = tab == 0 ? (View)_general : _account;
        shown.StartTask(shown.FadeAlpha(0, 1, TimeToFade));
    }

    private IEnumerator Hide()
    {
        isShowingSettings = TrapsFocus = false;
        yield return this.FadeAlpha(1, 0, TimeToFade);
        Active = false;
    }

    private void Move(IEnumerator motion)
    {
        if (_moving is null or { IsDone: true }) _moving = StartTask(motion);
    }

    private IEnumerator Push()
    {
        VadFirebase.LogEvent("settings_show_attributions");
        _attributions.Show();
        _attributions.Offset = new Vector2(Size.Width, 0);
        Tween.Move(_page, new Vector2(-Size.Width / 3, 0), TimeToPush);
        yield return Tween.Move(_attributions, default, TimeToPush);
        ShowPage(isAttributions: true);
    }

    private IEnumerator Pop()
    {
        _page.Active = true;
        Tween.Move(_page, default, TimeToPush);
        yield return Tween.Move(_attributions, new Vector2(Size.Width, 0), TimeToPush);
        ShowPage(isAttributions: false);
    }

    private void ShowPage(bool isAttributions)
    {
        _attributions.Active = isAttributions;
        _page.Active = !isAttributions;
        if (!isAttributions) _page.Offset = default;
    }
}
