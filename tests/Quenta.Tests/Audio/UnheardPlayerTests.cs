/*
 * Feeds synthetic sound through the detector and checks when UnheardPlayer counts notes and when
 * it reports an unheard player. Listen cuts the samples into windows; for each one it first
 * advances the player's clock and then runs the detector, whose outputs come back to the same
 * player through Ear. xUnit creates the class anew for each case, so no case inherits notes or
 * time from another.
 */
using Quenta.Audio;

namespace Quenta.Tests.Audio;

public class UnheardPlayerTests
{
    private const int Rate = AudioController.sampleRate;

    private readonly UnheardPlayer _player = new();
    private readonly DetectionAlgorithm _detector = new(Rate);

    public UnheardPlayerTests() => _detector.RegisterHandler(new Ear(_player));

    [Theory]
    [InlineData("a string", true)]
    [InlineData("a soft string in a quiet room", true)]
    [InlineData("a quiet room", false)]
    [InlineData("a hum", false)]
    [InlineData("knocks", false)]
    [InlineData("a voice that glides", false)]
    public void Only_notes_are_taken_for_a_player(string sound, bool isHeard)
    {
        // The sound goes on from before the player's turn.
        var samples = Make(sound, 32);
        // Each call starts a new row of windows, so no window reaches across the 2 s mark. The
        // turn lasts 30 s, and the string that Make puts at 26 s sounds 24 s into it.
        Listen(samples.AsSpan(0, 2 * Rate), isTurn: false);
        Listen(samples.AsSpan(2 * Rate), isTurn: true);
        Assert.Equal(isHeard, _player.Notes > 0);
        Assert.Equal(!isHeard, _player.IsUnheard);
    }

    [Fact]
    public void A_player_of_fast_notes_is_heard()
    {
        Listen(GuitarSound.Record(Enumerable.Range(1, 16).Select(i => (i * .3, new[] { 44 + i })), ring: .3), isTurn: true);
        Assert.True(_player.Notes > 0);
    }

    [Fact]
    public void The_program_itself_is_not_taken_for_the_player()
    {
        var silence = new float[25 * Rate];
        Listen(silence, isTurn: true);
        Assert.True(_player.IsUnheard);
        Listen(GuitarSound.Record([(0.5, [45])], ring: 3), isTurn: false);
        Assert.False(_player.IsUnheard);
        // Unheard again after 1 s of silence: the notes outside the turn have not counted as the
        // player's.
        Listen(silence.AsSpan(0, Rate), isTurn: true);
        Assert.True(_player.IsUnheard);
    }

    [Fact]
    public void A_player_who_was_heard_may_read_for_a_while()
    {
        _player.Trust();
        _player.Step(isTurn: true, 100);
        Assert.False(_player.IsUnheard);
        // Trust covers the first 100 s, but not 200 s.
        _player.Step(isTurn: true, 100);
        Assert.True(_player.IsUnheard);
    }

    private static float[] Make(string sound, int seconds)
    {
        var random = new Random(1);
        var samples = new float[seconds * Rate];
        if (sound.EndsWith("string") || sound.Contains("soft")) GuitarSound.Record([(26, [57])], ring: 2).CopyTo(samples, 0);
        double phase = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var second = (double)i / Rate;
            var noise = 2 * random.NextSingle() - 1;
            // Scaled before the noise is added below, so only the string becomes soft, not the
            // room.
            if (sound.Contains("soft")) samples[i] *= .05f;
            // A knock every .7 s; 0.1 s after its start it has faded to exp(-4), about 2 %.
            if (sound == "knocks") samples[i] = noise * (float)Math.Exp(-40 * (second % .7));
            // A cable hums with all multiples of the mains frequency. A syllable rises and falls by some half steps.
            phase += 2 * Math.PI * (sound == "a hum" ? 50 : 140 + 25 * Math.Sin(7 * second)) / Rate;
            if (sound is "a hum" or "a voice that glides")
                for (var harmonic = 1; harmonic < 12; harmonic++) samples[i] += .05f / harmonic * (float)Math.Sin(harmonic * phase);
            samples[i] += .0003f * noise;
        }
        return samples;
    }

    private void Listen(ReadOnlySpan<float> samples, bool isTurn)
    {
        // Samples shorter than one window cause no step at all, and a rest too short for a further
        // step is dropped.
        for (var end = AudioController.WindowLength; end <= samples.Length; end += AudioController.StepLength)
        {
            _player.Step(isTurn, (double)AudioController.StepLength / Rate);
            _detector.HandleData(samples.Slice(end - AudioController.WindowLength, AudioController.WindowLength));
        }
    }

    private sealed class Ear(UnheardPlayer player) : IHandler
    {
        public void Handle(DetectionOutput heard) => player.Hear(heard);
    }
}
