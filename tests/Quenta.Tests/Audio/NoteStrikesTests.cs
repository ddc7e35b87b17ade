using Quenta.Audio;

namespace Quenta.Tests.Audio;

public class NoteStrikesTests
{
    [Theory]
    [InlineData("0 50 60 45 50 64", "2 6")] // the second stroke exceeds 1.4 times the 45 that were left
    [InlineData("50 60 60 60 60", "1")] // a steady tone is a single stroke
    [InlineData("40 100 90 95 80 90 70 75", "1")] // rising and pulsing, but never silent
    [InlineData("50 50 20 50", "1 4")]
    [InlineData("29 30 31", "3")] // ringing starts above the threshold, not at it
    public void A_note_is_struck_when_it_rises_above_its_fading_sound(string strengths, string strikes)
    {
        var notes = new NoteStrikes();
        var struck = new List<int>();
        var window = 0;
        foreach (var strength in strengths.Split(' ').Select(double.Parse))
        {
            window++;
            notes.Hear(5, strength, 30, 1.4);
            if (notes.Struck[5]) struck.Add(window);
        }

        Assert.Equal(strikes, string.Join(' ', struck));
    }
}
