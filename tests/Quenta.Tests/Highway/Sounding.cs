using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Highway;

/// <summary>A program without loudspeakers that records what it would have played.</summary>
internal sealed class Sounding : IDisposable
{
    private readonly Installation _installation = new();
    private readonly SilentAudioOutput _output = new() { Played = [] };

    public Sounding()
    {
        Stage = new Headless();
        Device.Audio = _output;
    }

    public Headless Stage { get; }

    public List<(double Time, AudioClip Clip, float Volume)> Played => _output.Played!;

    /// <summary>Waits until the samples are loaded, on other threads.</summary>
    public static void Load(params Sample[] samples) => Task.WaitAll([.. samples.Select(sample => sample.Load())]);

    /// <summary>The pitches and times of the notes from one set of samples.</summary>
    public List<(int Pitch, double Time)> Notes(string set) =>
        [.. Played.Where(sound => sound.Clip.Name.Contains($"/{set}/")).Select(sound => (int.Parse(Path.GetFileNameWithoutExtension(sound.Clip.Name)), Math.Round(sound.Time, 2)))];

    public List<double> Times(string name) => [.. Played.Where(sound => Path.GetFileNameWithoutExtension(sound.Clip.Name) == name).Select(sound => Math.Round(sound.Time, 1))];

    public void Dispose()
    {
        Stage.Dispose();
        _installation.Dispose();
        Device.Audio = new SilentAudioOutput();
    }
}
