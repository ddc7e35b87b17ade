namespace Quenta.Platform;

/// <summary>A device that records. Rates are in samples a second; both 0 means that any rate will do.</summary>
public sealed record MicrophoneDevice(string Name, int LowestRate = 0, int HighestRate = 0);

/// <summary>Records into a ring of samples that callers read by position.</summary>
public interface IMicrophone
{
    /// <summary>What can record now, the one that the player has chosen in his system first; monitors of loudspeakers are left out.</summary>
    IReadOnlyList<MicrophoneDevice> Devices { get; }

    /// <summary>Turns false when the device was unplugged, or the player has chosen another one.</summary>
    bool IsRecording { get; }

    /// <summary>The next sample to be written, counted from the ring's start; 0 when nothing records.</summary>
    int Position { get; }

    /// <summary>Starts a looping recording, one channel. False when the device can't be opened.</summary>
    bool Start(string device, int seconds, int rate);

    /// <summary>Copies samples from a position on, over the ring's end where need be.</summary>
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
