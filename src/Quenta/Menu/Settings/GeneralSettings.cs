/*
 * Shows two cards for the kind of instrument on one side, and on the other a column that holds
 * either the setting rows or a list to choose from. Pressing the instrument or language row swaps
 * the column's content, and CloseChoice or picking the current entry brings the rows back. A
 * different choice is stored first and then handed to Restart or Reread, which the owner sets. The
 * views are not updated after such a change, because those callbacks start the program again.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>The instrument, the language, and legal information.</summary>
public sealed class GeneralSettings : View
{
    private const float KindsHeight = 372;

    private readonly Row _kinds = new() { Grow = 1, Height = KindsHeight, Gap = Look.SpacePart, Align = Align.Stretch };
    /// <summary>
    /// Its children are replaced as a whole by Show, so no row in it should be held on to.
    /// </summary>
    private readonly Column _right = new() { Grow = 1, Gap = Look.SpaceNear, Align = Align.Stretch };
    private readonly Label _version = new("", Look.TypeLabel) { Color = Look.TextMuted };
    /// <summary>
    /// True while the right column holds a list of instruments or languages instead of the rows.
    /// </summary>
    private bool _isChoosing;

    public GeneralSettings()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children =
        [
            new Row
            {
                Anchor = Anchor.TopEdge, Margin = new Edges(Look.SpaceEdge, Look.SizeBar + Look.SpaceGroup, Look.SpaceEdge, 0),
                Gap = Look.SpaceGroup, Align = Align.Start, Children = [_kinds, _right],
            },
            new Row
            {
                Anchor = Anchor.Bottom, Y = -Look.SpaceGroup, Gap = Look.SpaceGroup, Align = Align.Center,
                Children =
                [
                    _version,
                    new QuietButton(Localized.String("ATTRIBUTIONS_TITLE", "Attributions, Licences & Legal Disclaimer")) { Clicked = () => ShowAttributions?.Invoke() },
                ],
            },
        ];
    }

    /// <inheritdoc cref="SettingsController.Restart"/>
    public Action? Restart { get; set; }

    /// <inheritdoc cref="SettingsController.Reread"/>
    public Action? Reread { get; set; }

    /// <summary>
    /// The initializer sets this after the constructor has run, so the button made there reads it
    /// at the click and not before.
    /// </summary>
    public Action? ShowAttributions { get; init; }

    private static Instrument Played => GameInfo.currentInstrument;

    /// <summary>Shows the current settings.</summary>
    public void Refresh()
    {
        // Both cards are made anew, since their instrument and their picked state are fixed when
        // they are created.
        _kinds.Children = [Kind(isOnScreen: false), Kind(isOnScreen: true)];
        // For players who ask for help: the usual delay of this device and the measured one, in milliseconds; -1 if unknown.
        var usual = GameInfo.localDetectionDelayMS > 0 ? (int)(GameInfo.localDetectionDelayMS * 1000) : -1;
        // A usual delay of .25 seconds appears as 250 before the colon, and one of zero or less as
        // -1.
        _version.Text = $"Quenta {DeviceInfo.appVersion} ({usual}:{VadPlayerPrefs.GetInputDelay("")})";
        ShowRows();
    }

    /// <summary>Closes the list that has replaced the rows. False if there is none.</summary>
    public bool CloseChoice()
    {
        // The result tells the caller whether the step back was used up here or should close
        // something else.
        if (!_isChoosing) return false;
        ShowRows();
        return true;
    }

    /// <summary>
    /// Builds the rows from the current settings and ends any choice. It is both the first display
    /// and the way back from a list.
    /// </summary>
    private void ShowRows()
    {
        _isChoosing = false;
        // The pages differ by language, so the locale goes between the website's address and the
        // path of the page.
        var site = PathsInfo.WebSite + LocalizationManager.Instance.LocaleIdentifierForPreferredLanguage();
        List<View> rows =
        [
            new SettingRow(Played == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar, Localized.String("SETTINGS_INSTRUMENT", "Instrument"), Icon.CaretRight)
            {
                Value = NameOf(Played), Clicked = ChooseInstrument,
            },
            new SettingRow(Icon.Translate, Localized.String("SETTINGS_LANGUAGE", "Language"), Icon.CaretRight)
            {
                Value = Languages.Name(LocalizationManager.Instance.preferredLocalization), Clicked = ChooseLanguage,
            },
        ];
        // Without a website, these rows would lead nowhere.
        if (PathsInfo.WebSite.Length > 0)
        {
            rows.Add(new SettingRow(Icon.FileText, Localized.String("TERMS_OF_SERVICE", "Terms of service"), Icon.ArrowSquareOut)
            {
                Clicked = () => OpenPage("settings_show_terms_of_service", site + "/terms-of-service/"),
            });
            rows.Add(new SettingRow(Icon.ShieldCheck, Localized.String("PRIVACY_POLICY", "Privacy policy"), Icon.ArrowSquareOut)
            {
                Clicked = () => OpenPage("settings_show_privacy_policy", site + "/privacy-policy/"),
            });
        }
        Show(rows);
    }

    /// <summary>Moves the keyboard focus from the pressed row to the content that replaces it.</summary>
    private void Show(IReadOnlyList<View> content)
    {
        // This has to be asked before the children are replaced, because afterwards the focused
        // row is no longer within the column.
        var hadFocus = Stage?.Focused?.IsWithin(_right) == true;
        _right.Children = content;
        // The focus moves only if it was in the column, so a refresh doesn't take it from
        // elsewhere. Passing on ShowsFocus keeps the focus mark visible or hidden, as it was.
        if (hadFocus) Stage!.Focus(_right.Find<Button>(), Stage.ShowsFocus);
    }

    private void ChooseInstrument()
    {
        VadFirebase.LogEvent("settings_show_select_instrument");
        // Lists the instruments in the order of the enum, with a check at the current one. The
        // click still works there, and leads back to the rows.
        Show([.. Enum.GetValues<Instrument>().Select(instrument => new SettingRow(
            instrument == Instrument.Piano ? Icon.PianoKeys : Icon.Guitar, NameOf(instrument), instrument == Played ? Icon.Check : null)
        {
            Clicked = () => Choose(instrument),
        })]);
        _isChoosing = true;
    }

    private void ChooseLanguage()
    {
        VadFirebase.LogEvent("settings_show_select_language");
        // The list hands over a language, which selects the overload of Choose that takes one.
        Show([new LanguageList { Chosen = Choose }]);
        _isChoosing = true;
    }

    private InstrumentCard Kind(bool isOnScreen) => new(Played, isOnScreen)
    {
        Grow = 1, IsPicked = GameInfo.isVirtualInstrument == isOnScreen, Clicked = () => ChooseKind(isOnScreen),
    };

    private void ChooseKind(bool isOnScreen)
    {
        // A click on the card that is already picked must not restart the program.
        if (GameInfo.isVirtualInstrument == isOnScreen) return;
        VadPlayerPrefs.SetIsVirtualInstrument(isOnScreen);
        // The event is logged before Restart, as the restart ends the use of this view.
        VadFirebase.LogEvent("settings_select_game_mode", new VadParameter("instrument", Played.ToString()), new VadParameter("is_virtual", isOnScreen.ToString()));
        Restart?.Invoke();
    }

    private void Choose(Instrument instrument)
    {
        // Picking the current instrument only closes the list, without storing anything or
        // restarting.
        if (instrument == Played)
        {
            ShowRows();
            return;
        }
        // Played reads the current instrument each time, so the comparison above has to come
        // before this change.
        VadPlayerPrefs.ChangeInstrument(instrument);
        VadFirebase.LogEvent("settings_select_instrument", "instrument", instrument.ToString());
        Restart?.Invoke();
    }

    private void Choose(PreferredLocalization language)
    {
        if (language == LocalizationManager.Instance.preferredLocalization)
        {
            ShowRows();
            return;
        }
        VadFirebase.LogEvent("settings_select_language", "language", language.ToString());
        // The language is stored before Reread, so that the program comes back in the new one.
        LocalizationManager.Instance.SetPreferredLocalization(language);
        Reread?.Invoke();
    }

    private static void OpenPage(string eventName, string address)
    {
        VadFirebase.LogEvent(eventName);
        Device.System.OpenAddress(address);
    }

    /// <summary>
    /// Everything but the piano is named as a guitar, and the icons above follow the same rule.
    /// Another instrument in the enum would need its own case in each of these places.
    /// </summary>
    private static string NameOf(Instrument instrument) =>
        instrument == Instrument.Piano ? Localized.String("PIANO", "Piano") : Localized.String("GUITAR", "Guitar");
}
