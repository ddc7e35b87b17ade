using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Shows how long and how loud notes sound.</summary>
/// <param name="notes">Loudness and length of each note, from 0 to 1.</param>
internal sealed class NoteWaves(params (float Loud, float Long)[] notes) : DrawnPicture
{
    private const float Left = 150;
    private const float Line = 370;
    private const float High = 150;

    /// <summary>The loudest notes have an accent sign.</summary>
    public bool HasAccents { get; init; }

    /// <summary>The notes have no pitch, and a cross as their head.</summary>
    public bool IsMuted { get; init; }

    protected override void Paint(PicturePen pen)
    {
        var wide = (1280 - 2 * Left) / notes.Length;
        pen.Line(3, Look.StringStill, new(-400, Line), new(1700, Line));
        for (var i = 0; i < notes.Length; i++)
        {
            var (loud, length) = notes[i];
            var x = Left + i * wide;
            var isAccent = HasAccents && loud == notes.Max(note => note.Loud);
            var tone = isAccent || !HasAccents ? Look.Gold : Look.String;
            using var wave = Wave(x, wide * length, High * loud);
            pen.Shine(wave, tone.WithAlpha(70));
            pen.Fill(wave, tone, tone.WithAlpha(150));
            if (IsMuted)
            {
                pen.Line(9, Look.LightCold, new(x - 18, Line - 18), new(x + 18, Line + 18));
                pen.Line(9, Look.LightCold, new(x - 18, Line + 18), new(x + 18, Line - 18));
            }
            else pen.Disc(x, Line, 22, Look.LightCold);
            if (isAccent) pen.Line(8, Look.LightCold, new(x - 20, 170), new(x + 24, 186), new(x - 20, 202));
        }
    }

    /// <summary>Loud at first, then fading.</summary>
    private static SKPath Wave(float x, float length, float height)
    {
        const int steps = 40;
        using var wave = new SKPathBuilder();
        wave.MoveTo(x, Line);
        for (var i = 0; i <= steps; i++) wave.LineTo(x + length * i / steps, Line - At(i));
        for (var i = steps; i >= 0; i--) wave.LineTo(x + length * i / steps, Line + At(i));
        wave.Close();
        return wave.Detach();

        float At(int i) => height * Math.Min(1, i / 2f) * MathF.Pow(1 - (float)i / steps, 1.6f);
    }
}
