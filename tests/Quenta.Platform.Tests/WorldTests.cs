using SkiaSharp;

namespace Quenta.Platform.Tests;

public class WorldTests
{
    [Theory]
    [InlineData(1280, 720, 18, 10.125f)]
    [InlineData(1024, 768, 18, 13.5f)]
    [InlineData(2000, 1000, 18, 9)]
    [InlineData(2000, 800, 22.5f, 9)]
    [InlineData(800, 800, 13.5f, 13.5f)]
    public void Has_the_same_width_in_every_usual_window(int width, int height, float sightWidth, float sightHeight)
    {
        using var headless = new Headless(width, height);
        var world = headless.Stage.Scenes.Add(new Square());
        headless.Step();
        Assert.Equal((sightWidth, sightHeight), (world.SightWidth, world.SightHeight));
    }

    [Fact]
    public void Moves_by_whole_pixels()
    {
        using var headless = new Headless(1920, 1080);
        var world = headless.Stage.Scenes.Add(new Square { CameraX = -2 });
        for (var x = 0; x < 10; x++, world.CameraX += .0123f)
        {
            using var picture = headless.Render();
            var row = Enumerable.Range(0, 1920).Select(column => picture.GetPixel(column, 540)).ToList();
            // A blurred edge would add a third color.
            Assert.Equal([SKColors.Black, SKColors.White], row.Distinct());
            Assert.Equal(12, row.Count(color => color == SKColors.White));
        }
    }

    private sealed class Square : World
    {
        private readonly Sprite _white = new(new SKRect(-4, -4, 4, 4), canvas => canvas.Clear(SKColors.White));

        protected override void Draw(in WorldPen pen) => _white.Draw(pen, pen.X(0), pen.Y(0));
    }
}
