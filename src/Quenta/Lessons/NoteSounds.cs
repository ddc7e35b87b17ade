using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>Plays single notes to the player. They are short, so that the program can listen again soon.</summary>
internal sealed class NoteSounds(string instrument = "guitar") : IDisposable
{
    private const double Length = 1.2;

    private const float ClickVolume = .3f;

    private readonly AudioSource _source = new();
    private readonly Dictionary<int, AudioClip?> _notes = [];

    /// <summary>Seconds between two strings of a chord.</summary>
    public const float Strum = .03f;

    /// <summary>After this many seconds, a note can no longer be heard in the room.</summary>
    public const double Rest = 1.3;

    public void Play(int pitch, float volume = 1, double delay = 0) => _source.PlayOneShot(Clip(pitch), volume, delay);

    /// <summary>Confirms a note. The click is higher than any note, so the microphone can go on listening.</summary>
    public void Click() => _source.PlayOneShot(Samples.Metronome.Clip, ClickVolume);

    public void Dispose() => _source.Dispose();

    private AudioClip? Clip(int pitch) =>
        _notes.TryGetValue(pitch, out var clip) ? clip : _notes[pitch] = Sounds.Read($"sounds/{instrument}/{pitch}.ogg")?.Beginning(Length);
}
