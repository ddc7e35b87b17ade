using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Asks for an open string. If it is in tune, the lesson skips the tuning; if not, it says so and continues there.</summary>
public sealed class LearnStringTestPage : StringPage
{
    /// <summary>The opacity of the neck behind the advice.</summary>
    private const float Faint = .25f;

    private readonly LearnSlideTuner _slide;
    private readonly LessonTitle _title;
    private readonly LearnGuitarArea _neck = new();
    private readonly LessonAdvice _advice = new();

    public LearnStringTestPage(LearnSlideTuner slide) : base(slide)
    {
        _slide = slide;
        _neck.Show(new NeckPicture { Lit = [Line], Marks = [new NeckMark(Line, 0, "0", MarkLook.Next)] }, isInstant: true);
        Children = [new Stars(60, 90, 220), _neck, _advice, _title = new LessonTitle(slide.title)];
    }

    /// <summary>Don't cheer when the string is out of tune.</summary>
    public override bool IsCheered => Tuning.IsInTune;

    /// <summary>Test the string as it is, without playing the right pitch first.</summary>
    protected override bool PlaysFirst => false;

    protected override void Show()
    {
        _neck.Progress = Tuning.Progress;
        // Keep the advice after the note has faded, so that it can be read.
        if (Tuning.IsOther) _advice.Text = $"{HearingAdvice.WrongString}";
        else if (Tuning.Cents is not null) _advice.Text = "";
    }

    protected override void Finish(bool isInTune)
    {
        if (Tuning.IsOther)
        {
            // The right string may be this far out of tune. Only the player can tell, so allow both: to go on and tune it, or to play another.
            Next = NextButtonState.Next;
            ListenAnew();
            return;
        }
        VadFirebase.LogEvent("first_string_in_tune", "in_tune", isInTune.ToString());
        VadFirebase.LogEvent(isInTune ? "first_string_is_in_tune" : "first_string_not_in_tune");
        _neck.Progress = 0;
        if (isInTune)
        {
            _neck.Show(new NeckPicture { Marks = [new NeckMark(Line, 0, "0", MarkLook.Heard)] });
            Pass(_slide.testSkipToPages);
            return;
        }
        Tween.Fade(_neck, Faint, Look.TimeScene);
        _title.Say("");
        _advice.Text = Localized.String("STRING_OUT_OF_TUNE", "Your string is out of tune. Let’s tune it.");
        Speak("voices/guitar_lesson_all_open_tune_out_of_tune.mp3");
        _advice.Bounce(1.2f);
        Next = NextButtonState.Next;
    }
}
