using Quenta.Platform;

namespace Quenta.Lessons;

/// <summary>Plays single notes to the player, short enough that his own can be heard soon.</summary>
internal sealed class NoteSounds(string instrument = "guitar") : IDisposable
{
    private const double Length = 1.2;

    private readonly AudioSource _source = new();
    private readonly Dictionary<int, AudioClip?> _notes = [];

    /// <summary>Seconds from one string of a chord to the next.</summary>
    public const float Strum = .03f;

    /// <summary>After so many seconds nothing is left of a note in the room.</summary>
    public const double Rest = 1.3;

    public void Play(int pitch, float volume = 1, double delay = 0) => _source.PlayOneShot(Clip(pitch), volume, delay);

    public void Dispose() => _source.Dispose();

    private AudioClip? Clip(int pitch) =>
        _notes.TryGetValue(pitch, out var clip) ? clip : _notes[pitch] = Sounds.Read($"sounds/{instrument}/{pitch}.ogg")?.Beginning(Length);
}
