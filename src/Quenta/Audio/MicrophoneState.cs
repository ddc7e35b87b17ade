namespace Quenta.Audio;

public enum MicrophoneState
{
    /// <summary>Nobody wants to listen.</summary>
    Off,

    Listening,

    /// <summary>The microphone is there, but has not given the least sound for long: it is muted.</summary>
    Silent,

    /// <summary>Somebody wants to listen, but there is no permission or no device, or it was unplugged.</summary>
    Missing,
}
