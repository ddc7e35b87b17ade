using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>
/// Runs the steps in a text file, one per line, as if a player did them, and closes the window after the last. A step passes
/// if it can be done and logs no error; the script ends at the first step that fails.
/// <code>
/// see WORDS          waits until there is a clickable view with this name or text
/// click WORDS        clicks in the middle of such a view, once it stops moving
/// click X Y          clicks at a point, in design pixels
/// drag X Y X Y       drags with the mouse, in a quarter of a second
/// wheel X Y LINES    turns the wheel down at a point
/// key NAME           presses a key, such as Escape or Ctrl+A
/// type TEXT          types into the view in focus
/// wait SECONDS
/// size WIDTH HEIGHT  resizes the window
/// picture FILE       saves a picture of the window; fails if the picture is blank
/// </code>
/// Empty lines and lines that begin with # are ignored.
/// </summary>
internal sealed unsafe class WindowScript(Window window, SDL_Window* native)
{
    // Starting the program takes long on a busy machine.
    private const double LongestWait = 60;
    private const int StepsOfDrag = 15;
    private const int FramesOfRest = 4;

    private readonly SDL_Window* _native = native;

    private static Exception Fail(string why) => new InvalidOperationException(why);

    public IEnumerator Run(string file)
    {
        var (passed, failed) = (0, 0);
        yield return null;
        yield return null;
        using (var process = Process.GetCurrentProcess())
            Console.WriteLine($"first frame after {(DateTime.Now - process.StartTime).TotalMilliseconds:0} ms");
        foreach (var line in File.ReadAllLines(file).Select(static line => line.Trim()))
        {
            if (line.Length == 0 || line[0] == '#') continue;
            var errors = ErrorLog.Count;
            string? trouble = null;
            var routines = new Stack<IEnumerator>([Step(line)]);
            while (routines.Count > 0)
            {
                try
                {
                    if (!routines.Peek().MoveNext())
                    {
                        routines.Pop();
                        continue;
                    }
                }
                catch (Exception error)
                {
                    trouble = error.Message;
                    break;
                }
                // Run inner routines here, so that their errors are caught here.
                if (routines.Peek().Current is IEnumerator inner) routines.Push(inner);
                else yield return routines.Peek().Current;
            }
            // Errors caused by this step may appear in the next frame.
            yield return null;
            yield return null;
            if (ErrorLog.Count > errors) trouble ??= "an error was logged";
            if (trouble is null) passed++;
            else failed++;
            Console.WriteLine(trouble is null ? $"passed: {line}" : $"failed: {line}: {trouble}");
            if (trouble is not null) break;
        }
        Console.WriteLine($"{passed} steps passed, {failed} failed");
        if (failed > 0) ErrorLog.Write("The script failed");
        window.Close();
    }

    private IEnumerator Step(string line)
    {
        var space = line.IndexOf(' ');
        var command = space < 0 ? line : line[..space];
        var rest = space < 0 ? "" : line[(space + 1)..].Trim();
        var numbers = Numbers(rest);
        switch (command)
        {
            case "see":
                yield return Await(rest);
                break;
            case "click" when numbers is [var x, var y]:
                yield return Click(new Vector2(x, y));
                break;
            case "click":
                yield return AwaitRest(rest);
                yield return Click(Find(rest)!.MiddleOnStage);
                break;
            case "drag" when numbers is [var x, var y, var toX, var toY]:
                yield return Drag(new Vector2(x, y), new Vector2(toX, toY));
                break;
            case "wheel" when numbers is [var x, var y, var lines]:
                Move(new Vector2(x, y));
                yield return null;
                Push(new SDL_Event { wheel = { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = -lines } });
                break;
            case "key":
                Press(rest);
                break;
            case "type":
                window.Stage.Input.Text(rest);
                break;
            case "wait" when numbers is [var seconds]:
                yield return Wait.Seconds(seconds);
                break;
            case "size" when numbers is [var width, var height]:
                Resize((int)width, (int)height);
                yield return Wait.Seconds(.3);
                break;
            case "picture":
                yield return null;
                Keep(rest);
                break;
            default:
                throw Fail("no such step");
        }
    }

