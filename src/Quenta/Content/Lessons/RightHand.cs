namespace Quenta.Content;

/// <summary>The finger or stroke that plays a string.</summary>
public enum RightHand
{
    None,
    a,
    m,
    i,
    p,
    Up,
    Down,
}
