/*
 * Tells playing with the fingers from playing with a plectrum.
 */
namespace Quenta.Foundation;

public enum GuitarPlaystyle
{
    Fingerstyle = 0,
    Plectrum = 1,
}
