using System.Collections;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>Plays a preview of a piece in a loop: its recording, or its notes if it has none.</summary>
public sealed class ContentPreview : View
{
    private const double TimeBetween = .4;
    private const double TimeToStop = .15;

    /// <summary>After this many seconds, the player has left. The card of the next piece opens by itself after a lesson.</summary>
    private const double LongestPlay = 1200;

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

    /// <summary>Position and length in seconds.</summary>
    public (float Seconds, float Length) Time => _recording.IsPlaying
        ? ((float)_recording.Time, _recording.Clip!.Length)
        : (_notes.GetSongTime(), _notes.GetTotalTime());

    /// <summary>Starts a preview. Only the latest request is played.</summary>
    /// <param name="way">The chosen way to play: speed modes also speed up the preview.</param>
    /// <param name="looped">Called when the notes start again.</param>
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
        yield return Begin(heard, way, request);
        yield return Wait.Seconds(LongestPlay);
        if (request == _latest) Stop();
    }

    private IEnumerator Begin(Sample heard, Choice way, int request)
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
        // A player who skips quickly through the songs hears only the last one.
        var isInHurry = FrameTime.Now - _askedAt < TimeBetween;
        _askedAt = FrameTime.Now;
        yield return isInHurry ? Wait.Seconds(TimeToStop) : null;
        if (request != _latest) yield break;
        _notes.Setup = ChosenRun.Ways(way);
        _notes.PlayAnnotation(heard.Piece, loop: true, heard.Training, heard.Level, heard.FillsDrums, heard.SubFrets);
    }
}
