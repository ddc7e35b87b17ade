using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The band plays in a loop, and the player improvises. The neck shows the notes or the chord that fit.</summary>
public sealed class LearnImprovisePage : LearnPage
{
    /// <summary>Seconds after which the band ends a piece, and the next one follows.</summary>
    private const double LongestMusic = 1300;

    /// <summary>In frets.</summary>
    private const int WidestChange = 5;

    private readonly LearnSlideInteractive _slide;
    private readonly bool _isRhythm;
    private readonly Annotation _riff;
    private readonly StepSheet _sheet;
    private readonly LessonNeck _neck;
    private readonly AnnotationAudioPlayer _band = new();
    private readonly ChordRow? _chords;

    /// <summary>The times when the band changes the chord, and the index of the new one.</summary>
    private readonly List<(float Second, int Chord)> _changes = [];
    private int _change;

    /// <summary>Pitches that the player has just played.</summary>
    private readonly HashSet<int> _heard = [];
    private double _heardUntil;
    private double _began;

    public LearnImprovisePage(LearnSlideInteractive slide, RunSetup ways) : base(slide)
    {
        _slide = slide;
        _isRhythm = slide.overrideLearnType == LearnType.RhythmImprovise;
        _riff = APIClientSingleton.Instance.GetAnnotationById(slide.guitarConfig.riffAnnotationId);
        _sheet = StepReader.Read(slide.guitarConfig, slide.overrideLearnType, ways.Instrument.IsOnScreen);
        _neck = LessonNeck.New(heard => Played?.Invoke(heard));
        _band.Setup = ways;
        _band.onLoop = EndAfterLongTime;
        // The band leaves out the part that the player improvises.
        _band.LeftOut = _isRhythm ? PieceTracks.Rhythm : _riff.HasRhythmChords ? PieceTracks.Melody : null;
        var chords = NotesParser.InfoFromSong(_riff.Inline, new SheetOptions { Setup = ways, SubFrets = -slide.guitarConfig.shiftNotes, Repeats = 1 }).chordObjects;
        if (_isRhythm && _sheet.Steps.Count(step => step.Chord.Length > 0) > 1)
        {
            _chords = new ChordRow([.. _sheet.Steps.Select(step => step.Chord)], 0);
            _changes = Changes(chords);
        }
        Next = NextButtonState.Next;
        View title = _chords is null ? new LessonTitle() : _chords;
        // A progression is named after its chords.
        (title as LessonTitle)?.Say(slide.title.Length > 0 ? slide.title : string.Join(" – ", chords.Select(chord => chord.text)));
        Children = [new Stars(60, 90, 220), _neck, title, _band];
        Show(change: 0);
    }

    public override bool IsCheered => false;

    /// <summary>A melody is played note by note, and each of them is shown.</summary>
    public override bool HearsSingleNotes => !_isRhythm;

    /// <summary>The player has played something. No note is wrong here.</summary>
    public bool HasMusic { get; private set; }

    public override void DidAppear()
    {
        _began = VadGameTime.TimeWithoutPause();
        Accompany();
    }

