using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;

namespace Quenta.Tests.Menu;

public sealed class SettingsTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();
    private int _restarts;

    public SettingsTests()
    {
        var settings = _headless.Stage.Scenes.Add(new SettingsController { Restart = () => _restarts++ });
        _headless.Stage.Scenes.StartTask(settings.ShowAnimated());
        _headless.Run(.5);
    }

    public void Dispose()
    {
        LocalizationManager.Instance.SetPreferredLocalization(PreferredLocalization.English);
        _headless.Dispose();
        _installation.Dispose();
    }

    [Theory]
    [InlineData("VirtualGuitarMode", "True", "Virtual Guitar")]
    [InlineData("CurrentInstrumentKey", "Piano", "Instrument", "Piano")]
    [InlineData("PreferredLocalization", "de", "Language", "Deutsch")]
    public void What_changes_is_stored_and_starts_the_program_anew(string key, string value, params string[] clicks)
    {
        Click(clicks);
        Assert.Equal(value, Device.Settings.GetString(key));
        Assert.Equal(1, _restarts);
    }

    [Theory]
    [InlineData("Real Guitar")]
    [InlineData("Instrument", "Guitar")]
    [InlineData("Language", "English")]
    public void What_is_chosen_already_does_nothing(params string[] clicks)
    {
        Click(clicks);
        Assert.Equal(0, _restarts);
        Assert.NotNull(_headless.Stage.FindWords("Language"));
    }

    [Fact]
    public void The_keyboard_goes_on_in_the_list_that_it_has_opened()
    {
        var row = _headless.Stage.FindWords("Instrument")!;
        for (var presses = 0; presses < 9 && (_headless.Stage.Focused is not { } focused || !row.IsWithin(focused)); presses++) _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        _headless.Press(Key.Tab);
        _headless.Press(Key.Enter);
        Assert.Equal(Instrument.Piano, GameInfo.currentInstrument);
    }

    [Fact]
    public void All_licences_that_ship_can_be_read()
    {
        Click("Attributions, Licences & Legal Disclaimer");
        Assert.NotNull(_headless.Stage.FindWords("dotnet"));
        _headless.Press(Key.Escape);
        _headless.Run(.5);
        Assert.NotNull(_headless.Stage.FindWords("Language"));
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
