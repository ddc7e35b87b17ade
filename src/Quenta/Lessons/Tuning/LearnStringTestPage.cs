using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Asks for an open string. In tune, the lesson leaves out what would have tuned it; out of tune, it says so and goes on there.</summary>
public sealed class LearnStringTestPage : StringPage
{
    /// <summary>The neck gives way to what there is to say.</summary>
    private const float Faint = .25f;

    private readonly LearnSlideTuner _slide;
    private readonly LessonTitle _title;
    private readonly LearnGuitarArea _neck = new();
    private readonly Label _advice = new("", Look.TypeHeading) { Anchor = Anchor.Top, Y = 160, TextAlign = Align.Center };

    public LearnStringTestPage(LearnSlideTuner slide) : base(slide)
    {
        _slide = slide;
        _neck.Show(new NeckPicture { Lit = [Line], Marks = [new NeckMark(Line, 0, "0", MarkLook.Next)] }, isInstant: true);
        Children = [new Stars(60, 90, 220), _neck, _advice, _title = new LessonTitle(slide.title)];
    }

    /// <summary>A string out of tune is no reason to cheer.</summary>
    public override bool IsCheered => Tuning.IsInTune;

    /// <summary>The string is struck as it is.</summary>
    protected override bool PlaysFirst => false;

    protected override void Show()
    {
        _neck.Progress = Tuning.Progress;
        // It stays to be read when the note is gone.
        if (Tuning.IsOther) _advice.Text = $"{TunerAdvice.WrongString}";
        else if (Tuning.Cents is not null) _advice.Text = "";
    }

    protected override void Finish(bool isInTune)
    {
        if (Tuning.IsOther)
        {
            // The right string may be that far out of tune, and only the player can tell. So he may go on to tune it, or play another.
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
