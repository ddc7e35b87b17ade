/*
 * Plays pieces on the on-screen guitar and piano from beginning to end, and tries their touches,
 * demonstrations and pauses. An Evening supplies the stage, the menu choice and the simulated
 * player: Choose opens a piece, PlayUntil plays it until a condition holds or the time is up, and
 * Stage.Run lets time pass without playing. Whatever changes the mode of the game has to come
 * before Choose. Results are read from GameInfo once the GameOver scene exists.
 */
using System.Numerics;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Tests.Highway;

namespace Quenta.Tests.Game;

/// <summary>Complete runs on the on-screen instruments, by a player with ten fingers.</summary>
public sealed class ScreenInstrumentTests
{
    /// <summary>With a step of 1, every piece of the catalogue is played.</summary>
    [Theory]
    [InlineData(Instrument.Piano, "virtual-piano", 25)]
    [InlineData(Instrument.Guitar, "guitar", 200)]
    public void Can_play_every_kind_of_piece(Instrument kind, string sheets, int step)
    {
        // Sorted by id before every step-th piece is taken, so that each run of the test plays the
        // same ones. The guitar leaves out pieces that are listed as unsuitable.
        var pieces = Items.Shipped.Annotations.Values
            .Where(piece => piece.Difficulty > 0 && APIClient.IsMelody(piece.Id) && piece.Inline.Instrument.Contains(sheets))
            .Where(piece => kind == Instrument.Piano || !Items.Shipped.Unsuitable.Contains(piece.Id))
            .Select(piece => piece.Id).Order(StringComparer.Ordinal).Where((_, i) => i % step == 0);
        // Failures are collected, so that one piece doesn't hide the others.
        var failed = new List<string>();
        foreach (var piece in pieces)
        {
            // Every piece gets a new evening, which is disposed before the next one begins.
            using var evening = new Evening(new PlayerInstrument(kind, IsOnScreen: true));
            evening.Choose(piece, PlayMode.Play);
            var isOver = evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 400);
            // A run that doesn't end in time, has no result or isn't perfect counts as failed. Ten
            // fingers can reach every note, so less than perfect points to the instrument.
            if (!isOver || GameInfo.gameOverInfo is not { totalScore: >= GameScoreObject.PerfectedScoreLimit }) failed.Add($"{piece}: {GameInfo.gameOverInfo?.totalScore}");
        }
        Assert.Empty(failed);
    }

    /// <summary>Oh! Susanna, on level 3.</summary>
    [Fact]
    public void A_mouse_is_enough_for_a_whole_song()
    {
        using var evening = new Evening(new PlayerInstrument(IsOnScreen: true)) { HasOnlyMouse = true };
        evening.Choose("song.2652.annotation.0", PlayMode.Play);
        Assert.True(evening.PlayUntil(() => Scenes.Find(nameof(VadScene.GameOver)) is not null, 100));
        // One mouse has to travel between the notes, so mastering the song is enough here.
        Assert.InRange(GameInfo.gameOverInfo!.totalScore, GameScoreObject.MasteredScoreLimit, 20000);
    }

    /// <summary>The frets of the first string: the first exercise of the course, which waits for the player.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_guitar_demonstrates_an_exercise_and_then_starts_with_its_first_note(bool isOnScreen)
    {
        using var evening = new Evening(new PlayerInstrument(IsOnScreen: isOnScreen));
        evening.Choose("song.534.annotation.0", PlayMode.Drill, "song.534.annotation.0.drill.0", isExercise: true);
        // Nobody plays yet. About 5 of the 24 seconds are over after this, which leaves 19 for the
        // demonstration, within the 22 allowed below.
        Assert.True(evening.Stage.RunUntil(() => evening.Position > 5));
        Assert.True(evening.Notes.RunState.isShowingPrehear);

        // The exercise takes 24 seconds.
        Assert.True(evening.Stage.RunUntil(evening.Notes.HasActiveHits, 22));
        evening.Stage.Run(1);
        // A second later, the position is still at the start, because the exercise waits for its
        // first note.
        Assert.Equal(0, evening.Position, .1);
        Assert.True(evening.PlayUntil(() => evening.Notes.State.IsPassed, 60));
    }

    [Theory]
    [InlineData(GameMode.Normal, true)]
    [InlineData(GameMode.PlayByEar, false)]
    public void The_strings_vibrate_during_the_demonstration_unless_the_notes_are_to_be_found_by_ear(GameMode mode, bool swing)
    {
        using var evening = new Evening(new PlayerInstrument(IsOnScreen: true));
        // Chosen before the piece is opened, which then starts in this mode.
        GameInfo.Choose(new Choice { Mode = mode });
        evening.Choose("song.2652.annotation.0", PlayMode.Practice);
        var neck = evening.Stage.Stage.Find<ScreenNeck>()!;
        Assert.True(evening.Notes.RunState.isShowingPrehear);
        // All later pictures are compared with this one, taken at the start of the demonstration.
        using var still = evening.Stage.Render();
        var changed = 0;
        // Twenty pictures, a quarter of a second apart, cover five seconds, so that a string which
        // rests in one of them is caught in another.
        for (var i = 0; i < 20; i++)
        {
            evening.Stage.Run(.25);
            using var picture = evening.Stage.Render();
            for (var line = 0; line < 6; line++)
            {
                var y = (int)neck.ToStage(neck.MiddleOf(line, 1)).Y;
                // Counts the changed pixels along the middle of a string and keeps the highest
                // number. A swinging string changes over much of its length.
                changed = Math.Max(changed, Enumerable.Range(0, picture.Width).Count(x => picture.GetPixel(x, y) != still.GetPixel(x, y)));
            }
        }
        // Rays of light and discs are narrower than a string is long.
        Assert.Equal(swing, changed > still.Width / 3);
    }

    /// <summary>The timeline is at the lower edge of the window, on top of the last string.</summary>
    [Theory]
    [InlineData(PlayMode.Play)]
    [InlineData(PlayMode.Practice)]
    public void A_note_on_the_last_string_can_be_pressed_at_its_lower_edge(PlayMode mode)
    {
        using var evening = new Evening(new PlayerInstrument(IsOnScreen: true));
        evening.Choose("song.2652.annotation.0", mode);
        evening.Press(Key.Enter);
        evening.Stage.Run(2);
        var neck = evening.Stage.Stage.Find<ScreenNeck>()!;
        // No string has the number -1, so a touch that strikes nothing can't pass for a hit.
        var struck = (-1, -1);
        neck.Struck = (line, fret) => struck = (line, fret);
        // Strings count from 0, so 5 is the last one. The touch is 30 below its middle, where the
        // timeline could catch it.
        evening.Stage.Stage.Input.Down(neck.ToStage(neck.MiddleOf(5, neck.Hand + 3) + new Vector2(0, 30)));
        Assert.Equal((5, neck.Hand + 3), struck);
    }

    [Fact]
    public void A_touch_ends_the_demonstration_and_a_pause_releases_the_touches()
    {
        const string song = "song.2193.annotation.0";
        using var evening = new Evening(new PlayerInstrument(Instrument.Piano, IsOnScreen: true));
        evening.Choose(song, PlayMode.Practice);
        Assert.True(evening.Notes.RunState.isShowingPrehear);

        // Z stands for the first key of the on-screen keyboard, as the check of that key shows.
        evening.Press(Key.Z);
        Assert.False(evening.Notes.RunState.isShowingPrehear);
        var keys = evening.Stage.Stage.Find<Keyboard>()!;
        Assert.True(keys.IsDown(keys.Keys.First));

        // The first Escape pauses, and must release the key although Z was never let go; the
        // second one continues. The piece can then still be passed.
        evening.Press(Key.Escape);
        evening.Stage.Run(1);
        Assert.False(keys.IsDown(keys.Keys.First));
        evening.Press(Key.Escape);
        Assert.True(evening.PlayUntil(() => evening.Notes.State.IsPassed, 120));
    }

    [Fact]
    public void The_window_may_change_its_shape_between_two_pieces()
    {
        const string song = "song.2193.annotation.0";
        using var evening = new Evening(new PlayerInstrument(Instrument.Piano, IsOnScreen: true));
        var errors = ErrorLog.Count;
        evening.Choose(song, PlayMode.Play);
        evening.Leave();
        evening.Stage.Run(2);
        // Changed while no piece is open, so the second one has to fit a window that the first
        // never had.
        evening.Stage.Stage.Resize(820, 808);
        evening.Choose(song, PlayMode.Play);
        Assert.Equal(errors, ErrorLog.Count);
    }

    [Fact]
    public void Without_a_piece_the_guitar_can_be_tried_out()
    {
        using var evening = new Evening(new PlayerInstrument(IsOnScreen: true));
        GameInfo.Choose(new Choice { IsFreePlay = true });
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        evening.Stage.Run(2);
        Assert.Equal(0, evening.Notes.State.Charge);
        // Loaded before the touch, so that its sound is there when the string is struck.
        Sounding.Load(Samples.GuitarString(1, 3)!);
        var before = evening.Sounds.Count;
        evening.Stage.Stage.Input.Down(new(400, 342));
        Assert.Equal(before + 1, evening.Sounds.Count);
        // Seven frets are in sight; moving the hand shows the others.
        for (var i = 0; i < 12; i++) evening.Press(Key.Right);
        Assert.Equal(ScreenNeck.MostHand, evening.Stage.Stage.Find<ScreenNeck>()!.Hand);

        // Trying out the guitar earns no XP, even after returning to the menu.
        evening.Leave();
        Assert.True(evening.Stage.RunUntil(() => Scenes.Find(nameof(VadScene.Menu)) is { IsActive: true }));
        Assert.Equal(0, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
    }
}
