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
    private readonly IReadOnlyList<(float Second, int Chord)> _changes = [];
    private int _chord = -1;
    private int _next;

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
        Show(0, _changes.ElementAtOrDefault(1).Chord);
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
        if (_chords is null || !_band.isPlayingMidiPrehear) return;
        var time = _band.GetSongTime();
        var past = _changes.Count(change => change.Second <= time);
        if (_changes.Count > 0) Show(_changes[Math.Max(0, past - 1)].Chord, _changes[Math.Max(1, past) % _changes.Count].Chord);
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

    private void Show(int chord, int next)
    {
        if ((chord, next) == (_chord, _next) || _sheet.Steps.Count == 0) return;
        (_chord, _next) = (chord, next);
        _chords?.MoveTo(chord);
        ShowNotes();
    }

    private void ShowNotes()
    {
        if (_sheet.Steps.Count == 0) return;
        var picture = _chords is null ? new NeckPicture { Marks = [.. NotesWithin()] } : NeckPictures.Of(_sheet.Steps, _sheet.Steps[_chord], null, _slide.guitarConfig, hasHand: true);
        if (_chords is not null) picture = picture with { Marks = [.. NextFingers(picture.Marks), .. picture.Marks] };
        if (_heard.Count > 0) picture = picture with { Marks = [.. WithHeard(picture.Marks)] };
        _neck.Show(picture);
    }

    /// <summary>Where the fingers go for the next chord, so that the player can change in time. Empty if not both chords fit on the page.</summary>
    private IEnumerable<NeckMark> NextFingers(IReadOnlyList<NeckMark> now)
    {
        var held = now.Where(mark => mark.Fret > 0).Select(mark => (mark.String, mark.Fret)).ToList();
        var next = _sheet.Steps[_next].Notes.Where(note => note.fret > 0).Select(note => (note.stringNumber, note.fret)).Except(held).ToList();
        var frets = held.Concat(next).Select(place => place.Item2).DefaultIfEmpty().ToList();
        return frets.Max() - frets.Min() > WidestChange ? [] : next.Select(place => new NeckMark(place.Item1, place.Item2, "", MarkLook.Part));
    }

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
