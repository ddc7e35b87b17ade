/*
 * Tells guitar from piano; GameInfo.VoiceEnabled chooses the voice languages by it.
 */
namespace Quenta.Foundation;

public enum Instrument
{
    Guitar = 0,
    Piano = 1,
}
