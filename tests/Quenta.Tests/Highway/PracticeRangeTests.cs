/*
 * Checks how PracticeRange limits practice to a part of the song. Fill takes the parsed sheet and
 * the speed, and Choose then takes two shares of a pass between 0 and 1 and marks the notes inside
 * through isPlayable. The flags are set on the notes of the info given to Fill, so the tests read
 * them there.
 */
using Quenta.Highway;
using static Quenta.Tests.Highway.TestSheet;

namespace Quenta.Tests.Highway;

public sealed class PracticeRangeTests : IDisposable
{
    private const float Speed = 2.5f;

    private readonly Installation _installation = new();
    private readonly PracticeRange _range = new();
    private readonly NoteParserInfo _info = NotesParser.InfoFromSong(Small(), new SheetOptions { Speed = Speed });

    public PracticeRangeTests() => _range.Fill(_info, Speed);

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// Beats are .5 seconds apart. Rounding goes down, not towards zero, so -.1 becomes -.5. Times
    /// before the first beat or after the last come back unchanged.
    /// </summary>
    [Theory]
    [InlineData(.7f, .5f)]
    [InlineData(-.1f, -.5f)]
    [InlineData(-9, -9)]
    [InlineData(99, 99)]
    public void Goes_back_to_the_beat(float time, float expected) => Assert.Equal(expected, _range.getClosestBeatTime(time), .001f);

    /// <summary>Seconds and units are rounded differently, and the last beat is very close to the next pass.</summary>
    [Fact]
    public void Ends_with_the_pass_at_any_tempo()
    {
        for (var tempo = 60; tempo < 140; tempo++)
        {
            var bar = Bar(tempo, 4, 4, [.. Enumerable.Range(0, 4).Select(beat => At(beat * Quarter, Note(0, beat)))]);
            var info = NotesParser.InfoFromSong(Of(bar, bar, bar), new SheetOptions { Speed = Speed, Repeats = 2 });
            _range.Fill(info, Speed);
            _range.Choose(0, 1);
            Assert.Equal((true, 1), (_range.isFullRange, _range.rangePercentage));
            _range.Choose(.5f, 1);
            // A pass has 12 notes, so the second half is 6 to 11. Note 12 opens the second pass
            // and must stay out.
            Assert.Equal(info.noteObjects[6..12], info.noteObjects.Where(note => note.isPlayable));
        }
    }

    [Theory]
    [InlineData(0, 1, true, 1, "1 1 1 1")]
    [InlineData(.5f, 1, false, .5f, "0 0 1 1")]
    [InlineData(0, .5f, false, .5f, "1 1 0 0")]
    public void Does_not_judge_notes_outside(float from, float to, bool isFull, float share, string playable)
    {
        // Leaves flags from a narrower range behind, which the next choice must replace.
        _range.Choose(.25f, .3f);
        _range.Choose(from, to);
        Assert.Equal((isFull, share), (_range.isFullRange, _range.rangePercentage));
        // The chord starts at 2 of 4 seconds, exactly at .5. It belongs to the range that begins
        // there, not to the one that ends there.
        Assert.Equal(playable, string.Join(' ', _info.noteObjects.Select(note => note.isPlayable ? 1 : 0)));
    }
}
