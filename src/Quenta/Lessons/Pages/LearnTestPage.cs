using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A page of the level test: chords to play before the time is up. Every page that the player passes can raise the level.</summary>
public sealed class LearnTestPage : LearnInteractivePage
{
    private const float TimeWidth = 360;

    private readonly LessonWay _way;
    private readonly LevelTest _test;
    private readonly Tail _time = new() { Anchor = Anchor.Top, Y = Look.SpaceTop + Look.SizeControl + Look.SpaceTight, Width = TimeWidth, Tone = Look.LightWarm, Value = 1 };
    private bool _hasAppeared;

    public LearnTestPage(LearnSlideInteractive slide, LessonWay way) : base(slide, way)
    {
        _way = way;
        _test = new LevelTest(slide.assessmentLevel, Walk?.Steps.Count ?? 0);
        Add(_time);
    }

    public override bool IsCheered => IsPlayed;

    public override float Rest => IsPlayed ? base.Rest : 0;

    /// <summary>Called when the time is up. The player can then try again, or quit.</summary>
    internal Action? TimeIsUp { get; set; }

    protected override bool IsListening => !_test.IsTimeUp && base.IsListening;

    private bool IsPlayed => Walk is { IsDone: true };

    public override void DidAppear()
    {
        base.DidAppear();
        _hasAppeared = true;
    }

    public override void HandleDetectionOutput(DetectionOutput detectionOutput)
    {
        if (!_test.IsTimeUp) base.HandleDetectionOutput(detectionOutput);
    }

    public void TryAgain()
    {
        _test.TryAgain();
        StartOver();
    }

    /// <summary>Ends the test with the level that the player has reached.</summary>
    public void Quit() => Pass(ToTheEnd);

    protected override void Pass(int pages = 1)
    {
        if (IsPlayed)
        {
            _way.LevelFound = Math.Max(_way.LevelFound, _test.LevelFound);
            // Clicking on marked notes doesn't show what the player can do on a real guitar.
            if (!GameInfo.isVirtualGuitarMode) VadPlayerPrefs.SetUserAssessmentLevel(_test.LevelFound);
        }
        base.Pass(_test.IsLastPage ? ToTheEnd : pages);
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (!_hasAppeared || isPaused || isCompleted || voiceIsPlaying) return;
        var isUp = _test.Step(FrameTime.Delta);
        _time.Value = _test.TimeLeft;
        if (!isUp) return;
        if (_test.TimeOuts == 1) Speak("voices/guitar_assessment_3.mp3");
        TimeIsUp?.Invoke();
    }
}
