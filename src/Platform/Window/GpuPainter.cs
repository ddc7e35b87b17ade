/*
 * Draws the stage through Skia into the OpenGL framebuffer of an SDL window. TryOpen asks for the
 * context, opens the hidden window and checks the driver; on failure it destroys what it made and
 * returns null, so that WindowPainter.Open can turn to the processor. Paint renders a frame into a
 * Skia surface that fits the window's present pixel size, then swaps the buffers. The constructor
 * settles whether that swap waits for the screen, which FramePace learns through RefreshRate.
 */
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Paints with the graphics card.</summary>
internal sealed unsafe class GpuPainter : WindowPainter
{
    private const int Stencil = 8;
    private const uint Rgba8 = 0x8058;
    private const uint RendererName = 0x1F01;

    // Drivers that only emulate a graphics card.
    private static readonly string[] Imitations = ["llvmpipe", "softpipe", "swrast", "software", "swiftshader", "gdi generic", "basic render"];

    private readonly SDL_GLContextState* _context;
    private readonly GRContext _graphics;
    private SKSurface? _surface;
    private SKSizeI _size;

    /// <summary>
    /// RefreshRate stays above 0 only if the rate suits 60 frames a second and the driver accepts
    /// waiting. At 144 Hz, 144 / 60 = 2.4 is .4 away from a whole number, so the swap doesn't wait
    /// and FramePace keeps its own schedule.
    /// </summary>
    private GpuPainter(SDL_Window* window, SDL_GLContextState* context, GRContext graphics) : base(window)
    {
        _context = context;
        _graphics = graphics;
        RefreshRate = ScreenRate();
        // If the screen's rate isn't a multiple of 60, waiting for it would make the frames uneven.
        if (!KeepsPace(RefreshRate) || !SDL_GL_SetSwapInterval(1))
        {
            SDL_GL_SetSwapInterval(0);
            RefreshRate = 0;
        }
    }

    /// <summary>Null if there is no graphics card, or only an emulated one.</summary>
    public static GpuPainter? TryOpen(string title, SKSize size, bool alsoImitated)
    {
        // SDL reads these attributes when it creates the window and the context, so they must be
        // set before both.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, Stencil);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        if (OperatingSystem.IsMacOS())
        {
            // Without this request macOS gives only an old 2.1 context.
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 2);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        }
        SDL_Window* window;
        try
        {
            window = CreateWindow(title, size, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        }
        catch (InvalidOperationException)
        {
            return null;
        }
        var context = SDL_GL_CreateContext(window);
        // The order matters: IsImitated needs the context that was just made current, and
        // CreateGraphics comes last so that no Skia context is left over when another check fails.
        if (context is not null && (alsoImitated || !IsImitated()) && CreateGraphics() is { } graphics)
            return new GpuPainter(window, context, graphics);
        if (context is not null) SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        return null;
    }

    public override void Paint(Stage stage)
    {
        int width, height;
        SDL_GetWindowSizeInPixels(Window, &width, &height);
        if (_surface is null || _size != new SKSizeI(width, height))
        {
            _surface?.Dispose();
            _size = new SKSizeI(width, height);
            // Framebuffer 0 is the window itself. OpenGL counts its rows from the bottom, hence
            // the origin.
            using var target = new GRBackendRenderTarget(width, height, 0, Stencil, new GRGlFramebufferInfo(0, Rgba8));
            _surface = SKSurface.Create(_graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        }
        // The frame is skipped if Skia can't make the surface; the next call tries again, because
        // the field is still null.
        if (_surface is null) return;
        stage.Render(_surface.Canvas);
        // Skia collects its drawing commands, so they must reach OpenGL before the swap shows the
        // buffer.
        _graphics.Flush();
        SDL_GL_SwapWindow(Window);
    }

    public override SKImage Picture()
    {
        using var picture = _surface!.Snapshot();
        // The snapshot belongs to the graphics context. The copy in main memory can outlive it.
        return picture.ToRasterImage(ensurePixelData: true);
    }

    public override void Dispose()
    {
        // From the inside out: the surface needs the Skia context, which needs the OpenGL context
        // to free its objects, and the window goes last.
        _surface?.Dispose();
        _graphics.Dispose();
        SDL_GL_DestroyContext(_context);
        base.Dispose();
    }

    private static GRContext? CreateGraphics()
    {
        // Skia can find the functions by itself only under X11, Windows and macOS.
        using var functions = GRGlInterface.Create() ?? GRGlInterface.CreateOpenGl(name => SDL_GL_GetProcAddress(name));
        return functions is null ? null : GRContext.CreateGl(functions);
    }

    private static bool IsImitated()
    {
        var getString = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        var name = getString is null ? null : Marshal.PtrToStringUTF8((IntPtr)getString(RendererName));
        // A driver that doesn't tell its name counts as emulated. Otherwise part of the name is
        // enough, in any case: "LLVMpipe (256 bits)" matches "llvmpipe".
        return name is null || Imitations.Any(imitation => name.Contains(imitation, StringComparison.OrdinalIgnoreCase));
    }
}
