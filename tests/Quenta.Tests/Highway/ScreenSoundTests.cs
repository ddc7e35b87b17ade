/*
 * Checks that a touch on an on-screen instrument plays the sample of the right pitch. PitchAt
 * shows the instrument, runs the stage for half a second, touches one place and reads the pitch
 * from the only clip recorded.
 */
using System.Numerics;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Highway;

public sealed class ScreenSoundTests : IDisposable
{
    private readonly Sounding _sounding = new();

    public void Dispose() => _sounding.Dispose();

    /// <summary>
    /// The open second string is 59, and three frets more make 62.
    /// </summary>
    [Fact]
    public void The_third_fret_of_the_second_string_is_a_D() =>
        Assert.Equal(62, PitchAt(new ScreenNeck { Anchor = Anchor.BottomEdge, Height = 544, IsPlayable = true }, new Vector2(400, 342), "guitar-melody"));

    [Fact]
    public void The_first_key_from_middle_C_is_a_C() =>
        Assert.Equal(60, PitchAt(new Keyboard { Anchor = Anchor.BottomEdge, Height = 300, Keys = new KeyRange(60, 84), IsPlayable = true }, new Vector2(20, 700), "piano"));

    private int PitchAt(View instrument, Vector2 place, string samples)
    {
        _sounding.Stage.Stage.Scenes.Add(instrument);
        _sounding.Stage.Run(.5);
        _sounding.Stage.Stage.Input.Down(place);
        return Assert.Single(_sounding.Notes(samples)).Pitch;
    }
}
