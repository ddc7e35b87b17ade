using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class GameInfoTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void The_measured_delay_comes_first()
    {
        Assert.Equal(-1, GameInfo.LoadInputDelay("test"));
        Assert.True(GameInfo.needDetectionMeasurement);

        GameInfo.localDetectionDelayMS = 0.183f;
        Assert.Equal(183, GameInfo.LoadInputDelay("test"));
        VadPlayerPrefs.SetHasForcedMeasureDetectionDelay(true);
        Assert.Equal(-1, GameInfo.LoadInputDelay("test"));

        VadPlayerPrefs.AddDetectionTime(230);
        Assert.Equal(230, GameInfo.LoadInputDelay("test"));
        Assert.False(GameInfo.needDetectionMeasurement);
        Assert.Equal((0.23f, 0.205f), (GameInfo.totaDelay, GameInfo.inputDelay));
        Assert.Equal((0.23f, 0.205f), (GameInfo.GetOutputToInputDelay(), GameInfo.GetDetectionDelay()));
        GameInfo.isVirtualGuitarMode = true;
        Assert.Equal((0.025f, 0), (GameInfo.GetOutputToInputDelay(), GameInfo.GetDetectionDelay()));

        GameInfo.isVirtualGuitarMode = false;
        ProgressStore.Flush();
        _installation.Restart();
        Assert.Equal(230, VadPlayerPrefs.GetInputDelay("test"));
    }

    [Theory]
    [InlineData("de", Instrument.Guitar, false, "voices/intro_de.mp3")]
    [InlineData("en", Instrument.Guitar, false, "voices/intro_en.mp3")]
    [InlineData("sv", Instrument.Guitar, false, "voices/intro.mp3")]
    [InlineData("en", Instrument.Guitar, true, "voices/intro.mp3")]
    [InlineData("en", Instrument.Piano, false, "voices/intro.mp3")]
    public void Voices_speak_the_players_language(string language, Instrument instrument, bool isVirtual, string path)
    {
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(language));
        GameInfo.currentInstrument = instrument;
        GameInfo.isVirtualGuitarMode = isVirtual;
        Assert.Equal(path, GameInfo.GetVoicePathForlanguage("voices/intro.mp3"));
    }

    [Theory]
    [InlineData("song.2818.annotation.0", "easy fast noSlow noSpeed")]
    [InlineData("song.28180.annotation.0", "")]
    [InlineData("song.2540.annotation.0.drill.0", "easy pause")]
    [InlineData("song.2540.annotation.0.drill.1", "easy")]
    [InlineData("song.534.annotation.1", "easy noSlow next")]
    [InlineData("song.2650.annotation.0", "easy noSlow")]
    [InlineData("song.bc-534.annotation.0", "")]
    public void Some_pieces_have_rules_of_their_own(string id, string rules)
    {
        SongRules.Apply(id);
        Assert.Equal(rules, string.Join(" ", new[]
        {
            (GameInfo.isEasyChargeMode, "easy"), (GameInfo.isFastChargeMode, "fast"), (GameInfo.isNoSlowChargeMode, "noSlow"),
            (GameInfo.highlightNextButton, "next"), (GameInfo.noSpeed, "noSpeed"), (GameInfo.isForcedPauseMode, "pause"),
        }.Where(rule => rule.Item1).Select(rule => rule.Item2)));
    }
}
