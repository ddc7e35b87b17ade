/*
 * Drives the settings page by clicks and keys and checks what is saved, when the program restarts
 * and where the focus goes. The constructor opens the page, so every test begins with it on
 * screen. Restart and Reread are replaced by a counter, which lets a test tell a real change from
 * a repeated choice. Open and Click wait half a second for the animations.
 */
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Tests.Menu;

public sealed class SettingsTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private readonly SettingsController _settings;
    private int _restarts;

    public SettingsTests()
    {
        // Both callbacks raise the same counter, so a count of 1 means that exactly one of them
        // ran, and ran once.
        _settings = _headless.Stage.Scenes.Add(new SettingsController { Restart = () => _restarts++, Reread = () => _restarts++ });
        Open();
    }

    public void Dispose()
    {
        // The localization manager is shared by the whole process, so a language chosen here would
        // change the words that later tests look for.
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.English);
        _headless.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData("VirtualGuitarMode", "True", "Virtual Guitar")]
    [InlineData("CurrentInstrumentKey", "Piano", "Instrument", "Piano")]
    [InlineData("PreferredLocalization", "de", "Language", "Deutsch")]
    public void A_changed_setting_is_saved_and_restarts_the_program(string key, string value, params string[] clicks)
    {
        Click(clicks);
        Assert.Equal(value, Device.Settings.GetString(key));
        Assert.Equal(1, _restarts);
    }

    /// <summary>
    /// The given choices are already in force on a new installation, so the counter stays at 0 and
    /// the main list is still there.
    /// </summary>
    [Theory]
    [InlineData("Real Guitar")]
    [InlineData("Instrument", "Guitar")]
    [InlineData("Language", "English")]
    public void Choosing_the_current_value_does_nothing(params string[] clicks)
    {
        Click(clicks);
        Assert.Equal(0, _restarts);
        Assert.NotNull(_headless.Stage.FindWords("Language"));
    }

    [Fact]
    public void The_keyboard_focus_moves_into_the_list_that_it_opened()
    {
        var row = _headless.Stage.FindWords("Instrument")!;
        // Tab is pressed until the focused element contains the row's words, at most nine times.
        // If the row is not reached, Enter acts elsewhere and the final check fails.
        for (var presses = 0; presses < 9 && (_headless.Stage.Focused is not { } focused || !row.IsWithin(focused)); presses++) _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        // One Tab must land on an entry of the newly opened list and not on the page behind it.
        _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        Assert.Equal(Instrument.Piano, GameInfo.currentInstrument);
    }

    [Fact]
    public void Pressing_Escape_twice_closes_a_list_and_the_settings()
    {
        Click("Language");
        _headless.Press(Key.Escape);
        _headless.Press(Key.Escape);
        Assert.False(_settings.isShowingSettings);
    }

    [Fact]
    public void The_measured_delay_stands_after_that_of_the_device()
    {
        VadPlayerPrefs.AddDetectionTime(183);
        // The page is shown again so that its version line includes the value just saved. The
        // number before the colon is the device's delay, the one after it the measured 183.
        Open();
        Assert.NotNull(_headless.Stage.FindWords($"Quenta {DeviceInfo.appVersion} (-1:183)"));
    }

    [Fact]
    public void All_shipped_licenses_can_be_read()
    {
        Click("Attributions, Licences & Legal Disclaimer");
        Assert.NotNull(_headless.Stage.FindWords("dotnet"));
        _headless.Press(Key.Escape);
        _headless.Run(.5);
        Assert.NotNull(_headless.Stage.FindWords("Language"));
    }

    /// <summary>The player has pressed both buttons, one right after the other.</summary>
    [Theory]
    [InlineData("Back", "Attributions, Licences & Legal Disclaimer", .1)]
    [InlineData("Attributions, Licences & Legal Disclaimer", "Back", .02)]
    public void Leaving_while_another_page_opens_leaves_the_settings_intact(string first, string then, double between)
    {
        _headless.Click(first);
        // The pause is shorter than the transition, so the second click arrives while the first
        // page is still moving.
        _headless.Run(between);
        _headless.Click(then);
        _headless.Run(1);
        // Either button may win. If the settings were left, they must open again on their main
        // list and close with a single Escape.
        if (_settings.isShowingSettings) return;
        Open();
        Assert.NotNull(_headless.Stage.FindWords("Language"));
        _headless.Press(Key.Escape);
        _headless.Run(.5);
        Assert.False(_settings.Active);
    }

    [Fact]
    public void Arrow_keys_move_between_the_languages()
    {
        Click("Language");
        // With three languages in a row, the focus goes from 0 to 3, 6, 7, 4 and back to 3.
        foreach (var key in new[] { Key.Down, Key.Down, Key.Right, Key.Up, Key.Left }) _headless.Press(key);
        _headless.Press(Key.Enter);
        // The first language of the second row.
        Assert.Equal(Languages.All.Where(LocalizationManager.HasTexts).ElementAt(3), LocalizationManager.Instance.preferredLocalization);
    }

    [Fact]
    public void A_new_instrument_is_on_screen_if_the_last_one_was()
    {
        VadPlayerPrefs.SetIsVirtualInstrument(true);
        Click("Instrument", "Piano");
        Assert.True(GameInfo.isVirtualPianoMode);

        // The flag is cleared while the piano is current. The guitar was made virtual at the start
        // of the test, and it still is after the change back.
        VadPlayerPrefs.SetIsVirtualInstrument(false);
        VadPlayerPrefs.ChangeInstrument(Instrument.Guitar);
        Assert.True(GameInfo.isVirtualGuitarMode);
    }

    private void Open()
    {
        _settings.ShowAnimated();
        _headless.Run(.5);
    }

    private void Click(params string[] words)
    {
        foreach (var word in words)
        {
            _headless.Click(word);
            _headless.Run(.5);
        }
    }
}
