/*
 * Feeds pitch readings to StringTuning and checks when it calls a string done, in tune or a
 * different string. A test creates a tuning for one string, passes it a series of readings in
 * cents through Hear, and then looks at the resulting state. Most of the differences come from two
 * things: whether the string is tested or tuned, and whether silence came first, which
 * AfterSilence supplies.
 */
using Quenta.Lessons;

namespace Quenta.Tests.Lessons;

public class StringTuningTests
{
    /// <summary>
    /// The third harmonic lies an octave and a fifth above the string: 1200 * log2(3) is about 1902
    /// cents.
    /// </summary>
    private const double Overtone = 1900;

    /// <summary>
    /// Line numbers grow towards the lower strings, and 5 is the lowest one.
    /// </summary>
    private const int DString = 3;

    /// <summary>Two readings that alternate, in cents from the right pitch.</summary>
    [Theory]
    [InlineData("in tune", true, 4, 4, true, true)]
    [InlineData("an overtone now and then", true, 4, Overtone, true, true)]
    [InlineData("an overtone now and then, to be tuned", false, 4, Overtone, true, true)]
    [InlineData("a little out of tune", true, 12, 12, true, false)]
    [InlineData("out of tune", true, 20, Overtone, true, false)]
    [InlineData("out of tune, to be tuned", false, 20, 20, false, false)]
    [InlineData("slack", true, -330, -330, true, false)]
    [InlineData("it never settles", true, 4, 8, false, false)]
    public void A_ringing_string_is_judged(string _, bool isTest, double reading, double next, bool isDone, bool isInTune)
    {
        var tuning = AfterSilence(isTest);

        // Even turns give the first reading and odd turns the second, so half of the 80 readings
        // can be overtones.
        for (var i = 0; i < 80; i++) tuning.Hear(i % 2 == 0 ? reading : next);

        Assert.Equal((isDone, isInTune, false), (tuning.IsDone, tuning.IsInTune, tuning.IsOther));
    }

    [Fact]
    public void A_hard_pluck_that_starts_too_high_is_in_tune()
    {
        var tuning = new StringTuning(DString, isTest: true);

        // The pitch starts at 18 cents, is near 9 after 15 readings, and ends just above 4.
        for (var i = 0; i < 80; i++) tuning.Hear(4 + 14 * Math.Exp(-i / 15.0));

        Assert.Equal((true, true), (tuning.IsDone, tuning.IsInTune));
    }

    /// <summary>
    /// At -500 cents the D string sounds like the A string below it, so that case gets 350 readings
    /// instead of 30 before its cents must show.
    /// </summary>
    [Theory]
    [InlineData(-330, 30)]
    [InlineData(-500, 350)]
    public void A_slack_string_can_be_tuned(double cents, int readings)
    {
        var tuning = AfterSilence(isTest: false);

        for (var i = 0; i < readings; i++) tuning.Hear(cents);

        Assert.Equal((cents, false), (tuning.Cents, tuning.IsOther));
    }

    [Theory]
    [InlineData("the next one", 1, -400, true)]
    [InlineData("the one after it", 1, -900, true)]
    [InlineData("the next one, which is out of tune itself", 1, -460, true)]
    [InlineData("the right one, but slack", 1, -650, false)]
    [InlineData("the right one, but flat", 1, -60, false)]
    [InlineData("the lowest one, but slack", 5, -500, false)]
    public void A_string_that_may_be_another_one_is_noticed(string _, int line, double cents, bool isLikeOther)
    {
        var tuning = new StringTuning(line, isTest: false);
        for (var i = 0; i < 400; i++) tuning.Hear(cents);
        Assert.Equal((cents, false, isLikeOther), (tuning.Cents, tuning.IsOther, tuning.IsLikeOther));
    }

    [Fact]
    public void A_player_who_keeps_playing_another_string_is_told()
    {
        var tuning = new StringTuning(DString, isTest: true);

        // At first this could be the string of the previous page, which is still ringing.
        for (var i = 0; i < 80; i++) tuning.Hear(500);
        // 500 cents above D is the G string. After 80 readings there is no verdict yet, after 120
        // the string counts as another one, and after 320 the test ends as not in tune.
        Assert.Equal((false, false), (tuning.IsOther, tuning.IsDone));
        for (var i = 0; i < 40; i++) tuning.Hear(500);
        Assert.Equal((true, false), (tuning.IsOther, tuning.IsDone));
        for (var i = 0; i < 200; i++) tuning.Hear(500);
        Assert.Equal((true, false), (tuning.IsDone, tuning.IsInTune));
    }

    /// <summary>What sounds at once could be the string of the previous page.</summary>
    private static StringTuning AfterSilence(bool isTest)
    {
        var tuning = new StringTuning(DString, isTest);
        for (var i = 0; i < 10; i++) tuning.Hear(null);
        return tuning;
    }
}
