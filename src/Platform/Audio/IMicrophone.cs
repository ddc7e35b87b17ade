namespace Quenta.Platform;

/// <summary>A recording device. Rates are in samples a second; both are 0 if it supports any rate.</summary>
public sealed record MicrophoneDevice(string Name, int LowestRate = 0, int HighestRate = 0);

/// <summary>Records into a ring of samples that callers read by position.</summary>
public interface IMicrophone
{
    /// <summary>
    /// The recording devices that are connected now, the system's default first. Devices that record the loudspeakers are left out.
    /// </summary>
    IReadOnlyList<MicrophoneDevice> Devices { get; }

    /// <summary>Turns false when the device is unplugged, or the player has chosen another one in the system.</summary>
    bool IsRecording { get; }

    /// <summary>The index in the ring where the next sample will be written; 0 when nothing records.</summary>
    int Position { get; }

    /// <summary>Starts recording one channel into a ring. False when the device can't be opened.</summary>
    bool Start(string device, int seconds, int rate);

    /// <summary>Copies samples from this position on, wrapping around at the end of the ring.</summary>
    void Read(Span<float> samples, int position);

    void End();
}

public sealed class NoMicrophone : IMicrophone
{
    public IReadOnlyList<MicrophoneDevice> Devices => [];

    public bool IsRecording => false;

    public int Position => 0;

    public bool Start(string device, int seconds, int rate) => false;

    public void Read(Span<float> samples, int position) => samples.Clear();

    public void End()
    {
    }
}
