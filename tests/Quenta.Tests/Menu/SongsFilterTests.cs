/*
 * Checks the range of levels in four places: the arithmetic of SongDifficulty, the rows that
 * SongRows builds, the range that the static SongsListInfo keeps between refreshes, and the
 * RangeSlider. xUnit makes a new object of this class for each test and disposes it afterwards, so
 * no two tests share an Installation.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

/// <summary>The range of levels that the lists of songs show.</summary>
public sealed class SongsFilterTests : IDisposable
{
    private readonly Installation _installation = new();

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// A level outside the range widens it, so 7 turns 3 to 6 into 3 to 7. A level inside moves the
    /// nearer end: 6 is 5 away from 1 but 6 away from 12, so the minimum moves. At equal distance
    /// the maximum moves, as 6 does with 1 to 11. Pressing an end leaves only that level.
    /// </summary>
    [Theory]
    [InlineData(3, 6, 8, 2, 2, 6)]
    [InlineData(3, 6, 8, 7, 3, 7)]
    [InlineData(3, 6, 8, 4, 4, 6)]
    [InlineData(3, 6, 8, 5, 3, 5)]
    [InlineData(3, 6, 8, 3, 3, 3)]
    [InlineData(3, 6, 8, 6, 6, 6)]
    [InlineData(4, 4, 8, 4, 4, 4)]
    [InlineData(4, 4, 8, 2, 2, 4)]
    [InlineData(1, 12, 12, 6, 6, 12)]
    [InlineData(1, 12, 12, 7, 1, 7)]
    [InlineData(1, 11, 11, 6, 1, 6)]
    [InlineData(1, 7, 7, 3, 3, 7)]
    public void A_pressed_level_changes_the_range(int min, int max, int highest, int pressed, int newMin, int newMax) =>
        Assert.Equal(new SongDifficulty(newMin, newMax, highest), new SongDifficulty(min, max, highest).Press(pressed));

    [Fact]
    public void Songs_without_a_level_belong_to_every_range()
    {
        // Level 1 loses its heading with its only piece. Level 4 is also out of range, but its
        // heading stays for the sake of the piece with level 0.
        Song[] sections = [.. Enumerable.Range(1, 4).Select(level => new Song { DisplayName = "Level " + level, Annotations = [Piece(level), .. level == 4 ? [Piece(0)] : Array.Empty<Annotation>()] })];
        Assert.Equal(["Level 2", "2 on 2", "Level 3", "3 on 3", "Level 4", "0 on 4"],
            SongRows.Of(sections, levels: new SongDifficulty(2, 3, 4)).SkipLast(3).Select(row => row.title ?? string.Join(", ", row.songInfos.Select(song => $"{song.annotation.Difficulty} on {song.customLevel}"))));

        static Annotation Piece(int level) => new() { Difficulty = level, Drills = ["drill"] };
    }

    [Fact]
    public void The_range_lasts_until_the_program_ends_or_the_instrument_changes()
    {
        Annotation[] pieces = [.. Items.Item("song.1.annotation.0"), .. Items.Item("song.2.annotation.0", instrument: "guitar real-piano")];
        (pieces[0].Difficulty, pieces[1].Difficulty) = (5, 3);
        Items.Catalogue(pieces, new Song { Annotations = [.. pieces] });
        SongsListInfo.Refresh();
        Assert.Equal(new SongDifficulty(1, 5, 5), SongsListInfo.difficulty);

        SongsListInfo.difficulty = SongsListInfo.difficulty.MoveMin(4);
        SongsListInfo.Refresh();
        Assert.Equal(new SongDifficulty(4, 5, 5), SongsListInfo.difficulty);

        // Only the second piece is for the piano, so the highest level falls from 5 to 3 and the
        // range is full again.
        VadPlayerPrefs.SetCurrentInstrument(Instrument.Piano);
        SongsListInfo.Refresh();
        Assert.Equal(new SongDifficulty(1, 3, 3), SongsListInfo.difficulty);

        SongsListInfo.difficulty = SongsListInfo.difficulty.MoveMax(1);
        // The instrument outlasts the restart, or the highest level would be 5 again. The narrowed
        // range doesn't.
        _installation.Restart();
        VadPlayerPrefs.LoadInstrument();
        SongsListInfo.Refresh();
        Assert.Equal(new SongDifficulty(1, 3, 3), SongsListInfo.difficulty);
    }

    [Fact]
    public void The_ends_of_a_range_meet_but_never_pass()
    {
        using var headless = new Headless();
        var heard = new List<(int, int)>();
        var slider = headless.Stage.Scenes.Add(new RangeSlider { Width = 714, onValueChanged = range => heard.Add((range.min, range.max)) });
        slider.SetValue(new SongDifficulty(3, 6, 8), slides: false);
        headless.Step();
        Drag(3, 8);
        // The direction decides which of two balls in one place the player means.
        Drag(6, 4);
        // The minimum stops at 6 on its way to 8. Exactly two entries also mean that SetValue
        // reports nothing and a drag reports once.
        Assert.Equal([(6, 6), (4, 6)], heard);

        void Drag(int from, int to)
        {
            headless.Stage.Input.Down(Place(from));
            headless.Stage.Input.Move(Place(to));
            headless.Stage.Input.Up(Place(to));
            headless.Run(.5);
        }

        // Level 1 is at 7 and level 8 at 707, which leaves 7 at both ends of the width of 714.
        static System.Numerics.Vector2 Place(int level) => new(7 + 100 * (level - 1), 22);
    }
}
