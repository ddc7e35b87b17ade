using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Opens the window with the position and size that it had last time.</summary>
internal static unsafe class WindowPlace
{
    private const string Key = "WindowPlace";

    public static void Restore(SDL_Window* window)
    {
        if (Read() is not [var x, var y, var width, var height, var isMaximized]) return;
        // The screen may be gone by now, or smaller.
        var place = new SDL_Rect { x = x, y = y, w = width, h = height };
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &free)) return;
        LeaveTitleBar(window, &free);
        width = Math.Min(width, free.w);
        height = Math.Min(height, free.h);
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, Math.Clamp(x, free.x, free.x + free.w - width), Math.Clamp(y, free.y, free.y + free.h - height));
        if (isMaximized != 0) SDL_MaximizeWindow(window);
    }

    /// <summary>
    /// Takes the height of the title bar from the top of this area, which leaves the room for the window's content. Only Windows
    /// tells that height before the window is shown.
    /// </summary>
    /// <returns>False if the height isn't known.</returns>
    public static bool LeaveTitleBar(SDL_Window* window, SDL_Rect* area)
    {
        int height;
        if (!SDL_GetWindowBordersSize(window, &height, null, null, null) || height == 0) return false;
        area->y += height;
        area->h -= height;
        return true;
    }

    public static void Keep(SDL_Window* window)
    {
        var state = SDL_GetWindowFlags(window);
        if ((state & (SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0) return;
        var isMaximized = (state & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        // A maximized window keeps its earlier size for when it is restored.
        if (isMaximized && Read() is [var oldX, var oldY, var oldWidth, var oldHeight, _]) (x, y, width, height) = (oldX, oldY, oldWidth, oldHeight);
        Device.Settings.SetString(Key, FormattableString.Invariant($"{x} {y} {width} {height} {(isMaximized ? 1 : 0)}"));
    }

    private static int[]? Read()
    {
        var numbers = Device.Settings.GetString(Key).Split(' ');
        return numbers.Length == 5 && numbers.All(number => int.TryParse(number, CultureInfo.InvariantCulture, out _)) ? [.. numbers.Select(number => int.Parse(number, CultureInfo.InvariantCulture))] : null;
    }
}
