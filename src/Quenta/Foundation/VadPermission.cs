/*
 * Names two device permissions; Microphone is the enum's default value.
 */
namespace Quenta.Foundation;

public static class VadPermission
{
    public enum Type
    {
        Microphone = 0,
        Camera = 1,
    }
}
