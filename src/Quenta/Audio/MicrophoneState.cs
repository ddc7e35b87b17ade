namespace Quenta.Audio;

public enum MicrophoneState
{
    /// <summary>No part of the program is listening.</summary>
    Off,

    Listening,

    /// <summary>The microphone is connected, but has been completely silent for a long time, so it is probably muted.</summary>
    Silent,

    /// <summary>The program tries to listen, but has no permission, or no microphone is connected.</summary>
    Missing,
}
