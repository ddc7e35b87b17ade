/*
 * Renders the piano sheet without a window and checks what the player sees of played and missing
 * keys. The tests build a HighwayState with a piano setup, add a PianoSheet to the headless stage
 * and let frames pass before they look. One compares pixels, the other asks the Keyboard on the
 * stage which keys are down.
 */
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Tests.Highway;

public class PianoSheetTests
{
    /// <summary>Both are at the same place. A player who presses the wrong one must see it.</summary>
    [Fact]
    public void D_sharp_looks_unlike_D()
    {
        using var headless = new Headless();
        var state = new HighwayState();
        state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano) };
        var sheet = headless.Stage.Scenes.Add(new PianoSheet(state));
        headless.Step();
        Assert.False(Played(62).SequenceEqual(Played(63)));

        // Shows the pitch on the same sheet and takes the picture from the top row down to where
        // the keys begin. Keys differ for 62 and 63 anyway, so including them would let the test
        // pass even if the sheet showed both alike.
        SKColor[] Played(int pitch)
        {
            sheet.ShowPlayed(pitch);
            using var picture = headless.Render();
            // Without the keys below the sheet.
            return picture.Pixels[..(picture.Width * (int)(picture.Height * (1 - sheet.WayPlace!.Value)))];
        }
    }

    /// <summary>A player with a wrong key in a chord, or with only one hand right, must see which key is missing.</summary>
    [Theory]
    [InlineData(true, new[] { 60, 64, 67 })]
    [InlineData(false, new int[0])]
    public void Only_the_missing_keys_of_a_begun_chord_are_pressed(bool isLesson, int[] before)
    {
        // With IsInstantPause the whole chord is pressed before anything is played; without it no
        // key is. Once the chord is begun, both cases behave the same.
        using var headless = new Headless();
        var state = new HighwayState();
        state.RunState.Setup = new RunSetup { Instrument = new PlayerInstrument(Instrument.Piano), Mode = PlayMode.Drill, IsInstantPause = isLesson };
        NoteView[] chord = [.. new[] { 60, 64, 67 }.Select(pitch => new NoteView(new NoteObject { pitchNumber = pitch, position = new(.7f, 0), size = new(5, 1) }))];
        state.Notes.Fill(chord);
        state.Notes.LookAt(-1, 10);
        var sheet = headless.Stage.Scenes.Add(new PianoSheet(state));
        sheet.Prepare([.. chord.Select(note => note.noteObject)], []);
        Assert.Equal(before, Pressed());

        chord[0].StartedPlaying(NotePlayedTiming.Great, FrameTime.Now, wasLate: false, isFirstNote: false);
        chord[2].StartedPlaying(NotePlayedTiming.Great, FrameTime.Now, wasLate: false, isFirstNote: false);
        // The outer notes are played and the middle one is left, so only 64 stays down. When that
        // follows too, the full chord is shown again.
        Assert.Equal([64], Pressed());

        chord[1].StartedPlaying(NotePlayedTiming.Great, FrameTime.Now, wasLate: false, isFirstNote: false);
        Assert.Equal([60, 64, 67], Pressed());

        IEnumerable<int> Pressed()
        {
            // Key states follow the notes only as frames pass, so a little time must run before
            // they are read.
            headless.Run(.1);
            var keys = headless.Stage.Find<Keyboard>()!;
            return Enumerable.Range(keys.Keys.First, keys.Keys.Last - keys.Keys.First).Where(keys.IsDown);
        }
    }
}