    public override void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        var count = _heard.Count;
        for (var i = 0; i < detectionOutput.noteStrikes.Length; i++)
        {
            if (!detectionOutput.noteStrikes[i]) continue;
            HasMusic = true;
            _heard.Add(DetectionOutput.LowestPitch + i);
            _heardUntil = FrameTime.Now + Look.TimeMove;
        }
        if (_heard.Count > count) ShowNotes();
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
        Accompany();
    }

    protected override void OnStep()
    {
        if (_heard.Count > 0 && FrameTime.Now >= _heardUntil)
        {
            _heard.Clear();
            ShowNotes();
        }
        if (_changes.Count == 0 || !_band.isPlayingMidiPrehear) return;
        var time = _band.GetSongTime();
        var change = _changes.Count - 1;
        while (change > 0 && _changes[change].Second > time) change--;
        if (change != _change) Show(change);
    }

    private void Accompany()
    {
        var piece = _isRhythm ? APIClientSingleton.Instance.GetAnnotationById(APIClient.MelodyId(_riff.Id)) : _riff;
        _band.PlayAnnotation(piece, loop: true, fillDrums: true, subFrets: -_slide.guitarConfig.shiftNotes);
    }

    private void EndAfterLongTime()
    {
        if (VadGameTime.TimeWithoutPause() - _began < LongestMusic) return;
        _band.currentPlayIndex++;
        Pass();
    }

    /// <summary>Assigns each of the band's chords to the next one of that name in the row, which has each chord once, or all in order.</summary>
    private List<(float Second, int Chord)> Changes(IEnumerable<ChordObject> chords)
    {
        List<(float, int)> changes = [];
        var at = -1;
        foreach (var chord in chords)
        {
            var next = Enumerable.Range(at + 1, _sheet.Steps.Count).Select(step => step % _sheet.Steps.Count).Where(step => _sheet.Steps[step].Chord == chord.text).ToList();
            if (next.Count == 0) continue;
            at = next[0];
            changes.Add((chord.startPosition, at));
        }
        return changes;
    }

    private void Show(int change)
    {
        _change = change;
        if (_changes.Count > 0) _chords?.MoveTo(_changes[change].Chord);
        ShowNotes();
    }

    private void ShowNotes()
    {
        if (_sheet.Steps.Count == 0) return;
        var picture = _chords is null ? new NeckPicture { Marks = [.. NotesWithin()] } : ChordsAt(_change);
        if (_heard.Count > 0) picture = picture with { Marks = [.. WithHeard(picture.Marks)] };
        _neck.Show(picture);
    }

    /// <summary>
    /// The chord of the band, and where the fingers go for the next one, so that the player can change in time. If they don't fit on the
    /// page together, only the first.
    /// </summary>
    private NeckPicture ChordsAt(int change)
    {
        PlayStep now = ChordOf(change), next = ChordOf(change + 1);
        var picture = NeckPictures.Of(_sheet.Steps, now, null, _slide.guitarConfig, hasHand: true);
        var frets = now.Notes.Concat(next.Notes).Select(note => note.fret).Where(fret => fret > 0).DefaultIfEmpty().ToList();
        if (frets.Max() - frets.Min() > WidestChange) return picture;
        var fingers = next.Notes.Where(note => note.fret > 0 && !now.Notes.Any(held => (held.stringNumber, held.fret) == (note.stringNumber, note.fret)));
        return picture with { Marks = [.. fingers.Select(note => new NeckMark(note.stringNumber, note.fret, "", MarkLook.Part)), .. picture.Marks] };
    }

    private PlayStep ChordOf(int change) => _sheet.Steps[_changes.Count == 0 ? 0 : _changes[change % _changes.Count].Chord];

    /// <summary>Highlights the notes that were just played; in a melody, also those that weren't suggested.</summary>
    private IEnumerable<NeckMark> WithHeard(IReadOnlyList<NeckMark> marks)
    {
        foreach (var mark in marks) yield return _heard.Contains(Technical.OpenStrings[mark.String] + mark.Fret) ? mark with { Look = MarkLook.Heard } : mark;
        if (_isRhythm) yield break;
        int from = marks.Min(mark => mark.Fret), to = marks.Max(mark => mark.Fret);
        foreach (var pitch in _heard.Where(pitch => !marks.Any(mark => Technical.OpenStrings[mark.String] + mark.Fret == pitch)))
            if (Array.FindIndex(Technical.OpenStrings, open => pitch - open >= from && pitch - open <= to) is var line and >= 0)
                yield return new NeckMark(line, pitch - Technical.OpenStrings[line], PitchNamesList.NameOf(pitch), MarkLook.Heard);
    }

    /// <summary>The notes of the piece, and all others with the same names in the same range of frets.</summary>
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
