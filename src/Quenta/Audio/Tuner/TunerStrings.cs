using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>Six buttons in a row, each on its string, which runs down to the lower edge of the screen.</summary>
internal sealed class TunerStrings : View
{
    private static readonly float[] Thicknesses = [6, 5.3f, 4.6f, 3.8f, 3.4f, 3];

    private readonly Row _row;

    public TunerStrings(IReadOnlyList<TunerNote> notes)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _row = Add(new Row { Anchor = Anchor.Middle, Y = 271, Gap = Look.SpaceGroup, Children = notes });
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = Look.StringStill };
        for (var i = 0; i < _row.Children.Count; i++)
        {
            var x = _row.Bounds.Left + _row.Children[i].Bounds.MidX;
            canvas.DrawRect(new SKRect(x - Thicknesses[i] / 2, _row.Bounds.MidY, x + Thicknesses[i] / 2, Size.Height), paint);
        }
    }
}
