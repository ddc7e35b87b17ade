using System.Collections;
using Quenta.Content;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Plays a preview of a piece from its notes: melody, rhythm chords and drums, or the recorded band if there is one.</summary>
public sealed class AnnotationAudioPlayer : View
{
    private const float OwnGain = 1.1f;

    private readonly NotePlayer _player = new(OwnGain);
    private readonly SongClock _clock = new();
    private FrameTask? _task;
    private int _firstNoteTime;
    private int _totalTime;

    /// <summary>The instrument and the way of playing, which affect the preview, too.</summary>
    public RunSetup Setup { get; set; } = new();

    /// <summary>The track that the player improvises; null to play all of them.</summary>
    public int? LeftOut { get; set; }

    /// <summary>Increase it to stop the preview.</summary>
    public int currentPlayIndex { get; set; }

    public AnnotationBackgroundMusicPlayer backgroundMusicPlayer { get; } = new();

    public bool isPlayingMidiPrehear { get; private set; }

    /// <summary>Called when the piece starts again.</summary>
    public Action? onLoop { get; set; }

    /// <summary>Starts a piece, and stops the current one.</summary>
    /// <param name="training">Play the piece as this training would change it.</param>
    /// <param name="level">The level of the training.</param>
    /// <param name="fillDrums">Repeat a short drum track until the end of the melody, at its tempo.</param>
    public void PlayAnnotation(Annotation annotation, bool loop, TrainingPlay training = TrainingPlay.None, int level = 0, bool fillDrums = false, int subFrets = 0)
    {
        _totalTime = annotation.Duration;
        var options = new SheetOptions { Setup = Setup, SubFrets = subFrets, Repeats = 1, Training = training, TrainingLevel = level, Pattern = NotesParser.GeneratePlayPatternRandomNumber() };
        var melody = NotesParser.InfoFromSong(annotation.Inline, options);
        var rhythm = annotation.HasRhythmChords ? PieceTracks.LayOutRhythm(annotation.Id, options) : null;
        var drums = annotation.HasDrumTrack ? PieceTracks.LayOutDrums(annotation.Id, fillDrums ? Filling(annotation.Id, melody) : options) : null;
        var notes = PieceTracks.Merge(melody.noteObjects, rhythm?.noteObjects, drums?.noteObjects);
        _player.Instrument = Setup.Instrument.Kind;
        _player.Pedals = melody.pedalIndicatorObjects;
        var opening = _player.Prepare(notes);
        _task?.Stop();
        Silence();
        _task = StartTask(Play(annotation.Id, notes, opening, melody.totalDurationSeconds, loop, ++currentPlayIndex));
    }

    /// <summary>Seconds since the first note, whose time is rounded down to a whole second.</summary>
    public float GetSongTime() => Math.Max(0, (float)_clock.Time - _firstNoteTime);

    public float GetTotalTime() => _totalTime;

    protected override bool IsStill => true;

    protected override void OnLateStep()
    {
        _player.Step();
        backgroundMusicPlayer.Step();
    }

    protected override void OnDeactivate()
    {
        Silence();
        // Stop at once, because this view can no longer fade them out.
        _player.Stop();
        backgroundMusicPlayer.Forget();
    }

    protected override void OnDestroy()
    {
        _player.Dispose();
        backgroundMusicPlayer.Dispose();
    }

    private SheetOptions Filling(string melodyId, NoteParserInfo melody)
    {
        var drums = APIClientSingleton.Instance.GetAnnotationById(APIClient.getDrumTrackId(melodyId), raw: true, original: true).Inline;
        var measures = drums.Rehearsals is [var first, ..] ? first.Measures.Count : 0;
        return new SheetOptions { Setup = Setup, Tempo = melody.startTempo, Repeats = measures == 0 ? 1 : Math.Max(1, melody.oneIterMeasureCount / measures) };
    }

    private IEnumerator Play(string id, NoteObject[] notes, Task opening, float seconds, bool loops, int playIndex)
    {
        var speed = Setup.TargetTempo / 100f;
        yield return backgroundMusicPlayer.Configure(Setup.HasBand ? id : "");
        yield return opening;
        if (notes.Length == 0 || playIndex != currentPlayIndex) yield break;
        _clock.Speed = speed;
        _firstNoteTime = (int)notes[0].startPosition;
        isPlayingMidiPrehear = true;
        for (var round = 0; (round == 0 || loops) && playIndex == currentPlayIndex; round++)
        {
            // Skip the silence before the first note, unless the band plays there.
            _clock.Time = round > 0 && backgroundMusicPlayer.loaded ? 0 : notes[0].startPosition;
            _clock.Runs = true;
            for (var next = 0; playIndex == currentPlayIndex && _clock.Time < seconds;)
            {
                backgroundMusicPlayer.KeepInStep(_clock, isHeard: true, loops);
                for (var now = _clock.Time; next < notes.Length && notes[next].startPosition < now + FrameTime.Delta * speed; next++)
                    if (IsHeard(notes[next]))
                        _player.Play(notes, next, speed, Math.Max(0, (notes[next].startPosition - now) / speed));
                yield return null;
            }
            if (loops && playIndex == currentPlayIndex) onLoop?.Invoke();
        }
        Silence();
    }

    private bool IsHeard(NoteObject note) =>
        note.trackIndex != LeftOut && (note.trackIndex == PieceTracks.Melody || (!backgroundMusicPlayer.loaded && (note.trackIndex == PieceTracks.Drums || !Setup.IsByEar)));

    private void Silence()
    {
        isPlayingMidiPrehear = _clock.Runs = false;
        _clock.Time = 0;
        _player.FadeOut(quick: true);
        backgroundMusicPlayer.FadeOut(stopAudio: true, quick: true);
    }
}
