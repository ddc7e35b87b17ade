using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>Lets a piece be heard before it is played, over and over: its recording, or its own notes where there is none.</summary>
public sealed class ContentPreview : View
{
    private const double TimeBetween = .4;
    private const double TimeToStop = .15;

    private readonly AudioSource _recording = new();
    private readonly AnnotationAudioPlayer _notes = new();
    private int _latest;
    private double _askedAt = double.NegativeInfinity;

    public ContentPreview()
    {
        Own(_recording);
        Add(_notes);
    }

    public bool IsPlaying => _recording.IsPlaying || _notes.isPlayingMidiPrehear;

    /// <summary>How far it has come, and its length, in seconds.</summary>
    public (float Seconds, float Length) Time => _recording.IsPlaying
        ? ((float)_recording.Time, _recording.Clip!.Length)
        : (_notes.GetSongTime(), _notes.GetTotalTime());

    /// <summary>Of several requests only the last one is heard.</summary>
    /// <param name="way">How it would be played: at speed it is heard faster.</param>
    /// <param name="looped">The notes begin once more.</param>
    public void Play(Sample heard, Choice way, Action? looped = null)
    {
        Stop();
        _notes.onLoop = looped;
        StartTask(Play(heard, way, _latest));
    }

    public void Stop()
    {
        _latest++;
        _notes.currentPlayIndex++;
        _recording.Stop();
    }

    private IEnumerator Play(Sample heard, Choice way, int request)
    {
        var path = $"{PathsInfo.songPrehearPath}/{heard.Recording ?? heard.Piece.TrackHref}";
        if (Device.Assets.Exists(path))
        {
            var load = Sounds.Load(path);
            yield return load;
            if (request != _latest) yield break;
            if (load.Result is { } clip)
            {
                _recording.Clip = clip;
                _recording.Loop = true;
                _recording.Play();
                yield break;
            }
        }
        // Whoever runs through the songs hears only the one where he stops.
        var isInHurry = FrameTime.Now - _askedAt < TimeBetween;
        _askedAt = FrameTime.Now;
        yield return isInHurry ? Wait.Seconds(TimeToStop) : null;
        if (request != _latest) yield break;
        _notes.Setup = ChosenRun.Ways(way);
        _notes.PlayAnnotation(heard.Piece, loop: true, heard.Training, heard.Level, heard.FillsDrums, heard.SubFrets);
    }
}
