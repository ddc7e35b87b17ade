using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>A page that opens pieces. It hears of each for as long as that is open.</summary>
public interface IContentOpener
{
    /// <summary>The player has closed the piece, or opened one on another page.</summary>
    void ContentClosed();

    /// <summary>A key that the open piece has no use for, such as an arrow.</summary>
    bool KeyPassedOn(KeyPress key) => false;
}
