using Quenta.Highway;

namespace Quenta.Tests.Highway;

public class HandPositionTests
{
    /// <summary>Seven frets are in sight.</summary>
    [Theory]
    [InlineData("0 3 5", 0, 0)]
    [InlineData("1 7", 0, 0)]
    [InlineData("8 9", 4, 2)]
    [InlineData("3 9", 2, 2)]
    [InlineData("0 0", 0, 0)]
    // Notes too far from the first ones have to wait.
    [InlineData("3 5 12", 0, 0)]
    [InlineData("12 5 3", 8, 5)]
    public void Makes_room_for_the_next_notes(string frets, int begins, int followsFromZero)
    {
        var notes = frets.Split(' ').Select(fret => new NoteObject { fretNumber = int.Parse(fret) }).ToArray();
        Assert.Equal((begins, followsFromZero), (HandPosition.For(notes), HandPosition.Next(0, notes.Select(note => new NoteView(note)).ToArray())));
    }
}
