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

        SKColor[] Played(int pitch)
        {
            sheet.ShowPlayed(pitch);
            using var picture = headless.Render();
            // Without the keys below the sheet.
            return picture.Pixels[..(picture.Width * (int)(picture.Height * (1 - sheet.WayPlace!.Value)))];
        }
    }
}
