/*
 * Checks the choices that GameInfo, ChosenRun and SongRules make before a piece is played: the
 * input delay, the selected annotations, the game mode, the voice file and the special rules of
 * some pieces. Most of these depend on static state such as the instrument, the language or stored
 * preferences, so the tests set that state first and then read the result. The Installation gives
 * each test its surroundings and can be restarted to see what was saved.
 */
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Tests.Content;

namespace Quenta.Tests.Foundation;

public sealed class GameInfoTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void The_measured_delay_comes_first()
    {
        // -1 says that no delay is known for the device, and a measurement is needed.
        Assert.Equal(-1, GameInfo.LoadInputDelay("test"));
        Assert.True(GameInfo.needDetectionMeasurement);

        // The local delay is given in seconds and loaded in milliseconds: 0.183 becomes 183.
        GameInfo.SetLocalDetectionDelay(0.183f);
        Assert.Equal(183, GameInfo.LoadInputDelay("test"));
        // A forced measurement puts the local delay aside, so the result is -1 again until a
        // detection time is added.
        VadPlayerPrefs.SetHasForcedMeasureDetectionDelay(true);
        Assert.Equal(-1, GameInfo.LoadInputDelay("test"));

        VadPlayerPrefs.AddDetectionTime(230);
        Assert.Equal(230, GameInfo.LoadInputDelay("test"));
        Assert.False(GameInfo.needDetectionMeasurement);
        // The total is 230 ms = 0.23 s, and the input delay is 0.025 s less: 0.205.
        Assert.Equal((0.23f, 0.205f), (GameInfo.GetTotalDelayTime(), GameInfo.inputDelay));
        Assert.Equal((0.23f, 0.205f), (ChosenRun.Ways().OutputToInputDelay, ChosenRun.Ways().DetectionDelay));
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        // The on-screen instrument has nothing to detect, so its detection delay is 0 and only the
        // 0.025 s remain.
        Assert.Equal((0.025f, 0), (ChosenRun.Ways().OutputToInputDelay, ChosenRun.Ways().DetectionDelay));

        GameInfo.instrument = new PlayerInstrument();
        // The measured delay must survive a restart, so it is read from the preferences and not
        // from GameInfo.
        _installation.Restart();
        Assert.Equal(230, VadPlayerPrefs.GetInputDelay("test"));
    }

    /// <summary>
    /// Choosing the rhythm, annotation 1, still makes annotation 0 the songAnnotation, while
    /// activeAnnotation is what is played: the chosen annotation, or the drill if one is given.
    /// </summary>
    [Theory]
    [InlineData("song.7.annotation.1", null, "song.7.annotation.1")]
    [InlineData("song.7.annotation.0", "song.7.annotation.0.drill.1", "song.7.annotation.0.drill.1")]
    public void The_picture_comes_from_the_melody(string chosen, string? drill, string played)
    {
        var melody = Items.Item("song.7.annotation.0", drills: 2).ToArray();
        melody[0].TrackHref = "tracks/song-12.mp3";
        var catalogue = Items.Catalogue([.. melody, .. Items.Item("song.7.annotation.1")]);

        GameInfo.SetSelectedAnnotation(catalogue.GetAnnotationById(chosen), PlayMode.Drill, PlayType.HerosJourney, SongType.Melody, false, drill, null);
        Assert.Equal(("song.7.annotation.0", played), (GameInfo.songAnnotation!.Id, GameInfo.activeAnnotation!.Id));
    }

    /// <summary>
    /// Null leaves the chosen mode as it is. False takes the hidden notes out of it, so Insanity
    /// becomes SuperSpeed and Memory becomes Normal. True on Mastery gives Memory.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Normal, null, GameMode.Normal)]
    [InlineData(GameMode.Mastery, null, GameMode.Mastery)]
    [InlineData(GameMode.Speed, null, GameMode.Speed)]
    [InlineData(GameMode.SuperSpeed, null, GameMode.SuperSpeed)]
    [InlineData(GameMode.Memory, null, GameMode.Memory)]
    [InlineData(GameMode.PlayByEar, null, GameMode.PlayByEar)]
    [InlineData(GameMode.Insanity, null, GameMode.Insanity)]
    [InlineData(GameMode.Insanity, false, GameMode.SuperSpeed)]
    [InlineData(GameMode.Mastery, true, GameMode.Memory)]
    [InlineData(GameMode.Memory, false, GameMode.Normal)]
    public void A_run_uses_the_chosen_mode_until_the_player_hides_or_shows_the_notes(GameMode chosen, bool? hidesNotes, GameMode played) =>
        Assert.Equal(played, ChosenRun.Ways(new Choice { Mode = chosen, HidesNotes = hidesNotes }).GameMode);

    /// <summary>
    /// The language code goes before the extension: intro.mp3 becomes intro_de.mp3. Swedish keeps
    /// the plain path, and so does the virtual guitar even in English.
    /// </summary>
    [Theory]
    [InlineData("de", Instrument.Guitar, false, "voices/intro_de.mp3")]
    [InlineData("en", Instrument.Guitar, false, "voices/intro_en.mp3")]
    [InlineData("sv", Instrument.Guitar, false, "voices/intro.mp3")]
    [InlineData("en", Instrument.Guitar, true, "voices/intro.mp3")]
    [InlineData("en", Instrument.Piano, false, "voices/intro_en.mp3")]
    public void Voices_speak_the_language_of_the_player(string language, Instrument instrument, bool isVirtual, string path)
    {
        LocalizationManager.Instance.SetPreferredLocalization(Languages.FromCode(language));
        GameInfo.instrument = new PlayerInstrument(instrument, isVirtual);
        Assert.Equal(path, GameInfo.GetVoicePathForlanguage("voices/intro.mp3"));
    }

    /// <summary>
    /// Ids are matched as a whole: 28180 doesn't get the rules of 2818, and "bc-534" doesn't get
    /// those of 534. Rules can also differ between drills: drill 0 of song 2540 waits, drill 1
    /// doesn't.
    /// </summary>
    [Theory]
    [InlineData("song.2818.annotation.0", "easy full fast fixed")]
    [InlineData("song.28180.annotation.0", "")]
    [InlineData("song.2540.annotation.0.drill.0", "easy waits")]
    [InlineData("song.2542.annotation.0.drill.0", "easy waits")]
    [InlineData("song.2540.annotation.0.drill.1", "easy")]
    [InlineData("song.534.annotation.1", "easy full fixed")]
    [InlineData("song.2650.annotation.0", "easy full")]
    [InlineData("song.bc-534.annotation.0", "")]
    public void Some_pieces_have_their_own_rules(string id, string expected)
    {
        var rules = SongRules.Of(id);
        // Writes the rules that are set as words in a fixed order, so one string shows the missing
        // ones too. No rules give an empty string.
        Assert.Equal(expected, string.Join(" ", new[]
        {
            (rules.HasEasyCharge, "easy"), (rules.HasFullTempo, "full"), (rules.HasFastCharge, "fast"),
            (rules.HasFixedSpeed, "fixed"), (rules.Waits, "waits"),
        }.Where(rule => rule.Item1).Select(rule => rule.Item2)));
    }
}
