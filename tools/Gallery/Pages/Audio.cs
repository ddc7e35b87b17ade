using Quenta.Audio;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Gallery.Pages;

public static class Audio
{
    public static View TunerDial() => new View
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Night(),
            new Stars(90, 100, 420) { Hidden = (x, y) => Math.Abs(x - 660) < 210 && y > 190 },
            new Halo(640, 300, 420, Look.String, .62f),
            new TunerScale(),
            new Label("A", Look.TypeNote) { Anchor = Anchor.Top, Y = 162 },
            new TunerNeedle { Cents = 12 },
            new Row
            {
                Anchor = Anchor.Top, Y = 588, Gap = Look.SpaceGroup,
                Children = [.. "EADGBe".Select(c => new Head(c.ToString(), Look.SizeHeadLarge) { Tone = c == 'A' ? Look.Action : Look.SurfaceCard })],
            },
        ],
    };

    /// <summary>Strokes on a calculated guitar; `tools/Listen` opens the same with a recording or the microphone.</summary>
    public static View MicTest()
    {
        Device.Microphone = new ScriptedMicrophone(GuitarSound.Record([(0.2, [40]), (0.7, [45, 52, 57, 61, 64]), (1.5, [64])]));
        return new MicTestController();
    }
}
