using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>A page that opens pieces in the popup. It gets these calls while its piece is open.</summary>
public interface IContentOpener
{
    /// <summary>The player has closed the piece, or opened another one from a different page.</summary>
    void ContentClosed();

    /// <summary>A key that the popup doesn't use, such as an arrow key.</summary>
    bool KeyPassedOn(KeyPress key) => false;
}
