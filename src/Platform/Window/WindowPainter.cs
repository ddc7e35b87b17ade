using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>
/// The window's canvas. A graphics card paints it where there is one; else the processor does, which is several
/// times faster than a graphics card that is only imitated.
/// </summary>
internal abstract unsafe class WindowPainter : IDisposable
{
    protected WindowPainter(SDL_Window* window) => Window = window;

    public SDL_Window* Window { get; }

    /// <summary>Frames that the screen shows a second; 0 when painting does not wait for the screen.</summary>
    public float RefreshRate { get; protected set; }

    /// <summary>Opens a hidden window of at least so many design pixels. STAGE_PAINTER=cpu or gpu chooses by hand.</summary>
    public static WindowPainter Open(string title, SKSize size)
    {
        var choice = Environment.GetEnvironmentVariable("STAGE_PAINTER");
        if (choice != "cpu" && GpuPainter.TryOpen(title, size, alsoImitated: choice == "gpu") is { } painter) return painter;
        // Left to itself, SDL would bring the pixels to the screen by way of the imitated graphics card.
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        return new CpuPainter(CreateWindow(title, size, 0));
    }

    /// <summary>A screen with a multiple of 60 frames a second beats the time for us.</summary>
    public static bool KeepsPace(float refreshRate) =>
        refreshRate > 0 && Math.Abs(refreshRate / 60 - MathF.Round(refreshRate / 60)) < .03f;

    public abstract void Paint(Stage stage);

    /// <summary>What was painted last, as it stands in the window.</summary>
    public abstract SKImage Picture();

    public virtual void Dispose() => SDL_DestroyWindow(Window);

    protected static SDL_Window* CreateWindow(string title, SKSize size, SDL_WindowFlags flags)
    {
        // Some systems count windows in real pixels, which are small on a dense screen.
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect free;
        if (SDL_GetDisplayUsableBounds(display, &free) && free.w > 0)
            scale = Math.Min(scale, Math.Min(free.w / size.Width, free.h / size.Height));
        var window = SDL_CreateWindow(title, (int)(size.Width * scale), (int)(size.Height * scale),
            flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        return window is not null ? window : throw new InvalidOperationException("No window can be opened: " + SDL_GetError());
    }

    protected float ScreenRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Window));
        return mode is null ? 0 : mode->refresh_rate;
    }
}
