/*
 * Plays songs, lessons and trainers with a player who does random things in between, and checks
 * that the menu can still be reached without a logged error. Both tests draw a scene from a seeded
 * Random and hand AssertLeaves a way to keep playing. That method alternates deeds with up to six
 * seconds of play, and then tries to get out with Escape and the Exit button. The same Random
 * makes all choices of an evening, so an additional draw changes everything that follows it.
 */
using System.Numerics;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Tests.Lessons;
using Quenta.Ui;

namespace Quenta.Tests.Game;

/// <summary>A player who also clicks and presses anything between the notes. There must always be a way out, and nothing may break.</summary>
public sealed class RestlessTests
{
    private const int Deeds = 40;
    private static readonly Key[] Keys = [Key.Escape, Key.Space, Key.Enter, Key.Enter, Key.L, Key.Tab, Key.Up, Key.Down, Key.Left, Key.Right];

    /// <summary>The number of simulated evenings; more on request.</summary>
    private static int Evenings => int.TryParse(Environment.GetEnvironmentVariable("QUENTA_TEST_EVENINGS"), out var count) ? count / 20 : 4;

    [Fact]
    public void In_a_song()
    {
        // A drill may be drawn below, which takes the first drill of the song; a song without
        // drills would fail there.
        var songs = Items.Shipped.Annotations.Values.Where(song => song is { Difficulty: > 0, Duration: > 5 and < 60, Inline.Instrument: "guitar" } && song.GetDrillIds().Length > 0).ToArray();
        // The variable is divided by 20 without a remainder: 100 makes 5 evenings, and a number
        // below 20 makes none.
        for (var seed = 0; seed < Evenings; seed++)
        {
            var random = new Random(seed);
            // Misses about one note in twenty. Seeds 3, 7, 11 and so on get the on-screen
            // instrument.
            using var evening = new Evening(new PlayerInstrument(IsOnScreen: seed % 4 == 3)) { Plays = _ => random.Next(20) > 0 };
            // Next excludes its upper bound, so the + 1 lets PlayByEar be drawn too.
            GameInfo.Choose(new Choice { Mode = (GameMode)random.Next((int)GameMode.PlayByEar + 1) });
            var song = songs[random.Next(songs.Length)];
            var mode = (PlayMode)random.Next(3);
            evening.Choose(song.Id, mode, mode == PlayMode.Drill ? song.GetDrillIds()[0] : null, isExercise: random.Next(2) == 0);
            AssertLeaves(seed, random, evening.Stage, seconds => evening.PlayUntil(IsOut, seconds));
        }
    }

    [Fact]
    public void In_a_lesson_and_with_a_trainer()
    {
        for (var seed = 0; seed < Evenings; seed++)
        {
            var random = new Random(seed);
            using var pupil = new Pupil(isVirtual: seed % 4 == 3);
            // Even seeds open a lesson and odd ones a trainer. As the virtual pupils have odd
            // seeds, they meet trainers here.
            if (seed % 2 == 0) pupil.Open(random.GetItems(Pupil.Lessons.ToArray(), 1)[0]);
            else pupil.Open(random.GetItems(TrainerItem.All, 1)[0]);
            AssertLeaves(seed, random, pupil.Stage, seconds => pupil.LearnUntil(IsOut, seconds));
        }
    }

    private static bool IsOut() => GameInfo.isLoadingMenuScene;

    private static void AssertLeaves(int seed, Random random, Headless stage, Action<double> play)
    {
        Scenes.Register(nameof(VadScene.Tuner), () => new TunerController { IsCovered = true });
        Scenes.Register(nameof(VadScene.GameOver), () => new GameOverController());
        // Counted before the first deed, so that errors of earlier evenings don't matter.
        var errors = ErrorLog.Count;
        for (var deed = 0; deed < Deeds && !IsOut(); deed++)
        {
            // Every other player is also impatient.
            if (seed % 2 == 1 && random.Next(2) == 0) Impatience.Act(random, stage);
            else Do(random, stage);
            play(random.NextDouble() * 6);
        }
        // Escape closes whatever is open, or pauses; the pause menu has a way out.
        for (var tries = 0; tries < 30 && !IsOut(); tries++)
        {
            // Exit is clicked when the pause menu is the one popup that shows and no tuner is
            // open. In other cases, something else has to be closed first.
            if (stage.Stage.All().OfType<VadPopup>().Where(popup => popup.isShowing).ToList() is [PauseMenu] && Scenes.Find(nameof(VadScene.Tuner)) is null) stage.Click("Exit");
            else stage.Press(Key.Escape);
            stage.Run(2);
        }
        // The seed stands on both sides, so that a failure tells which evening to repeat.
        Assert.Equal((seed, true, errors), (seed, IsOut(), ErrorLog.Count));
    }

    private static void Do(Random random, Headless stage)
    {
        // Six of ten deeds are keys, two are clicks, one is a pause and one a new window size.
        switch (random.Next(10))
        {
            case 0:
                stage.Stage.SendPause(true);
                stage.Run(.1);
                stage.Stage.SendPause(false);
                break;
            case 1:
                stage.Stage.Resize(random.Next(700, 2000), random.Next(400, 1400));
                break;
            case 2 or 3:
                // The range stays the same after a resize, so a click can also land outside a
                // smaller window.
                var place = new Vector2(random.Next(1280), random.Next(720));
                stage.Stage.Input.Down(place);
                stage.Step();
                stage.Stage.Input.Up(place);
                break;
            default:
                stage.Press(Keys[random.Next(Keys.Length)]);
                break;
        }
    }
}
