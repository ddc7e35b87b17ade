using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Paints with the processor, straight into the window's own pixels where their format allows.</summary>
internal sealed unsafe class CpuPainter(SDL_Window* window) : WindowPainter(window)
{
    // Where the canvas lies: the window's pixels, or a surface of our own that is converted into them.
    private SDL_Surface* _pixels;
    private SDL_Surface* _own;
    private SKSurface? _surface;

    public override void Paint(Stage stage)
    {
        var pixels = SDL_GetWindowSurface(Window);
        if (pixels is null) return;
        if (_surface is null || pixels != _pixels) Attach(pixels);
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
        _pixels = pixels;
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
