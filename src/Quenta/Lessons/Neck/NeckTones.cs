using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Colors on the neck of a lesson.</summary>
internal static class NeckTones
{
    public static SKColor OfFret(int fret) => fret == 0 ? Look.FretOpen : Look.Frets[fret % Look.Frets.Length];

    public static SKColor OfString(int line) => line < 3 ? Look.NeckStringThin : Look.NeckStringWound;
}
