/*
 * Distinguishes playing, practicing and drilling, with explicit numbers for the values.
 */
namespace Quenta.Foundation;

public enum PlayMode
{
    Play = 0,
    Practice = 1,
    Drill = 2,
}
