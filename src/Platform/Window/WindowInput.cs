/*
 * Translates SDL events into calls on the stage's input, and keeps the system's text input in step
 * with the view in focus. Window.ReadEvents passes Handle the events that it doesn't treat itself;
 * Window.Frame calls Follow after the stage's own frame, so the text area is up to date. Positions
 * reach the stage in its design pixels, whatever unit SDL reports them in. A key press carries
 * both the key's sign, from KeyOf, and its position on the keyboard, from Places.
 */
using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Turns the window's mouse, finger and keyboard events into input for the stage.</summary>
internal sealed unsafe class WindowInput(SDL_Window* window, Stage stage)
{
    /// <summary>Design pixels that one notch of the wheel scrolls.</summary>
    private const float Notch = 80;

    /// <summary>No one can click again this fast, in nanoseconds.</summary>
    private const ulong ShortestPause = 15_000_000;

    /// <summary>
    /// The reverse of ScancodeOf, without the keys that have no fixed position. Two keys with the
    /// same scancode would make ToDictionary throw, so each needs its own.
    /// </summary>
    private static readonly Dictionary<SDL_Scancode, Key> Places =
        Enum.GetValues<Key>().Where(static key => ScancodeOf(key) != SDL_Scancode.SDL_SCANCODE_UNKNOWN).ToDictionary(ScancodeOf);

    private readonly SDL_Window* _window = window;
    /// <summary>
    /// The area that SDL was last told, in stage coordinates; null while text input is off.
    /// </summary>
    private SKRect? _textArea;
    /// <summary>
    /// When the left button was last released, in SDL's nanoseconds. The release of a dropped click
    /// doesn't count.
    /// </summary>
    private ulong _releasedAt;
    /// <summary>
    /// True from a dropped press until the release that is dropped with it.
    /// </summary>
    private bool _isEcho;

