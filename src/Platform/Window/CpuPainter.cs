using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Paints with the processor, directly into the window's pixels if their format is supported.</summary>
internal sealed unsafe class CpuPainter(SDL_Window* window) : WindowPainter(window)
{
    // The pixels that the canvas was made for. After a resize the window has new ones, perhaps at the same address.
    private (IntPtr Pixels, int Width, int Height, int Pitch) _place;

    // Holds the canvas if the window's own format isn't supported.
    private SDL_Surface* _own;
    private SKSurface? _surface;

    public override void Paint(Stage stage)
    {
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels is null) return;
        if (_surface is null || _place != (pixels->pixels, pixels->w, pixels->h, pixels->pitch)) Attach(pixels);
        stage.Render(_surface!.Canvas);
        if (_own is not null) SDL_BlitSurface(_own, null, pixels, null);
        SDL_UpdateWindowSurface(Window);
    }

    public override SKImage Picture() => _surface!.Snapshot();

    public override void Dispose()
    {
        Detach();
        base.Dispose();
    }

    private void Attach(SDL_Surface* pixels)
    {
        Detach();
        _place = (pixels->pixels, pixels->w, pixels->h, pixels->pitch);
        var format = FormatOf(pixels);
        if (format == SKColorType.Unknown)
        {
            pixels = _own = SDL_CreateSurface(pixels->w, pixels->h, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
            format = FormatOf(pixels);
        }
        _surface = SKSurface.Create(new SKImageInfo(pixels->w, pixels->h, format, SKAlphaType.Opaque), pixels->pixels, pixels->pitch);
    }

    private void Detach()
    {
        _surface?.Dispose();
        _surface = null;
        if (_own is not null) SDL_DestroySurface(_own);
        _own = null;
    }

    private static SKColorType FormatOf(SDL_Surface* pixels) => pixels->format switch
    {
        SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
        SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
        _ => SKColorType.Unknown,
    };
}
