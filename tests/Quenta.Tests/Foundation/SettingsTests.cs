/*
 * Checks the settings behind VadPlayerPrefs: under which keys they are stored, how long they last
 * and for which instrument they apply. The tests call the setters and read back through the
 * getters or, where the key itself matters, straight from Device.Settings. Many values depend on
 * the clock of the Installation and on the static GameInfo.instrument, so both have to be set
 * before the value is written or read.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class SettingsTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    // These look like typos, but players' data is stored under them.
    [Theory]
    [InlineData("HasNewAchievement", "True")]
    [InlineData("HasSeenRiffSlidesKey", "True")]
    [InlineData("HasForeceDetectionMeasurement", "True")]
    [InlineData("HasSeenTunerToday2-2024-3-7", "True")]
    [InlineData("CurrentHeosJourneyChallenge_rg_piano", "x")]
    public void Odd_keys_stay_unchanged(string key, string value)
    {
        // All setters run for every row, and the row picks the key to look at. The date in the
        // tuner key is the day on which an Installation begins by default.
        VadPlayerPrefs.SetHasNewActivity(true);
        VadPlayerPrefs.SetHasSeenRhythmImproviseSlides(true);
        VadPlayerPrefs.SetHasForcedMeasureDetectionDelay(true);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        // The instrument has to be chosen before the challenge is stored, because its name is part
        // of the key.
        VadPlayerPrefs.SetCurrentInstrument(Instrument.Piano);
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge("x");

        Assert.Equal(value, Device.Settings.GetString(key));
        // The similar name is misleading: HasSeenRiffSlides does not read "HasSeenRiffSlidesKey",
        // which belongs to the rhythm slides set above.
        Assert.False(VadPlayerPrefs.HasSeenRiffSlides());
    }

    [Fact]
    public void A_daily_flag_ends_at_five_in_the_morning()
    {
        // One second before five still counts as 7 March, so the flag set here is gone a second
        // later.
        _installation.SetNow("2024-03-08 04:59:59");
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        Assert.True(VadPlayerPrefs.HasSeenTunerToday());
        _installation.SetNow("2024-03-08 05:00:00");
        Assert.False(VadPlayerPrefs.HasSeenTunerToday());
    }

    [Fact]
    public void The_virtual_modes_apply_only_to_their_instrument()
    {
        VadPlayerPrefs.SetIsVirtualInstrument(true);
        VadPlayerPrefs.SetCurrentInstrument(Instrument.Piano);
        // After the restart the instrument has to come from the stored settings. The virtual mode
        // is still stored, but a piano ignores it; choosing the guitar brings it back.
        _installation.Restart();
        VadPlayerPrefs.LoadInstrument();
        Assert.Equal(new PlayerInstrument(Instrument.Piano), GameInfo.instrument);
        VadPlayerPrefs.SetCurrentInstrument(Instrument.Guitar);
        Assert.True(GameInfo.isVirtualGuitarMode);
    }

    [Fact]
    public void Each_instrument_keeps_its_place_on_the_course()
    {
        // Writes all the challenges before reading any. If two instruments shared a key, the
        // earlier one would read back the later one's text.
        PlayerInstrument[] instruments = [.. PlayerInstrument.Named.Values];
        foreach (var instrument in instruments)
        {
            GameInfo.instrument = instrument;
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge($"{instrument}");
        }
        Assert.All(instruments, instrument =>
        {
            GameInfo.instrument = instrument;
            Assert.Equal($"{instrument}", VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        });
    }

    [Fact]
    public void Shares_count_once_a_day_and_the_assessed_level_never_falls()
    {
        VadPlayerPrefs.SetHasSharedBadge();
        VadPlayerPrefs.SetHasSharedBadge();
        Assert.Equal(1, VadPlayerPrefs.GetSharedCount());

        VadPlayerPrefs.SetUserAssessmentLevel(5);
        VadPlayerPrefs.SetUserAssessmentLevel(3);
        // The 4 is set while the on-screen instrument is chosen. Neither it nor the 3 before may
        // change the 5 read with the default instrument.
        GameInfo.instrument = new PlayerInstrument(IsOnScreen: true);
        VadPlayerPrefs.SetUserAssessmentLevel(4);
        GameInfo.instrument = new PlayerInstrument();
        Assert.Equal(5, VadPlayerPrefs.GetUserAssessmentLevel());
    }
}
