using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>
/// The window's canvas. A graphics card paints it if there is one, otherwise the processor, which is several times faster than an
/// emulated graphics card.
/// </summary>
internal abstract unsafe class WindowPainter : IDisposable
{
    protected WindowPainter(SDL_Window* window) => Window = window;

    public SDL_Window* Window { get; }

    /// <summary>The screen's refresh rate; 0 when painting doesn't wait for the screen.</summary>
    public float RefreshRate { get; protected set; }

    /// <summary>Opens a hidden window of at least this many design pixels. STAGE_PAINTER=cpu or gpu overrides the choice.</summary>
    public static WindowPainter Open(string title, SKSize size)
    {
        var choice = Environment.GetEnvironmentVariable("STAGE_PAINTER");
        if (choice != "cpu" && GpuPainter.TryOpen(title, size, alsoImitated: choice == "gpu") is { } painter) return painter;
        // By default, SDL would use the emulated graphics card to copy the pixels to the screen.
        if (SDL_GetCurrentVideoDriver() == "x11") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        return new CpuPainter(CreateWindow(title, size, 0));
    }

    /// <summary>A screen with a multiple of 60 frames a second can set the pace.</summary>
    public static bool KeepsPace(float refreshRate) =>
        refreshRate > 0 && Math.Abs(refreshRate / 60 - MathF.Round(refreshRate / 60)) < .03f;

    public abstract void Paint(Stage stage);

    /// <summary>The picture that was painted last.</summary>
    public abstract SKImage Picture();

    public virtual void Dispose() => SDL_DestroyWindow(Window);

    protected static SDL_Window* CreateWindow(string title, SKSize size, SDL_WindowFlags flags)
    {
        // Some systems measure windows in real pixels, which are small on a high-resolution screen.
        var display = SDL_GetPrimaryDisplay();
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        SDL_Rect free;
        if (SDL_GetDisplayUsableBounds(display, &free) && free.w > 0) scale = Fit(scale, size, free);
        var window = SDL_CreateWindow(title, (int)(size.Width * scale), (int)(size.Height * scale),
            flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window is null) throw new InvalidOperationException("No window can be opened: " + SDL_GetError());
        if (free.w > 0 && WindowPlace.LeaveTitleBar(window, &free))
        {
            scale = Fit(scale, size, free);
            var (width, height) = ((int)(size.Width * scale), (int)(size.Height * scale));
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, free.x + (free.w - width) / 2, free.y + (free.h - height) / 2);
        }
        return window;
    }

    protected float ScreenRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Window));
        return mode is null ? 0 : mode->refresh_rate;
    }

    private static float Fit(float scale, SKSize size, SDL_Rect free) => Math.Min(scale, Math.Min(free.w / size.Width, free.h / size.Height));
}
