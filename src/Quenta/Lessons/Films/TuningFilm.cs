/*
 * Mixes the plucks of one open string into a sound and shows a pitch scale that follows them. Of
 * and Show both read Plucks, which keeps the scale in step with what is heard. The same line
 * number selects the string's sound, its name on the scale and the highlighted peg.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>Shows which peg belongs to a string, and how to tune it.</summary>
internal sealed class TuningFilm(int line, AudioClip sound) : DrawnFilm(sound)
{
    private const float Seconds = 8;
    private const float Zoom = Wide / 1280;

    /// <summary>The string is plucked several times while its pitch rises.</summary>
    private static readonly (double At, double Cents)[] Plucks = [(1.2, -28), (2.8, -16), (4.4, -7), (6, 0)];

    private PitchScale _scale = null!;

    public static TuningFilm Of(int line) => new(line, FilmSound.Mix(Technical.OpenStrings[line], Plucks, Seconds));

    protected override float MoonX => 700;

    public override void Show(double second)
    {
        _ = Picture;
        // Before the first pluck at 1.2 s the index is -1, and the scale gets no pitch.
        var last = Array.FindLastIndex(Plucks, pluck => pluck.At <= second);
        _scale.Cents = last < 0 ? null : Plucks[last].Cents;
        // Stays 0 until the last pluck at 6 s and reaches 1 at 7.5 s, before the 8 seconds are
        // over.
        _scale.Progress = (float)Math.Clamp((second - Plucks[^1].At) / 1.5, 0, 1);
    }

    protected override View MakeScene() => new()
    {
        Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Origin = default, Scale = new(Zoom), Overflow = 0,
        Children =
        [
            new Headstock(line),
            _scale = new PitchScale(AudioController.ebgdaeNames[^(line + 1)]),
            .. Enumerable.Range(0, NeckPlan.Strings).Select(each => Headstock.NewPeg(each, isHighlighted: each == line)),
        ],
    };
}
