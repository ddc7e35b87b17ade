using Quenta.Content;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The band plays round and round, and the player makes the music: the neck shows which notes, or which chord, go with it.</summary>
public sealed class LearnImprovisePage : LearnPage
{
    private readonly LearnSlideInteractive _slide;
    private readonly bool _isRhythm;
    private readonly Annotation _riff;
    private readonly StepSheet _sheet;
    private readonly LearnGuitarArea _neck = new() { Tone = Look.String };
    private readonly AnnotationAudioPlayer _band = new();
    private readonly ChordRow? _chords;
    private readonly double _chordSeconds;
    private int _chord = -1;

    public LearnImprovisePage(LearnSlideInteractive slide, RunSetup ways) : base(slide)
    {
        _slide = slide;
        _isRhythm = slide.overrideLearnType == LearnType.RhythmImprovise;
        _riff = APIClientSingleton.Instance.GetAnnotationById(slide.guitarConfig.riffAnnotationId);
        _sheet = StepReader.Read(slide.guitarConfig, slide.overrideLearnType, ways.Instrument.IsOnScreen);
        _band.Setup = ways;
        // Each plays what the other leaves to him.
        _band.LeftOut = _isRhythm ? PieceTracks.Rhythm : _riff.HasRhythmChords ? PieceTracks.Melody : null;
        if (_isRhythm && _sheet.Steps.Count(step => step.Chord.Length > 0) > 1)
        {
            _chords = new ChordRow([.. _sheet.Steps.Select(step => step.Chord)], 0);
            _chordSeconds = (double)_riff.Duration / _sheet.Steps.Count;
        }
        Next = NextButtonState.Next;
        View title = _chords is null ? new LessonTitle() : _chords;
        (title as LessonTitle)?.Say(slide.title);
        Children = [new Stars(60, 90, 220), _neck, title, _band];
        Show(0);
    }

    public override bool IsCheered => false;

    public override void DidAppear()
    {
        var piece = _isRhythm ? APIClientSingleton.Instance.GetAnnotationById(APIClient.MelodyId(_riff.Id)) : _riff;
        _band.PlayAnnotation(piece, loop: true, fillDrums: true, subFrets: -_slide.guitarConfig.shiftNotes);
    }

    public override void WillDisappear() => _band.currentPlayIndex++;

    public override void Pause()
    {
        base.Pause();
        _band.currentPlayIndex++;
    }

    public override void Resume()
    {
        base.Resume();
        DidAppear();
    }

    protected override void OnStep()
    {
        if (_chords is null || !_band.isPlayingMidiPrehear) return;
        Show((int)(_band.GetSongTime() / _chordSeconds) % _sheet.Steps.Count);
    }

    private void Show(int chord)
    {
        if (chord == _chord || _sheet.Steps.Count == 0) return;
        _chord = chord;
        _chords?.MoveTo(chord);
        if (_chords is not null) _neck.Show(NeckPictures.Of(_sheet.Steps, _sheet.Steps[chord], null, _slide.guitarConfig, hasHand: true));
        else _neck.Show(new NeckPicture { Marks = [.. NotesWithin()] });
    }

    /// <summary>The notes of the piece, wherever they lie within reach.</summary>
    private IEnumerable<NeckMark> NotesWithin()
    {
        var notes = _sheet.Steps.SelectMany(step => step.Notes).DistinctBy(note => (note.stringNumber, note.fret)).ToList();
        var names = notes.Select(note => note.pitchNumber % 12).ToHashSet();
        int from = notes.Min(note => note.fret), to = notes.Max(note => note.fret);
        for (var line = 0; line < NeckPlan.Strings; line++)
            for (var fret = from; fret <= to; fret++)
                if (InteractiveNote.At(line, fret) is var note && names.Contains(note.pitchNumber % 12))
                    yield return new NeckMark(line, fret, note.pitchName, notes.Any(played => played.stringNumber == line && played.fret == fret) ? MarkLook.Press : MarkLook.Part);
    }
}
