using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Notes and chords to find on the neck. The page listens, and is complete when the player has played enough.</summary>
public class LearnInteractivePage : LearnPage
{
    /// <summary>The time between two notes that the program plays.</summary>
    private const double TimeOfNote = .7;

    /// <summary>The time to find notes by ear, in beats.</summary>
    private const double BeatsToFind = 4.5;

    /// <summary>The number of late notes in a row after which the player gets advice.</summary>
    private const int LateForAdvice = 3;

    /// <summary>Seconds for which a wrong note stays marked.</summary>
    private const double TimeOfWrong = 2;

    /// <summary>Sounds from the time before the page appeared don't count.</summary>
    private const double TimeToArrive = .5;

    /// <summary>The place of advice about a chord: between the title and the pick.</summary>
    private const float AdviceAbovePick = 100;

    private readonly LearnSlideInteractive _slide;
    private readonly LearnType _kind;
    private StepWalk? _walk;
    private readonly LessonNeck _neck;
    private readonly NoteSounds _sounds;
    private readonly LessonTitle _title = new();
    private readonly ChordRow? _row;
    private readonly EarQuestion _question = new() { Active = false };
    private readonly LessonAdvice _advice = new();
    private PlayStep? _heard;
    private NeckMark? _wrong;
    private bool _isAsking;
    private FrameTask? _playing;
    private FrameTask? _fading;

    /// <param name="way">The neighboring slides: if they are chords, too, all of them are shown in a row.</param>
    public LearnInteractivePage(LearnSlideInteractive slide, LessonWay way) : base(slide)
    {
        _slide = slide;
        _kind = slide.overrideLearnType;
        _sounds = Own(new NoteSounds());
        var sheet = StepReader.Read(slide.guitarConfig, _kind, GameInfo.isVirtualGuitarMode);
        if (sheet.Steps.Count > 0) _walk = WalkOf(sheet);
        else VadLogger.LogError("There is nothing to play in " + slide.guitarConfig.notesAnnotationId);

        _row = _walk is null ? null : RowOf(way);
        _neck = LessonNeck.New(heard => Played?.Invoke(heard));
        _neck.Tone = TrainerLook.Of(_kind).Tone;
        if (IsTrainer) _neck.MarkTone = _neck.Tone;
        if (_walk is { Current.IsChord: true }) _advice.Y = AdviceAbovePick;
        Next = NextButtonState.Hear;
        Children = [new Stars(60, 90, 220), _neck, _question, _row is null ? _title : _row, _advice];
        Refresh(isInstant: true);
    }

    /// <summary>What the player has played; null if there is nothing to play.</summary>
    public StepWalk? Walk => _walk;

    private bool IsTrainer => _kind != LearnType.Default;

    /// <summary>The walk itself separates the right note from others.</summary>
    public override bool HearsSingleNotes => false;

    public override bool HearsItself => true;

    internal override bool HasHeardPlayer => _walk is { Count: > 0 };

    protected override bool IsListening => _slide.detectNotes && !_isAsking && _walk?.IsListening(FrameTime.Now) == true;

    public override void DidAppear()
    {
        if (_walk is null) Pass();
        else if (!GameInfo.isVirtualInstrument) _walk.BeDeafUntil(FrameTime.Now + TimeToArrive);
        if (_walk is EarWalk) Hear();
    }

    public override void Pause()
    {
        base.Pause();
        _playing?.Stop();
    }

    /// <summary>After a pause, the player needs to hear the notes to find again.</summary>
    public override void Resume()
    {
        base.Resume();
        if (_walk is EarWalk) Hear();
    }

