using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>A recording of the song's other track, if there is one. It accompanies Play, and follows the play line.</summary>
internal sealed class BackingTrack : IDisposable
{
    private const float Volume = .3f;

    /// <summary>At larger distances, the recording jumps. Smaller ones are corrected by playing slightly faster or slower.</summary>
    private const double Jump = .06;
    private const double Unnoticed = .008;
    private const float CatchUpSeconds = 5;

    private readonly AudioSource _source = new() { Volume = Volume };
    private Task<AudioClip?>? _file;

    /// <summary>Null until it is loaded, or if there is none.</summary>
    public AudioClip? Clip => _file is { IsCompletedSuccessfully: true } ? _file.Result : null;

    public float Pitch => _source.Pitch;

    public double Time => _source.Time;

    /// <summary>Loads the rhythm if the player plays the melody, and vice versa.</summary>
    public void Load(Annotation song, Annotation played)
    {
        _source.Stop();
        _source.Clip = null;
        _file = null;
        if (song.TrackHref == "") return;
        var path = $"{PathsInfo.songPrehearPath}/{song.TrackHref.Replace(".mp3", APIClient.IsMelody(played.Id) ? "_rhythm.mp3" : "_melody.mp3")}";
        if (Device.Assets.Exists(path)) _file = Sounds.Load(path);
    }

    /// <summary>Call it once a frame. True if the recording replaces the highway's own accompaniment.</summary>
    /// <param name="second">The position in the recording to play now. Before 0 or if it is null, the recording is silent.</param>
    /// <param name="tempo">In percent. The recording only exists at 100.</param>
    public bool Follow(double? second, int tempo)
    {
        if (Clip is not { } clip || tempo != 100)
        {
            Pause();
            return false;
        }
        if (second >= 0 && second < clip.Length) Follow(clip, second.Value);
        else Pause();
        return true;
    }

    public void Pause()
    {
        if (_source.IsPlaying) _source.Pause();
    }

    public void Dispose() => _source.Dispose();

    private void Follow(AudioClip clip, double second)
    {
        if (!_source.IsPlaying) Start(clip, second);
        var behind = second - _source.Time;
        if (Math.Abs(behind) > Jump) _source.Time = second;
        _source.Pitch = Math.Abs(behind) is > Unnoticed and <= Jump ? 1 + (float)behind / CatchUpSeconds : 1;
    }

    private void Start(AudioClip clip, double second)
    {
        _source.Clip = clip;
        _source.Play();
        _source.Time = second;
    }
}