    private IEnumerator Await(string words)
    {
        var end = FrameTime.Real + LongestWait;
        while (Find(words) is null)
        {
            if (FrameTime.Real > end) throw Fail("it isn't there");
            yield return null;
        }
    }

    /// <summary>A click on a moving view would miss.</summary>
    private IEnumerator AwaitRest(string words)
    {
        var end = FrameTime.Real + LongestWait;
        var place = new Vector2(float.NaN);
        for (var frames = 0; frames < FramesOfRest; frames++)
        {
            yield return Await(words);
            var now = Find(words)!.MiddleOnStage;
            if (now != place) frames = 0;
            place = now;
            if (FrameTime.Real > end) throw Fail("it doesn't stand still");
            yield return null;
        }
        yield return Await(words);
    }

    private IEnumerator Click(Vector2 place)
    {
        Move(place);
        yield return null;
        Button(place, true);
        yield return null;
        yield return null;
        Button(place, false);
    }

    private IEnumerator Drag(Vector2 from, Vector2 to)
    {
        Move(from);
        yield return null;
        Button(from, true);
        for (var i = 1; i <= StepsOfDrag; i++)
        {
            yield return null;
            Move(Vector2.Lerp(from, to, (float)i / StepsOfDrag));
        }
        yield return null;
        Button(to, false);
    }

    private void Resize(int width, int height) => SDL_SetWindowSize(_native, width, height);

    private void Press(string name)
    {
        var modifiers = SDL_Keymod.SDL_KMOD_NONE;
        while (name.IndexOf('+') is var plus and > 0)
        {
            modifiers |= name[..plus] switch
            {
                "Ctrl" => SDL_Keymod.SDL_KMOD_LCTRL,
                "Shift" => SDL_Keymod.SDL_KMOD_LSHIFT,
                "Alt" => SDL_Keymod.SDL_KMOD_LALT,
                var other => throw Fail($"no such key as {other}"),
            };
            name = name[(plus + 1)..];
        }
        var key = SDL_GetKeyFromName(name == "Enter" ? "Return" : name);
        if (key == SDL_Keycode.SDLK_UNKNOWN) throw Fail("no such key");
        var place = SDL_GetScancodeFromKey(key, null);
        Push(new SDL_Event { key = { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, scancode = place, mod = modifiers, down = true } });
        Push(new SDL_Event { key = { type = SDL_EventType.SDL_EVENT_KEY_UP, key = key, scancode = place, mod = modifiers } });
    }

    private void Move(Vector2 place)
    {
        place = OnWindow(place);
        Push(new SDL_Event { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = place.X, y = place.Y } });
    }

    private void Button(Vector2 place, bool down)
    {
        place = OnWindow(place);
        Push(new SDL_Event
        {
            button =
            {
                type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                button = (byte)SDLButton.SDL_BUTTON_LEFT, down = down, clicks = 1, x = place.X, y = place.Y,
            },
        });
    }

    private static void Push(SDL_Event e) => SDL_PushEvent(&e);

    private Vector2 OnWindow(Vector2 place) => place * (window.Stage.PixelScale / SDL_GetWindowPixelDensity(_native));

    private void Keep(string file)
    {
        using var picture = window.Picture();
        using var pixels = picture.PeekPixels();
        var colors = new HashSet<SKColor>();
        for (var y = 0; y < pixels.Height; y += 5)
            for (var x = 0; x < pixels.Width; x += 5)
                colors.Add(pixels.GetPixelColor(x, y));
        if (colors.Count < 3) throw Fail("there is nothing on it");
        using var stream = File.Create(file);
        pixels.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>Views under a popup or a cover aren't clickable yet, so they don't count.</summary>
    private View? Find(string words) =>
        window.Stage.FindWords(words) is { } view && (window.Stage.FocusTrap() is not { } trap || (view.IsWithin(trap) && !trap.IsComing)) ? view : null;

    private static float[] Numbers(string text)
    {
        var numbers = new List<float>();
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!float.TryParse(word, CultureInfo.InvariantCulture, out var number)) return [];
            numbers.Add(number);
        }
        return [.. numbers];
    }
}
