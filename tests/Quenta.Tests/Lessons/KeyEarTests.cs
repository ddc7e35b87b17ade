/*
 * Gives KeyEar a noisy reading and then forty more, .032 seconds apart, and checks the key it
 * settles on: stray readings and some an octave too low don't matter, but an even mix of two other
 * keys gives none.
 */
using Quenta.Lessons;

namespace Quenta.Tests.Lessons;

public class KeyEarTests
{
    private const double Step = .032;

    /// <summary>The tuner's readings, repeated for more than a second.</summary>
    [Theory]
    [InlineData("60", 60)]
    [InlineData("60 60 60 60 60 62", 60)]
    [InlineData("60 62", null)]
    [InlineData("60 48", 60)]
    [InlineData("48 48 60", 60)]
    [InlineData("48", 48)]
    public void The_key_that_is_held_is_found(string readings, int? expected)
    {
        var ear = new KeyEar();
        int[] keys = [.. readings.Split(' ').Select(int.Parse)];

        // A stroke starts with noise.
        ear.Hear(79, 0);
        for (var i = 0; i < 40; i++) ear.Hear(keys[i % keys.Length], (i + 1) * Step);

        Assert.Equal(expected, ear.Key);
    }
}
