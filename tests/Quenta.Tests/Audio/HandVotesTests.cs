/*
 * Plays synthetic strokes of one or two notes through the detector and lets HandVotes decide whose
 * hand they belong to. Each spectrum is first added to the votes, and only then are the two hands
 * asked about.
 */
using Quenta.Audio;
using Quenta.Listen;

namespace Quenta.Tests.Audio;

public sealed class HandVotesTests
{
    private const double Stroke = .5;

    /// <summary>Also when the notes of one hand are overtones of the other's.</summary>
    [Theory]
    [InlineData(60, 48)]
    [InlineData(67, 48)]
    [InlineData(72, 48)]
    [InlineData(64, 55)]
    public void Tells_which_hand_has_struck(int right, int left)
    {
        // The order is both hands, right alone, left alone. With 67 and 48, for example, the right
        // note is 19 semitones higher, right at the third harmonic of the left one.
        Assert.Equal((true, true), StruckHands(right, left, right, left));
        Assert.Equal((true, false), StruckHands(right, left, right));
        Assert.Equal((false, true), StruckHands(right, left, left));
    }

    private static (bool Right, bool Left) StruckHands(int right, int left, params int[] played)
    {
        var votes = new HandVotes();
        var struck = (Right: false, Left: false);
        // The callback runs for each output of the detector; a hand counts as struck if a single
        // one of them says so.
        Hearing.Play(GuitarSound.Record([(Stroke, played)]), (_, heard) =>
        {
            votes.Hear(heard.spectrum, heard.isStroke);
            // As on the highway, a note must also ring.
            struck.Right |= heard.noteRingings[right - DetectionOutput.LowestPitch] && votes.IsStruck([right], [left]);
            struck.Left |= heard.noteRingings[left - DetectionOutput.LowestPitch] && votes.IsStruck([left], [right]);
        });
        return struck;
    }
}
