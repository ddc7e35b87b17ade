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
        var format = pixels->format switch
        {
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
            _ => SKColorType.Unknown,
        };
        if (format != SKColorType.Unknown) PaintInto(pixels, format, stage);
        else
        {
            var between = SDL_CreateSurface(pixels->w, pixels->h, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            PaintInto(between, SKColorType.Bgra8888, stage);
            SDL_BlitSurface(between, null, pixels, null);
            SDL_DestroySurface(between);
        }
        SDL_UpdateWindowSurface(Window);
    }

    private static void PaintInto(SDL_Surface* pixels, SKColorType format, Stage stage)
    {
        var info = new SKImageInfo(pixels->w, pixels->h, format, SKAlphaType.Opaque);
        using var surface = SKSurface.Create(info, pixels->pixels, pixels->pitch);
        stage.Render(surface.Canvas);
    }
}
