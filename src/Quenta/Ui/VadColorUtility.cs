using System.Globalization;
using Quenta.Foundation;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Colors of modes, judgments, levels, frets and notes.</summary>
public static class VadColorUtility
{
    // The white key at or below each of the twelve notes
    private static readonly int[] WhiteKeys = [0, 0, 1, 1, 2, 3, 3, 4, 4, 5, 5, 6];

    public static SKColor GetPlayModeColor(PlayMode playMode) => playMode switch
    {
        PlayMode.Drill => Look.WayDrills,
        PlayMode.Practice => Look.WayPractice,
        _ => Look.WayPlay,
    };

    public static SKColor GetTimingColor(GameScoreType scoreType) => scoreType switch
    {
        GameScoreType.Early => Look.TimingEarly,
        GameScoreType.Great => Look.TimingGreat,
        GameScoreType.Late => Look.TimingLate,
        GameScoreType.Miss => Look.TimingMiss,
        _ => SKColors.White,
    };

    public static SKColor GetTimingColor(NotePlayedTiming timing) => timing switch
    {
        NotePlayedTiming.Early => Look.TimingEarly,
        NotePlayedTiming.Great => Look.TimingGreat,
        NotePlayedTiming.Late => Look.TimingLate,
        NotePlayedTiming.Miss => Look.TimingMiss,
        _ => SKColors.White,
    };

    /// <summary>Six digits without "#", for color tags in texts.</summary>
    public static string Hex(SKColor color) => ((uint)color & 0xFFFFFF).ToString("X6", CultureInfo.InvariantCulture);

    public static string GetLevelColorHex(int level) => Hex(Look.Level(level));

    /// <summary>Sharps are black, or have the color of the white key below them.</summary>
    public static SKColor GetNoteColor(int pitchNumber, bool useBaseColor)
    {
        var note = pitchNumber % 12;
        if (note < 0) return SKColors.Black;
        var isSharp = note is 1 or 3 or 6 or 8 or 10;
        return isSharp && !useBaseColor ? SKColors.Black : Look.Notes[WhiteKeys[note]];
    }

    /// <summary>The color of a position on the on-screen guitar; open strings have one color if they are thin, another if they are wound.</summary>
    public static SKColor GetTouchColor(int fret, int stringNumber) =>
        fret > 0 ? Look.Touches[(fret - 1) % Look.Touches.Length] : stringNumber < 3 ? Look.TouchThin : Look.TouchWound;

    /// <summary>
    /// The color of a note on the highway. It depends on whether the instrument shows notes, frets of a real guitar, or frets of an
    /// on-screen one.
    /// </summary>
    public static SKColor GetFretColor(int fret, int stringNumber, int pitchNumber, bool useBaseColor, bool isPlayable, PlayerInstrument instrument)
    {
        if (instrument.IsVirtualGuitar) return GetTouchColor(fret, stringNumber);
        var color = instrument.IsStandardNotation ? GetNoteColor(pitchNumber, useBaseColor)
            : fret == 0 ? Look.FretOpen
            : fret < 0 ? SKColors.Black
            : Look.Frets[fret % Look.Frets.Length];
        return isPlayable ? color : Multiply(color, .5f);
    }

    private static SKColor Multiply(SKColor c, float factor) => new(Channel(c.Red, factor), Channel(c.Green, factor), Channel(c.Blue, factor), c.Alpha);

    private static byte Channel(byte value, float factor) => (byte)Math.Clamp(MathF.Round(value * factor), 0, 255);
}