    public override void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        if (_walk is null || !_slide.detectNotes) return;
        // Neither the last answer nor the question itself may answer the question.
        if (_isAsking && !GameInfo.isVirtualInstrument)
        {
            _walk.BeDeafUntil(FrameTime.Now);
            _neck.Progress = 0;
            return;
        }
        var isPlayed = _walk.Hear(detectionOutput, FrameTime.Now);
        _neck.Progress = _walk.Progress;
        if (isPlayed) StepPlayed();
        else if (_walk.HasHeardOther) Insist();
    }

    /// <summary>Plays the current step, or all notes to find by ear.</summary>
    public override void Hear()
    {
        if (_walk is null || isCompleted) return;
        _playing?.Stop();
        _isAsking = _walk is EarWalk;
        _playing = StartTask(_walk is EarWalk ear ? PlayQuestion(ear) : PlayDue());
    }

    protected override void OnStep()
    {
        if (isPaused || isCompleted || voiceIsPlaying || _walk?.Step(FrameTime.Delta) != true) return;
        // The note has lit up, so it needs no more advice.
        AdviseOnTime();
        Refresh();
    }

    /// <summary>Returns to the first step.</summary>
    protected void StartOver()
    {
        _walk = WalkOf(_walk!.Sheet);
        (_heard, _wrong) = (null, null);
        AdviseOnTime();
        _neck.Progress = 0;
        Refresh();
        DidAppear();
    }

    private StepWalk WalkOf(StepSheet sheet) => _kind switch
    {
        LearnType.ChordsTraining => new ChordWalk(sheet),
        LearnType.ScalesTraining => new ScaleWalk(sheet, _slide.guitarConfig.isFinalDrill),
        LearnType.NotesMemoryTraining => new NotesMemoryWalk(sheet, Device.Random),
        LearnType.EarTraining => new EarWalk(sheet, _slide.guitarConfig.earNotes, Device.Random),
        _ => new StepWalk(sheet),
    };

    private ChordRow? RowOf(LessonWay way)
    {
        if (_kind is LearnType.ChordsTraining && _walk!.Steps.All(step => step.Chord.Length + step.Shape.Count > 0)) return new ChordRow([.. _walk.Steps.Select(step => step.Chord).Where(name => name.Length > 0)], 0);
        if (_kind is LearnType.NotesMemoryTraining) return new ChordRow([.. _walk!.Steps.Select(step => NameOf(step))], 0);
        if (!IsNamedChord(_slide)) return null;
        int first = way.Index, last = way.Index;
        while (first > 0 && IsNamedChord(way.Slides[first - 1])) first--;
        while (last < way.Slides.Count - 1 && IsNamedChord(way.Slides[last + 1])) last++;
        var names = way.Slides.Skip(first).Take(last - first + 1).Select(slide => ((LearnSlideInteractive)slide).title);
        return new ChordRow([.. names], way.Index - first);
    }

    private static bool IsNamedChord(LearnSlide slide) => slide is LearnSlideInteractive { useChordText: true, title.Length: > 0 };

    private string NameOf(PlayStep step) => Annotation.getNoteName(step.FirstPitch, _walk!.Sheet.FirstPitch, !GameInfo.isInterval, showOctave: true);

    private string NameAt(NeckMark mark)
    {
        var pitch = Technical.OpenStrings[mark.String] + mark.Fret;
        return GameInfo.isInterval ? PitchNamesList.intervalNames[(pitch - _walk!.Sheet.FirstPitch + 1200) % 12] : PitchNamesList.NameOf(pitch);
    }

    private void StepPlayed()
    {
        _heard = _walk!.Previous;
        _wrong = null;
        AdviseOnTime();
        _fading?.Stop();
        Refresh();
        if (_walk.IsDone)
        {
            _neck.Tone = Look.Success;
            Pass();
            return;
        }
        _fading = StartTask(ForgetHeard());
        if (_walk is EarWalk { IsNewRound: true }) Hear();
        // The player looks at the guitar. A scale needs no clicks, because the notes follow quickly, and a chord on the screen is played note by note.
        else if (_walk is SearchWalk or ChordWalk { Sheet.IsOnScreen: false }) _sounds.Click();
    }

    private void AdviseOnTime() =>
        _advice.Text = _walk is SearchWalk { LateInARow: >= LateForAdvice } ? Localized.String("FOUND_TOO_LATE", "Right, but too late. To move on, find the notes before they light up.") : "";

    /// <summary>Points to the title, because the player has played something else, and shows or says what was wrong.</summary>
    private void Insist()
    {
        (_row is null ? _title : (View)_row).Bounce(1.15f);
        // Before the first right note, this may have been any noise. In the first round, and when it is late, the note is shown.
        if (_walk is SearchWalk { Count: > 0, IsLate: false } and not NotesMemoryWalk { IsFirstRound: true }) _advice.Text = Localized.String("FOUND_OTHER_NOTE", "That's a different note. The right one is among the marked ones.");
        else if (_walk!.Other is not { } pitch) return;
        else if (_walk.Current.IsChord) _advice.Text = Localized.String("CHORD_INCOMPLETE", "The chord isn't complete yet. Check your fingers, and play all marked strings.");
        // On the on-screen guitar, players see where they have pressed.
        else if (!GameInfo.isVirtualInstrument) MarkWrong(pitch, _walk.Current.Notes[0]);
    }

    private void MarkWrong(int pitch, InteractiveNote due)
    {
        var (line, fret) = FretboardHelp.Find(pitch, due.stringNumber, due.fret);
        if (line < 0) return;
        _wrong = new NeckMark(line, fret, "", MarkLook.Wrong);
        _fading?.Stop();
        _heard = null;
        Refresh();
        _fading = StartTask(ForgetHeard(TimeOfWrong));
    }

    private IEnumerator ForgetHeard(double after = Look.TimeMove)
    {
        yield return Wait.Seconds(after);
        _heard = null;
        _wrong = null;
        Refresh();
    }

    private void Refresh(bool isInstant = false)
    {
        if (_walk is null) return;
        _neck.SetCharge(_walk.Charge, isInstant);
        // While the program plays the notes to find, don't show any of them.
        _neck.Show(_question.IsSounding ? new NeckPicture() : PictureOf(_walk), isInstant);
        _title.Say(TitleOf(_walk));
        if (IsTrainer && !isInstant) TellNames(_walk);
    }

    /// <summary>Shows the current step in the row of names.</summary>
    private void TellNames(StepWalk walk)
    {
        if (walk.IsDone) return;
        // After the first round, the notes come in random order.
        if (walk is NotesMemoryWalk { IsFirstRound: false } memory) _row?.Tell(NameOf(memory.Current), NameOf(memory.Steps[memory.Next]));
        // On the on-screen guitar, a chord has several steps, and only the first one has a name.
        else _row?.MoveTo(_kind is LearnType.ChordsTraining ? walk.Steps.Take(walk.Index + 1).Count(step => step.Chord.Length > 0) - 1 : walk.Index);
    }

    private NeckPicture PictureOf(StepWalk walk)
    {
        // At the end, keep showing the last step.
        var due = walk.IsDone ? walk.Previous! : walk.Current;
        var picture = NeckPictures.Of(walk.Steps, due, _heard, _slide.guitarConfig, hasHand: _kind is LearnType.Default or LearnType.ChordsTraining);
        // The note to find looks like all the others. If it was just found and is asked again, it still looks found.
        if (walk is SearchWalk { IsDone: false, IsLate: false } and not NotesMemoryWalk { IsFirstRound: true })
            picture = picture with { Marks = [.. picture.Marks.Select(mark => mark.Look == MarkLook.Next ? mark with { Look = WasHeard(mark) ? MarkLook.Heard : MarkLook.Part } : mark)], Lit = [] };
        // These trainers are about notes, not about fingers. The player is to remember or to hear them.
        if (walk is SearchWalk) picture = picture with { Marks = [.. picture.Marks.Select(mark => mark with { Text = mark.Look == MarkLook.Part ? "" : NameAt(mark) })] };
        if (_wrong is { } wrong) picture = picture with { Marks = [.. picture.Marks, wrong] };
        return !walk.IsDone ? picture : picture with { Marks = [.. picture.Marks.Select(mark => mark with { Look = due.IsChord ? mark.Look : MarkLook.Heard })], Lit = [] };
    }

    private bool WasHeard(NeckMark mark) => _heard?.Notes.Any(note => (note.stringNumber, note.fret) == (mark.String, mark.Fret)) == true;

    private string TitleOf(StepWalk walk)
    {
        if (walk is EarWalk ear)
            return ear.Asked.Count == 1 ? Localized.String("LEARN_EAR_4", "Play the note you heard")
                : Localized.Format("EAR_NOTES_IN_ORDER", "Play the notes in the order you heard them: {0} of {1}", ear.Place, ear.Asked.Count);
        if (_kind == LearnType.ScalesTraining && walk.Sheet.Name.Length > 0) return ScaleName.Shown(walk.Sheet.Name);
        if (_slide.title.Length > 0) return _slide.title;
        if (walk.Current.IsChord)
            return walk.Current.Chord.Length > 0 ? walk.Current.Chord
                : Localized.Format("PLAY_STRINGS_TOGETHER", "Play strings {0} together", string.Join(" + ", walk.Current.Notes.Select(step => step.stringNumber + 1).Order()));
        var note = walk.Current.Notes[0];
        return note.fret == 0
            ? Localized.Format("PLAY_STRING_NUMBER", "Play string {0}", note.stringNumber + 1)
            : Localized.Format("PLAY_STRING_NUMBER_FRET_NUMBER", "Play string {0}, fret {1}", note.stringNumber + 1, note.fret);
    }

    private IEnumerator PlayDue()
    {
        var notes = _walk!.Current.Notes.OrderByDescending(note => note.stringNumber).ToList();
        for (var i = 0; i < notes.Count; i++) _sounds.Play(notes[i].pitchNumber, delay: i * NoteSounds.Strum);
        if (!GameInfo.isVirtualInstrument) _walk.BeDeafUntil(FrameTime.Now + NoteSounds.Rest);
        yield break;
    }

    private IEnumerator PlayQuestion(EarWalk walk)
    {
        // Stop the countdown while the player listens again.
        walk.GiveTime(double.PositiveInfinity);
        // First, let the player see the note that was just found.
        yield return Wait.Until(() => !voiceIsPlaying && !isPaused && _heard is null);
        _question.Active = _question.IsSounding = _neck.IsBehind = true;
        _question.Alpha = 1;
        Refresh();
        foreach (var pitch in walk.Asked)
        {
            _sounds.Play(pitch);
            yield return Wait.Seconds(TimeOfNote);
        }
        if (!GameInfo.isVirtualInstrument) yield return Wait.Seconds(NoteSounds.Rest - TimeOfNote);
        _isAsking = false;
        _question.IsSounding = _neck.IsBehind = false;
        Refresh();
        Tween.Fade(_question, 0, Look.TimeQuick);
        walk.GiveTime(BeatsToFind * 60 / walk.Sheet.Tempo);
    }
}
