/*
 * Hands readings directly to TunerRules, through the interface that the AudioController uses, so
 * no sound is needed. Hear and HearNothing move the clock before each reading, because the rules
 * depend on both the number of readings and the time. The tests cover the automatic choice of a
 * string, a string chosen by the player, and the guided tuning from string to string.
 */
using Quenta.Audio;
using Quenta.Platform;

namespace Quenta.Tests.Audio;

public sealed class TunerRulesTests : IDisposable
{
    /// <summary>
    /// Seconds between two readings: 512 samples at 16 kHz.
    /// </summary>
    private const double Reading = .032;

    private readonly Headless _headless = new();
    private readonly AudioController _audio = new();
    private TunerRules _tuner = new();

    private TunedString LowE => _tuner.Strings[0];

    private TunedString A => _tuner.Strings[1];

    public void Dispose() => _headless.Dispose();

    /// <summary>Even if several readings arrive in one frame, or after a delay.</summary>
    [Theory]
    [InlineData(Reading)]
    [InlineData(0)]
    [InlineData(.3)]
    public void A_string_is_in_tune_after_seventeen_good_readings(double gap)
    {
        // Nine readings aren't enough to show a string. The tenth is the first that counts, so
        // after 25 there are 16 good ones and a score of 69, and the 26th is the seventeenth.
        Hear("E", 5, count: 9, gap);
        Assert.Null(_tuner.Heard);
        Hear("E", 5, count: 16, gap);
        Assert.Equal(69, LowE.Score);
        Assert.False(LowE.IsInTune);
        Hear("E", 5, gap: gap);
        Assert.True(LowE.IsInTune);
        Assert.Equal(1, _tuner.Progress);
    }

    [Fact]
    public void An_occasional_overtone_does_not_matter()
    {
        Hear("E", 5, count: 9);
        for (var i = 0; i < 20; i++)
        {
            // Each E is followed by a B. A single different name must neither replace the string
            // nor undo its progress.
            Hear("E", 5);
            Hear("B", 2);
        }
        Assert.True(LowE.IsInTune);
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(-7, true)]
    public void Only_a_few_cents_are_tolerated(double cents, bool isInTune)
    {
        // 60 readings are far more than the 26 needed, so the result depends on the cents alone.
        Hear("E", cents, count: 60);
        Assert.Equal(isInTune, LowE.IsInTune);
    }

    [Fact]
    public void A_new_note_name_must_last_before_it_is_shown()
    {
        Hear("E", 20, count: 10);
        Hear("A", 3, count: 9);
        // One E in between makes the count of the new name start again: the nine readings before
        // it are lost, and it takes ten in a row to show the A.
        Hear("E", 20);
        Hear("A", 3, count: 9);
        Assert.Same(LowE, _tuner.Heard!.Value.String);
        Hear("A", 3);
        Assert.Equal((A, 3), _tuner.Heard);
    }

    [Fact]
    public void A_chosen_string_is_kept_until_it_is_clicked_again()
    {
        var played = new List<TunedString>();
        _tuner.Selected += played.Add;
        _tuner.Press(A);
        Assert.Equal([A], played);
        // The 30 readings last 0.96 s, during which the tuner is deaf to its own note. The
        // returned name tells the caller which string to measure against.
        Assert.Equal("A", Hear("E", 0, count: 30)); // Its own note is still playing.
        Assert.Null(_tuner.Heard);
        Hear("A", 0, count: 60);
        Assert.True(A is { IsInTune: true, IsHighlighted: true });
        // The second press on the same string releases it, and no name is returned any more.
        _tuner.Press(A);
        Assert.True(_tuner.IsAutomatic);
        Assert.Equal("", Hear("E", 0));
    }

    [Fact]
    public void A_wrong_string_is_shown_after_a_while()
    {
        _tuner.Press(A);
        // Waits until the note played for the chosen string is over, since readings before that
        // are ignored.
        _headless.Run(1.4);
        HearWrong(29);
        // 29 wrong readings, or 0.93 s, are still forgiven; after 49 the played string is marked
        // clearly.
        Assert.Equal(0, LowE.Wrongness);
        HearWrong(20);
        Assert.True(LowE.Wrongness > .5f);
        Assert.Equal(0, _tuner.Strings[2].Wrongness);

        void HearWrong(int count)
        {
            for (var i = 0; i < count; i++)
            {
                _headless.Step(Reading);
                // Measured against the chosen A the note is 500 cents flat, but it is exactly an
                // E. The rules find the wrong string by this second name.
                Delegate.AudioControllerDidReceiveTunerData(_audio, 32, 0, -500, "A", "E", 0);
            }
        }
    }

    [Fact]
    public void The_guided_tuning_goes_from_string_to_string()
    {
        _tuner = new TunerRules(isGuided: true);
        foreach (var each in _tuner.Strings)
        {
            // The guide moves on only in silence, and eleven empty readings are enough. It then
            // plays the note of the next string, which has to end before readings count.
            HearNothing(11);
            Assert.Same(each, _tuner.Selection);
            _headless.Run(1.4);
            Hear(each.Name, 0, count: 30);
            Assert.True(each.IsInTune);
        }
        // Silence after the last string must not start another round or undo the tuning.
        HearNothing(30);
        Assert.All(_tuner.Strings, each => Assert.True(each.IsInTune));
    }

    /// <summary>
    /// Looks up the field on each use, because the guided test replaces the tuner.
    /// </summary>
    private ITunerDelegate Delegate => _tuner;

    private string Hear(string name, double cents, int count = 1, double gap = Reading)
    {
        var locked = "";
        for (var i = 0; i < count; i++)
        {
            _headless.Step(gap);
            locked = Delegate.AudioControllerDidReceiveTunerData(_audio, 0, 0, cents, name, "", 0);
        }
        return locked;
    }

    private void HearNothing(int count)
    {
        for (var i = 0; i < count; i++)
        {
            _headless.Step(Reading);
            Delegate.AudioControllerDidReceiveEmptyTunerData(_audio);
        }
    }
}
