using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Plays notes and drums: chooses the sample, the volume, and the time to fade.</summary>
/// <param name="ownGain">How much louder the player's track is than the others.</param>
public sealed class NotePlayer(float ownGain) : IDisposable
{
    // A velocity of 150 would be the full volume of the track.
    private const float FullVelocity = 150;
    private const int PlainVelocity = 50;
    private const int AccentVelocity = 80;

    private const float LongestRing = 3;
    private const float PalmMuteRing = .1f;

    /// <summary>A piano key is released this long before it is struck again.</summary>
    private const float Lift = .2f;

    /// <summary>The first second of a piece rarely needs more samples than this.</summary>
    private const int SamplesOfOpening = 8;

    private const float SlowFade = .2f;
    private const float QuickFade = .1f;

    private readonly NoteVoices _voices = new();
    private readonly AudioSource _drums = new() { Volume = .9f };

    public Instrument Instrument { get; set; }

    /// <summary>The track that the player plays.</summary>
    public int PlayTrack { get; set; }

    /// <summary>The times when notes keep ringing.</summary>
    public BeatIndicatorObject[] Pedals { get; set; } = [];

    public bool IsPlaying => _voices.IsPlaying;

    /// <summary>Starts loading the samples of these notes. The task ends when those for the first notes are ready.</summary>
    public Task Prepare(IEnumerable<NoteObject> notes)
    {
        var samples = notes.Select(SampleOf).OfType<Sample>().Append(Samples.PalmMute).Distinct().Select(sample => sample.Load()).ToArray();
        return Task.WhenAll(samples.Take(SamplesOfOpening));
    }

    /// <summary>Plays one of the notes after a delay in seconds. The speed is in units per second.</summary>
    public void Play(NoteObject[] notes, int index, float speed, double delay)
    {
        var note = notes[index];
        if (SampleOf(note) is not { Clip: { } clip } sample) return;
        if (note.trackIndex == PieceTracks.Drums)
        {
            _drums.PlayOneShot(clip, sample.Gain * .1f, delay);
            return;
        }
        var voice = _voices.Next();
        var isOwn = note.trackIndex == PlayTrack;
        voice.Source.Clip = clip;
        voice.Source.Volume = VolumeOf(note, isOwn);
        if (note.mute != 0 && isOwn && !Samples.IsOnPiano(note, Instrument)) voice.Source.PlayOneShot(Samples.PalmMute.Clip, delay: delay);
        if (Math.Abs(note.mute) == 2) return;
        voice.Source.PlayDelayed(delay);
        var ring = Math.Abs(note.mute) == 1 ? PalmMuteRing : Math.Min(LongestRing, Math.Min(RingOf(note), UntilSameKey(notes, index) - Lift * speed) / speed);
        voice.FadeAt(FrameTime.Now + delay + Math.Max(0, ring), SlowFade);
    }

    /// <summary>Call once a frame. Fades notes that are over.</summary>
    public void Step() => _voices.Step();

    public void Stop()
    {
        _voices.Stop();
        _drums.Stop();
    }

    public void FadeOut(bool quick) => _voices.FadeOut(quick ? QuickFade : SlowFade);

    public void Dispose()
    {
        _voices.Dispose();
        _drums.Dispose();
    }

    internal float VolumeOf(NoteObject note, bool isOwn)
    {
        var velocity = note.velocity > 0 ? note.velocity : note.accent == 1 ? AccentVelocity : PlainVelocity;
        return .4f * (note.trackIndex == 0 ? 1.1f : 1) * (isOwn ? ownGain : 1) * velocity / FullVelocity;
    }

    private Sample? SampleOf(NoteObject note) =>
        note.trackIndex == PieceTracks.Drums ? Samples.DrumOf(note.pitchNumber) : Samples.NoteOf(note, Instrument, isMelody: note.trackIndex == PlayTrack);

    /// <summary>The length of a note, or the time until its pedal is released.</summary>
    private float RingOf(NoteObject note)
    {
        foreach (var pedal in Pedals)
            if (pedal.startPosition - .01f <= note.startPosition && note.startPosition < pedal.endPosition)
                return Math.Max(note.size.X, pedal.endPosition - note.startPosition);
        return note.size.X;
    }

    /// <summary>On the piano, the distance to the last time that the same key is struck.</summary>
    private float UntilSameKey(NoteObject[] notes, int index)
    {
        if (Instrument != Instrument.Piano) return float.PositiveInfinity;
        for (var last = notes.Length - 1; last > index; last--)
            if (notes[last].pitchNumber == notes[index].pitchNumber)
                return notes[last].startPosition - notes[index].startPosition;
        return float.PositiveInfinity;
    }
}
