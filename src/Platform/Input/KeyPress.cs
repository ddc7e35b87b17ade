namespace Quenta.Platform;

public enum Key
{
    Other,
    Escape, Enter, Space, Tab, Backspace, Delete,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,

    // These name positions only: their signs differ from country to country.
    Minus, Equals, LeftBracket, RightBracket, Semicolon, Quote, Comma, Period, Slash,
}

/// <summary>A key that was pressed. Command is Ctrl, or the command key on a Mac.</summary>
public readonly record struct KeyPress(Key Key, bool Shift = false, bool Command = false, bool Alt = false, bool IsRepeat = false)
{
    /// <summary>The key that an American keyboard has at this position, for uses where the position matters, not the letter.</summary>
    public Key Place { get => field == Key.Other ? Key : field; init; }
}
