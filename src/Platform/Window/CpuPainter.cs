using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Paints with the processor, straight into the window's own pixels where their format allows.</summary>
internal sealed unsafe class CpuPainter(SDL_Window* window) : WindowPainter(window)
{
    public override void Paint(Stage stage)
    {
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels is null) return;
        if (FormatOf(pixels) != SKColorType.Unknown) PaintInto(pixels, stage);
        else
        {
            var between = SDL_CreateSurface(pixels->w, pixels->h, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            PaintInto(between, stage);
            SDL_BlitSurface(between, null, pixels, null);
            SDL_DestroySurface(between);
        }
        SDL_UpdateWindowSurface(Window);
    }

    public override SKImage Picture()
    {
        var copy = SDL_ConvertSurface(SDL_GetWindowSurface(Window), SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        var picture = SKImage.FromPixelCopy(InfoOf(copy), copy->pixels, copy->pitch);
        SDL_DestroySurface(copy);
        return picture;
    }

    private static void PaintInto(SDL_Surface* pixels, Stage stage)
    {
        using var surface = SKSurface.Create(InfoOf(pixels), pixels->pixels, pixels->pitch);
        stage.Render(surface.Canvas);
    }

    private static SKImageInfo InfoOf(SDL_Surface* pixels) => new(pixels->w, pixels->h, FormatOf(pixels), SKAlphaType.Opaque);

    private static SKColorType FormatOf(SDL_Surface* pixels) => pixels->format switch
    {
        SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
        SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
        _ => SKColorType.Unknown,
    };
}
