using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Gallery;

/// <summary>The logo as an icon file for Windows: a list of PNG pictures, and then the pictures.</summary>
internal static class ProgramIcon
{
    private const int BytesOfHead = 6;
    private const int BytesOfEntry = 16;

    private static readonly int[] Sizes = [16, 24, 32, 48, 256];

    public static void Write(string path)
    {
        using var file = new BinaryWriter(File.Create(path));
        var pictures = Sizes.Select(Paint).ToArray();
        file.Write([0, 0, 1, 0, (byte)Sizes.Length, 0]);
        var start = BytesOfHead + BytesOfEntry * Sizes.Length;
        foreach (var (size, picture) in Sizes.Zip(pictures))
        {
            // 0 stands for 256. The pictures have one plane of 32 bits per pixel.
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            file.Write(picture.Length);
            file.Write(start);
            start += picture.Length;
        }
        foreach (var picture in pictures) file.Write(picture);
    }

    private static byte[] Paint(int size)
    {
        using var headless = new Headless(size, size);
        var width = headless.Stage.Width;
        // The note is white, and so is the ground of many folders.
        var tile = new View { Anchor = Anchor.Fill, Background = new Surface(Look.GroundDeep) { Radius = width * .2f }, Children = [new Sign(width * .76f) { Anchor = Anchor.Middle }] };
        headless.Stage.Scenes.Add(new Clear { Anchor = Anchor.Fill, Children = [tile] });
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        headless.Stage.Render(surface.Canvas);
        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>Removes the stage's black ground.</summary>
    private sealed class Clear : View
    {
        protected override void Draw(SKCanvas canvas) => canvas.Clear();
    }
}
