/*
 * Distinguishes guitar playing with the fingers from playing with a plectrum.
 */
namespace Quenta.Menu;

public enum GuitarPlaystyle
{
    Fingerstyle = 0,
    Plectrum = 1,
}