    public void Handle(in SDL_Event e)
    {
        var input = stage.Input;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Move(Place(e.motion.x, e.motion.y));
                break;
            // Some window managers send a very short click twice.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT && e.button.timestamp < _releasedAt + ShortestPause:
                // After a release at 1,000 ms, a press at 1,008 ms is dropped, but one at 1,020 ms
                // counts. A switch takes the first case that fits, so the cases for echoes must
                // stay above the ordinary ones. If only the press were dropped, the stage would
                // get a release without a press.
                _isEcho = true;
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when _isEcho:
                _isEcho = false;
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // Brings the pointer to the place of the click first, even if no motion event has
                // reported it.
                input.Move(Place(e.button.x, e.button.y));
                input.Down(Place(e.button.x, e.button.y), clicks: e.button.clicks);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _releasedAt = e.button.timestamp;
                input.Up(Place(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // SDL counts turning away from the player as positive, the stage gets the
                // opposite: one notch toward the player has y = -1 and becomes +80.
                input.Wheel(new Vector2(e.wheel.x, -e.wheel.y) * Notch);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                input.MouseLeft();
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                // The number tells several fingers apart. Window's hints keep SDL from reporting
                // the same touch as a mouse, too.
                input.Down(Place(e.tfinger), Finger(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.Move(Place(e.tfinger), Finger(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                input.Up(Place(e.tfinger), Finger(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                input.Up(Place(e.tfinger), Finger(e.tfinger), canceled: true);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                input.Press(Press(e.key));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                input.Release(Press(e.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Text(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Composition(e.edit.GetText() ?? "");
                break;
        }
    }

    /// <summary>Turns on text input, and places the input method's window, if the view in focus takes text.</summary>
    public void Follow()
    {
        // Null if no view is in focus or the one in focus takes no text.
        var area = stage.Listener is { TextInputArea: { } local } view ? OnStage(view, local) : (SKRect?)null;
        // The areas are compared by value, and two nulls are equal, so SDL is called only after a
        // change.
        if (area == _textArea) return;
        if (area is { } place)
        {
            // From design pixels to SDL's window units, the reverse of Place. With a pixel scale
            // of 3 and a density of 2 the factor is 1.5, so 100 becomes 150.
            var scale = stage.PixelScale / SDL_GetWindowPixelDensity(_window);
            var rect = new SDL_Rect
            {
                x = (int)(place.Left * scale), y = (int)(place.Top * scale),
                w = (int)(place.Width * scale), h = (int)(place.Height * scale),
            };
            // The area is set before text input starts, so that the input method knows its place
            // from the beginning. If the area only moves, text input goes on without a restart.
            SDL_SetTextInputArea(_window, &rect, 0);
            if (_textArea is null) SDL_StartTextInput(_window);
        }
        else SDL_StopTextInput(_window);
        _textArea = area;
    }

    private static SKRect OnStage(View view, SKRect local)
    {
        // Two opposite corners are enough as long as the view is only moved and scaled.
        var start = view.ToStage(new Vector2(local.Left, local.Top));
        var end = view.ToStage(new Vector2(local.Right, local.Bottom));
        return new SKRect(start.X, start.Y, end.X, end.Y);
    }

    /// <summary>
    /// The density turns window units into real pixels, and the pixel scale turns those into design
    /// pixels. With a density of 2 and a scale of 3, x = 300 is pixel 600 and design pixel 200.
    /// </summary>
    private Vector2 Place(float x, float y) => new Vector2(x, y) * (SDL_GetWindowPixelDensity(_window) / stage.PixelScale);

    // Finger positions are fractions of the window's size.
    private Vector2 Place(in SDL_TouchFingerEvent finger) => new(finger.x * stage.Width, finger.y * stage.Height);

    /// <summary>
    /// Keeps the low 31 bits of SDL's 64-bit number, so the result is never negative.
    /// </summary>
    private static int Finger(in SDL_TouchFingerEvent finger) => (int)finger.fingerID & int.MaxValue;

    private static KeyPress Press(in SDL_KeyboardEvent e)
    {
        var isMac = OperatingSystem.IsMacOS();
        // Command stands for the command key on a Mac and for Ctrl elsewhere. On a French keyboard
        // the key right of Tab gives Key.A as its sign, but Key.Q as its place. A position that
        // Places doesn't know gives the default value of Key.
        var press = new KeyPress(KeyOf(e.key), Holds(e, SDL_Keymod.SDL_KMOD_SHIFT), Holds(e, isMac ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL),
            Holds(e, SDL_Keymod.SDL_KMOD_ALT), e.repeat)
        {
            Place = Places.GetValueOrDefault(e.scancode),
        };
        // Mac keyboards have no Home and End keys; the command key with an arrow replaces them.
        return press switch
        {
            { Key: Key.Left or Key.Up, Command: true } when isMac => press with { Key = Key.Home, Command = false },
            { Key: Key.Right or Key.Down, Command: true } when isMac => press with { Key = Key.End, Command = false },
            _ => press,
        };
    }

    /// <summary>The key at a position whose sign differs from country to country; unknown for other keys.</summary>
    internal static SDL_Scancode ScancodeOf(Key place) => place switch
    {
        >= Key.A and <= Key.Z => SDL_Scancode.SDL_SCANCODE_A + (place - Key.A),
        Key.D0 => SDL_Scancode.SDL_SCANCODE_0,
        > Key.D0 and <= Key.D9 => SDL_Scancode.SDL_SCANCODE_1 + (place - Key.D1),
        Key.Minus => SDL_Scancode.SDL_SCANCODE_MINUS,
        Key.Equals => SDL_Scancode.SDL_SCANCODE_EQUALS,
        Key.LeftBracket => SDL_Scancode.SDL_SCANCODE_LEFTBRACKET,
        Key.RightBracket => SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET,
        Key.Semicolon => SDL_Scancode.SDL_SCANCODE_SEMICOLON,
        Key.Quote => SDL_Scancode.SDL_SCANCODE_APOSTROPHE,
        Key.Comma => SDL_Scancode.SDL_SCANCODE_COMMA,
        Key.Period => SDL_Scancode.SDL_SCANCODE_PERIOD,
        Key.Slash => SDL_Scancode.SDL_SCANCODE_SLASH,
        _ => SDL_Scancode.SDL_SCANCODE_UNKNOWN,
    };

    /// <summary>
    /// A mask such as SDL_KMOD_SHIFT covers the left and the right key, and either one is enough.
    /// </summary>
    private static bool Holds(in SDL_KeyboardEvent e, SDL_Keymod keys) => (e.mod & keys) != 0;

    /// <summary>
    /// Goes by the sign on the key, not its position. The ranges rely on Key listing its letters,
    /// digits and function keys in SDL's order without gaps: SDLK_C is 2 after SDLK_A, so it gives
    /// Key.A + 2. Keys without an entry still arrive, as Key.Other.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_TAB or SDL_Keycode.SDLK_LEFT_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        _ => Key.Other,
    };
}
