using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>A window that runs a stage: it passes in the player's input and paints the frames, until it is closed.</summary>
public sealed unsafe class Window : IDisposable
{
    private const int SmallestWidth = 640, SmallestHeight = 360;
    private const int MillisecondsOfRest = 50;

    private readonly WindowInput _input;
    private readonly FramePace _pace = new();
    private readonly WindowPainter _painter;
    private GCHandle _self;
    private volatile bool _isClosed;
    private bool _isMinimized;
    private bool _isInFrame;

    /// <summary>Opens the window. Throws an <see cref="InvalidOperationException"/> if there is no screen.</summary>
    public Window(string title)
    {
        // Report a finger only as a finger, not as a mouse as well, and a pen only as a mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // The view in focus shows the text that an input method composes.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Windows lets a program raise its window only this way.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        SDL_SetAppMetadata(title, null, null);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException("No window can be opened: " + SDL_GetError());

        _painter = WindowPainter.Open(title, Stage.DesignSize);
        SDL_SetWindowMinimumSize(_painter.Window, SmallestWidth, SmallestHeight);
        WindowPlace.Restore(_painter.Window);
        Stage = new Stage();
        _input = new WindowInput(_painter.Window, Stage);
        Stage.Beginning = ReadEvents;
        Fit();
        // On some systems resizing blocks the program, but the window must be painted meanwhile.
        _self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(_self));
    }

    public Stage Stage { get; }

    /// <summary>Uses a picture of this view as the program's icon.</summary>
    public void SetIcon(View view)
    {
        const int size = 128;
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        var wanted = view.Measure(size);
        view.Place(SKRect.Create((size - wanted.Width) / 2, (size - wanted.Height) / 2, wanted.Width, wanted.Height));
        view.Paint(surface.Canvas);
        var icon = SDL_CreateSurface(size, size, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
        surface.ReadPixels(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul), icon->pixels, icon->pitch, 0, 0);
        SDL_SetWindowIcon(_painter.Window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Runs the stage until the window is closed.</summary>
    public void Run()
    {
        // When the session ends, or someone stops the program in a terminal, it saves just as much as when the player closes the window.
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, CloseInstead);
        using var stopped = PosixSignalRegistration.Create(PosixSignal.SIGINT, CloseInstead);
        _pace.Start();
        // The first frame takes the longest. Without this the window would be empty at first.
        Frame();
        SDL_ShowWindow(_painter.Window);
        while (!_isClosed && !Stage.HasQuit)
        {
            if (SecondStart.WantsWindow()) Raise();
            if (_isMinimized)
            {
                SDL_WaitEventTimeout(null, 250);
                ReadEvents();
                Device.Step();
                continue;
            }
            // While the window is being resized, this may return only afterward.
            SDL_PumpEvents();
            if (_pace.HasSlept()) Sleep();
            Frame();
            // Input from the player ends this wait at once.
            if (Stage.IsAtRest) SDL_WaitEventTimeout(null, MillisecondsOfRest);
            else _pace.Wait(_painter.RefreshRate);
        }
        WindowPlace.Keep(_painter.Window);
    }

    /// <summary>Ends <see cref="Run"/> after this frame.</summary>
    public void Close() => _isClosed = true;

    /// <summary>Runs a script of clicks and keys; see <see cref="WindowScript"/>.</summary>
    public void Follow(string scriptFile) => FrameTasks.Start(new WindowScript(this, _painter.Window).Run(scriptFile));

    /// <summary>A picture of the window as it is now.</summary>
    public SKImage Picture() => _painter.Picture();

    /// <summary>Shows a message box of the system, for times when the program's own window can't be used.</summary>
    public static void Tell(string title, string text)
    {
        Console.Error.WriteLine(text);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, text, null);
    }

    public void Dispose()
    {
        Stage.Destroy();
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(_self));
        _self.Free();
        _painter.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Raise()
    {
        if ((SDL_GetWindowFlags(_painter.Window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(_painter.Window);
        SDL_RaiseWindow(_painter.Window);
    }

    private void Frame()
    {
        _isInFrame = true;
        Stage.Frame(_pace.Next());
        _input.Follow();
        if (!Stage.IsAtRest) _painter.Paint(Stage);
        Device.Step();
        _isInFrame = false;
    }

    private void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PeepEvents(&e, 1, SDL_EventAction.SDL_GETEVENT, (uint)SDL_EventType.SDL_EVENT_FIRST, (uint)SDL_EventType.SDL_EVENT_LAST) > 0)
        {
            Stage.Stir();
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    Close();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    Fit();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                    Stage.SendFocus(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                    Stage.SendFocus(false);
                    break;
                // Some systems hide the whole program, but don't minimize its window.
                case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    Pause(true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                    Pause(false);
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11:
                    var isFull = (SDL_GetWindowFlags(_painter.Window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
                    SDL_SetWindowFullscreen(_painter.Window, !isFull);
                    break;
                default:
                    _input.Handle(e);
                    break;
            }
        }
    }

    private void CloseInstead(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Close();
    }

    private void Pause(bool paused)
    {
        if (_isMinimized == paused) return;
        _isMinimized = paused;
        if (!paused) _pace.Start();
        Device.Audio.IsPaused = paused;
        Stage.SendPause(paused);
    }

    // The views are told after the machine has woken up.
    private void Sleep()
    {
        Stage.SendPause(true);
        Stage.SendPause(false);
    }

    private void Fit()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_painter.Window, &width, &height);
        if (width > 0 && height > 0) Stage.Resize(width, height);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(IntPtr self, SDL_Event* e)
    {
        const int whileResizing = 1;
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == whileResizing
            && GCHandle.FromIntPtr(self).Target is Window { _isInFrame: false } window)
        {
            window.Fit();
            window.Frame();
        }
        return true;
    }
}
