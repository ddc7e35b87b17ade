using System.Globalization;
using System.Numerics;
using Quenta.Audio;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Highway;

public class ScreenNeckTests
{
    /// <summary>Steps are "seconds action finger string fret". Sounds are "string:fret", and the end of a sound is "string".</summary>
    [Theory]
    // A pressed fret sounds without a strum, as long as it is held.
    [InlineData("0 down 1 2 5,1 up 1", "2:5 2")]
    // The highest fret on a string counts; when that finger is lifted, the next one sounds.
    [InlineData("0 down 1 2 3,1 down 2 2 5,2 up 2", "2:3 2:5 2:3")]
    // A finger moved across the strum area plays every string once, and an open string only while the finger is there.
    [InlineData("0 down 1 0 0,1 move 1 5 0,2 up 1", "0:0 1:0 2:0 3:0 4:0 5:0 0 1 2 3 4 5")]
    // A fretted string is strummed at its fret, and keeps ringing.
    [InlineData("0 down 1 1 3,1 down 2 0 0,2 move 2 2 0,3 up 2,4 up 1", "1:3 0:0 1:3 2:0 0 2 1")]
    // A finger slides from fret to fret.
    [InlineData("0 down 1 4 2,1 move 1 4 3,2 up 1", "4:2 4:3 4")]
    // A trembling finger is heard only once.
    [InlineData("0 down 1 3 0,.02 up 1,.05 down 1 3 0,.2 up 1,.3 down 1 3 0", "3:0 3 3:0")]
    public void Plays_what_fingers_do(string steps, string expected)
    {
        var log = new List<string>();
        var touch = new NeckTouch { Struck = (line, fret) => log.Add($"{line}:{fret}"), Damped = line => log.Add($"{line}") };
        foreach (var step in steps.Split(',').Select(step => step.Split(' ')))
        {
            var now = double.Parse(step[0], CultureInfo.InvariantCulture);
            var finger = int.Parse(step[2]);
            if (step[1] == "up") touch.Up(finger, now);
            else if (step[1] == "down") touch.Down(finger, int.Parse(step[3]) + .5f, int.Parse(step[4]), now);
            else touch.Move(finger, int.Parse(step[3]) + .6f, int.Parse(step[4]), now);
        }
        Assert.Equal(expected, string.Join(' ', log));
    }

    [Fact]
    public void Is_played_with_mouse_fingers_and_letters_and_heard_like_a_real_one()
    {
        using var headless = new Headless();
        var log = new List<string>();
        var heard = new List<int>();
        var neck = headless.Stage.Scenes.Add(new ScreenNeck { Anchor = Anchor.BottomEdge, Height = 544, IsPlayable = true, Struck = (line, fret) => log.Add($"{line}:{fret}") });
        neck.Heard = output => heard.AddRange(Enumerable.Range(0, DetectionOutput.NoteCount).Where(note => output.noteStrikes[note]).Select(note => note + DetectionOutput.LowestPitch));
        headless.Run(.5);
        var input = headless.Stage.Input;

        // The third fret of the second string, and the open low string.
        input.Down(new Vector2(400, 342), 1);
        input.Down(new Vector2(1200, 678), 2);
        input.Move(new Vector2(240, 510));
        headless.Press(Key.F);
        headless.Step();
        Assert.Equal(["1:3", "5:0", "3:2"], log);
        Assert.Equal([40, 52, 62], heard);

        // The hand moves only after the fingers are lifted.
        neck.MoveHand(5);
        headless.Run(1);
        input.Up(default, 1);
        input.Up(default, 2, canceled: true);
        input.Release(new KeyPress(Key.F));
        headless.Run(1);
        input.Down(new Vector2(400, 342), 1);
        Assert.Equal("1:8", log[^1]);
        Assert.True(neck.Shows(12) && !neck.Shows(13) && !neck.Shows(5));

        neck.IsPlayable = false;
        log.Clear();
        input.Down(new Vector2(400, 342), 2);
        headless.Press(Key.F);
        Assert.Empty(log);
    }
}
