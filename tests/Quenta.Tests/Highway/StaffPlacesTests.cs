using System.Numerics;
using Quenta.Highway;

namespace Quenta.Tests.Highway;

public sealed class StaffPlacesTests
{
    /// <summary>Each word is a note: its time in quarters of a unit, its step from middle C, and its hand.</summary>
    [Theory]
    // The usual places: above a single head, or to the left of those of a chord.
    [InlineData("0/8r 0/-5l", "^^")]
    [InlineData("0/8r 0/4r 0/-4l 0/-8l", "<<<<")]
    // One hand is right below the other, or the next chord follows at once.
    [InlineData("0/5r 0/3l", "^v")]
    [InlineData("0/7r 0/2l 2/8r 2/5r 2/3l 2/1l", "^^^^vv")]
    public void No_finger_number_covers_a_head_or_another_number(string music, string places)
    {
        const float unit = 72;
        var notes = music.Split(' ').Select(note => note.Split('/')).Select(note => new NoteObject
        {
            position = new Vector2(int.Parse(note[0]) / 4f, int.Parse(note[1][..^1])), pitchNumber = 60 + 2 * int.Parse(note[1][..^1]), handNumber = note[1][^1] == 'r' ? 1 : 2, finger = "1",
        }).ToList();
        var laid = new StaffPlaces(notes, unit, scale: 1);
        Assert.Equal(places, string.Concat(notes.Select(note => laid.NumberOf(note) switch { { Y: 0 } => '<', { Y: < 0 } => '^', _ => 'v' })));

        var heads = notes.ConvertAll(note => new Vector2(note.startPosition * unit + laid.HeadOf(note), note.position.Y * -18));
        var numbers = notes.Select((note, i) => heads[i] + laid.NumberOf(note)).ToList();
        Assert.All(numbers, number => Assert.DoesNotContain(heads, head => Math.Abs(head.X - number.X) < 24 && Math.Abs(head.Y - number.Y) < 20));
        Assert.All(numbers, number => Assert.Single(numbers, other => Math.Abs(other.X - number.X) < 8 && Math.Abs(other.Y - number.Y) < 10));
    }
}
