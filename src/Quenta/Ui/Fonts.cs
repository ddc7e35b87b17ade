/*
 * Loads the title typeface from the assets once and shares it, so that texts don't read the file
 * again.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The typefaces that come with the program.</summary>
public static class Fonts
{
    public static SKTypeface Title { get; } = Load("Manrope_800ExtraBold.ttf");

    private static SKTypeface Load(string file)
    {
        using var stream = Device.Assets.Open("fonts/" + file);
        return SKTypeface.FromStream(stream);
    }
}
