using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>
/// A lesson or a training: one page after the other, and a voice that says what to do. A page is created when it is shown, and
/// destroyed when the player leaves it.
/// </summary>
public sealed class LearnController : View
{
    private const float FadeTime = .15f;
    private const float CoverTime = .25f;
    private const float CheerVolume = .5f;

    private readonly Night _night = new();
    private readonly View _pages = new() { Anchor = Anchor.Fill, Overflow = 0 };
    private readonly VoiceButton _voice = new();
    private readonly LessonTop _top;
    private readonly LearnBottomPanel _bottom = new();
    private readonly TimeIsUpPopup _timeIsUp = new();
    private readonly UITransitionOverlay _cover;
    private readonly AudioSource _sounds;
    private readonly AudioClip? _success = Sounds.Read("sounds/effects/success.ogg");
    private Learn _learn = new();
    private string _annotationId = "";
    private ITrainer? _trainer;
    private LessonWay? _way;
    private LearnPage? _page;
    private bool _isChanging;
    private bool _isPaused;
    private bool _hasEnded;

    public LearnController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _sounds = Own(new AudioSource());
        _top = new LessonTop(_voice) { PausePressed = () => Delegate?.LearnControllerDidPressPause() };
        _bottom.NextPressed = Skip;
        _bottom.BackPressed = GoBack;
        _bottom.HearPressed = () => _page?.Hear();
        _voice.Ended = _bottom.BounceNextButton;
        Children = [_night, _pages, _top, _bottom, _timeIsUp, _cover = new UITransitionOverlay { KeyPassedOn = key => KeyPassedOn?.Invoke(key) == true }];
    }

    public ILearnControllerDelegate? Delegate { get; set; }

    /// <summary>Handles the keys while the lesson is covered between two drills.</summary>
    public Func<KeyPress, bool>? KeyPassedOn { get; init; }

    /// <summary>When the player last struck a note on a page.</summary>
    public double HeardAt { get; private set; } = double.NegativeInfinity;

    /// <summary>A page is open, and not about to change.</summary>
    public bool IsAtRest => _page is not null && !_isChanging;

    public LearnPage? GetCurrentPage() => _page;

    /// <summary>Returns to the previous page of a lesson. Null on the first one, and while the lower row is visible, which has its own back button.</summary>
    public Action? WayBack => _bottom.Active || _trainer is not null || _way!.IsFirst ? null : GoBack;

    /// <summary>Null in a lesson.</summary>
    public ITrainer? Trainer => _trainer;

    /// <summary>Starts with the slides of a lesson, or with those that a trainer creates.</summary>
    /// <param name="annotationId">The piece that the lesson belongs to.</param>
    /// <param name="trainer">Null for a lesson.</param>
    public void Begin(Learn learn, string annotationId, ITrainer? trainer = null)
    {
        (_learn, _annotationId, _trainer, _hasEnded) = (learn, annotationId, trainer, false);
        VadFirebase.LogEvent("learn_start", "annotation_id", annotationId, "learn_type", learn.learnType.ToString());
        if (trainer is not null)
        {
            _top.ShowTraining(trainer.Sign);
            _bottom.ShowTraining(trainer.Progress);
        }
        Open(trainer is null ? learn.slides ?? [] : trainer.NextSlides());
    }

    /// <summary>Receives what the microphone or the on-screen instrument detects.</summary>
    public void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        if (!IsAtRest || _isPaused || _page!.voiceIsPlaying || _page.isCompleted) return;
        if (detectionOutput.noteStrikes.AsSpan().Contains(true)) HeardAt = VadGameTime.TimeWithoutPause();
        _page.HandleDetectionOutput(detectionOutput);
    }

    public void Pause()
    {
        if (_isPaused) return;
        _isPaused = true;
        Log("learn_pause");
        _voice.SetPaused(true);
        _page?.Pause();
    }

    public void Resume()
    {
        // The game ends its pause for a player who leaves, too.
        if (!_isPaused || _hasEnded) return;
        _isPaused = false;
        Log("learn_resume");
        _voice.SetPaused(false);
        _page?.Resume();
    }

    public void WillShowTuner() => Log("learn_show_tuner");

    /// <summary>The player leaves, so no other page may follow.</summary>
    public void WillExit()
    {
        _hasEnded = true;
        Log("learn_exit");
        _voice.Forget();
        _page?.WillDisappear();
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (IsAtRest && !_isPaused) TellOfVoice();
    }

    private void Open(IReadOnlyList<LearnSlide> slides)
    {
        var volume = AudioController.GetDeviceVolume();
        if (slides.Any(static slide => slide is LearnSlideVolume)) VadFirebase.LogEvent("device_volume", "volume", (int)(volume * 100));
        _way = new LessonWay(slides, VadPlayerPrefs.GetUserSkillLevel(), volume);
        if (_trainer is null)
        {
            _way.Resume(drill => VadPlayerPrefs.GetPracticeScore(drill) >= 100);
            while (!_way.IsTest && _way.Index < VadPlayerPrefs.GetPagesSeen(LessonKey) && _way.GoOn()) { }
        }
        _bottom.SetPageControls(_way.Slides);
        if (_way.Slides.Count > 0) StartTask(ShowPage(isInstant: false));
        else End();
    }

    /// <summary>Replaces the current page with that of the current slide.</summary>
    private IEnumerator ShowPage(bool isInstant)
    {
        _isChanging = true;
        _bottom.Offer(NextButtonState.Disabled, canGoBack: false);
        var way = _way!;
        var old = _page;
        var next = LearnPages.For(way);
        // Only games need the cover between pages, because the highway is being set up behind it.
        var isCovered = IsGame(old) || IsGame(next) || _cover.IsShowing();
        if (isCovered) yield return _cover.AnimateShow(CoverTime);
        if (old is not null) yield return Hide(old, isInstant || isCovered);
        _bottom.MoveTo(way.Index);
        _top.Count(way.Index + 1, way.Slides.Count);
        _night.Active = _top.Active = !IsGame(next);
        // Other instruments leave no room for the lower row, and in a training, the riff's timeline takes its place.
        _bottom.Active = !IsGame(next) || (_trainer is null && GameInfo.currentInstrument == Instrument.Guitar && !GameInfo.isVirtualInstrument);

        _page = _pages.Add(next);
        if (_trainer is not null && next.Find<LessonTitle>() is { } title) title.Width = LessonTitle.RoomInTraining;
        next.Passed = pages => OnPagePassed(next, pages);
        next.Said = voice => _voice.Say(voice, this, 0);
        next.NextChanged = () => OfferWay(next);
        next.Played = HandleDetectionOutput;
        if (next is LearnTestPage test) test.TimeIsUp = () => OnTimeIsUp(test);
        next.Alpha = isInstant || isCovered ? 1 : 0;
        Delegate?.LearnControllerWillShowPage(next);
        next.WillAppear();
        yield return Wait.Until(() => next.IsReady);
        if (isCovered && next is not LearnGamePage { CompletesItself: true }) yield return _cover.AnimateHide(CoverTime);
        else if (!isInstant) yield return Tween.Fade(next, 1, FadeTime);

        _isChanging = false;
        OfferWay(next);
        if (!IsGame(next)) _voice.Say(next.learnSlide.voiceHref, this, 0, next.Find<LessonTitle>()?.Words ?? "");
        TellOfVoice();
        next.DidAppear();
        _trainer?.PageShown(next);
        Delegate?.LearnControllerDidShowPage(next);
    }

    private IEnumerator Hide(LearnPage page, bool isInstant)
    {
        Delegate?.LearnControllerWillHidePage(page);
        _voice.Forget();
        page.WillDisappear();
        if (!isInstant) yield return Tween.Fade(page, 0, FadeTime);
        Delegate?.LearnControllerDidHidePage(page);
        page.Destroy();
    }

    /// <summary>Identifies the lesson together with its number of slides, which depends on the instrument.</summary>
    private string LessonKey => $"{_annotationId}/{_way!.Slides.Count}";

    private static bool IsGame(LearnPage? page) => page?.learnSlide is LearnSlideGame;

    private void TellOfVoice()
    {
        if (_page!.voiceIsPlaying == _voice.HasTheWord) return;
        if (_voice.HasTheWord) _page.DidStartVoice();
        else _page.DidFinishVoice();
    }

    private void OfferWay(LearnPage page)
    {
        if (_isChanging || page != _page) return;
        var next = page.Next is NextButtonState.Next or NextButtonState.Skip && _trainer is null && _way!.IsLast ? NextButtonState.Disabled : page.Next;
        _bottom.Offer(page.isCompleted ? NextButtonState.Disabled : next, canGoBack: !page.isCompleted && !_way!.IsFirst && page.learnSlide is not LearnSlideQuestion { hideBackButton: true });
    }

    private void Skip()
    {
        if (!IsAtRest) return;
        LogFinished(_page!, isSkipped: _page!.Next == NextButtonState.Skip);
        GoOn(1);
    }

    private void GoBack()
    {
        if (!IsAtRest || _page!.isCompleted || _way!.IsFirst) return;
        Log("learn_previous_slide");
        var isInstant = _way.Slide.instantTransition;
        _way.GoBack();
        StartTask(ShowPage(isInstant));
    }

    private void OnPagePassed(LearnPage page, int pages)
    {
        if (page != _page || _isChanging || _hasEnded) return;
        OfferWay(page);
        if (page.IsCheered) _sounds.PlayOneShot(_success, CheerVolume);
        LogFinished(page, isSkipped: false);
        // Save at once, so that a player who leaves now can continue from here. A game that ended without success isn't passed, and
        // an improvisation has nothing to pass.
        if (page is not (LearnGamePage { Result.IsCompleted: false } or LearnImprovisePage) && LessonWay.DrillOf(page.learnSlide) is { Length: > 0 } drill) Keep(drill);
        _trainer?.PageFinished(page);
        StartTask(GoOnFrom(page, pages));
    }

    private void OnTimeIsUp(LearnTestPage page) => _timeIsUp.Ask(
        tryAgain: () =>
        {
            // While the teacher speaks, the page doesn't listen.
            _voice.Forget();
            page.TryAgain();
        },
        quit: page.Quit);

    /// <summary>Saves a completed drill. If the lesson was started with it, the lesson is complete, too, and appears in the activity.</summary>
    private void Keep(string drill)
    {
        var isLesson = _trainer is null && drill == GameInfo.selectedDrillId;
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = drill, practice = 100 }, isLesson ? AnnotationScoreType.Lesson : AnnotationScoreType.None);
    }

    /// <summary>Continues after a moment in which the player sees the success, unless the player has moved on already.</summary>
    private IEnumerator GoOnFrom(LearnPage page, int pages)
    {
        yield return Wait.Seconds(page.Rest);
        yield return Wait.Until(() => !_isPaused);
        if (page == _page && !_isChanging && !_hasEnded) GoOn(pages);
    }

    private void GoOn(int pages)
    {
        var isThere = pages == LearnPage.ToTheEnd ? _way!.GoToLast() : _way!.GoOn(pages);
        if (isThere && _trainer is null) VadPlayerPrefs.SetPagesSeen(LessonKey, _way.Index);
        if (isThere) StartTask(ShowPage(_way.Slide.instantTransition));
        else if (_trainer?.NextSlides() is { Count: > 0 } slides) StartTask(OpenNext(slides));
        else End();
    }

    /// <summary>Opens the next exercise behind a cover, over which the game can show its notices.</summary>
    private IEnumerator OpenNext(IReadOnlyList<LearnSlide> slides)
    {
        _isChanging = true;
        _bottom.Offer(NextButtonState.Disabled, canGoBack: false);
        yield return _cover.AnimateShow(CoverTime);
        yield return Hide(_page!, isInstant: true);
        _page = null;
        yield return Delegate?.LearnControllerDidCover();
        if (!_hasEnded) Open(slides);
    }

    private void End()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        if (_trainer is null) VadPlayerPrefs.SetPagesSeen("", 0);
        VadFirebase.LogEvent("learn_finish", "annotation_id", _annotationId, "learn_type", _learn.learnType.ToString());
        Delegate?.LearnControllerDidFinish();
    }

    private void LogFinished(LearnPage page, bool isSkipped) => VadFirebase.LogEvent("learn_finish_slide",
        new VadParameter("index", page.learnSlide.index), new VadParameter("annotation_id", _annotationId),
        new VadParameter("did_skip", isSkipped.ToString()), new VadParameter("learn_type", _learn.learnType.ToString()));

    private void Log(string name) => VadFirebase.LogEvent(name,
        new VadParameter("index", _way?.Index ?? 0), new VadParameter("annotation_id", _annotationId), new VadParameter("learn_type", _learn.learnType.ToString()));
}
