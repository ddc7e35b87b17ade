using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A question. Yes goes to the next page, no to the last one.</summary>
public sealed class LearnQuestionPage : LearnPage
{
    private readonly LearnSlideQuestion _slide;

    public LearnQuestionPage(LearnSlideQuestion slide) : base(slide)
    {
        _slide = slide;
        Next = NextButtonState.Disabled;
        Children =
        [
            LessonPictures.Of(slide.imagePngPath),
            new LessonTitle(slide.question),
            new Column
            {
                Anchor = Anchor.Middle, Gap = Look.SpaceSection, Align = Align.Center,
                Children =
                [
                    .. slide.showSkillLevel ? [new Head(Level.ToString(), Look.SizeHeadLarge) { Tone = Look.Level(Level) }] : Array.Empty<View>(),
                    new Row { Gap = Look.SpacePart, Children = [.. Answers] },
                ],
            },
        ];
    }

    public override bool IsCheered => false;

    public override float Rest => 0;

    private static int Level => Math.Max(1, VadPlayerPrefs.GetUserAssessmentLevel());

    private IEnumerable<PushButton> Answers => _slide.singleAnswerText.Length > 0
        ? [new PushButton(_slide.singleAnswerText) { Shortcut = Key.Enter, Clicked = () => Answer("ok") }]
        : [new QuietButton(Localized.String("NO", "No")) { Clicked = () => Answer("no") }, new PushButton(Localized.String("YES", "Yes")) { Clicked = () => Answer("yes") }];

    public override void WillAppear()
    {
        base.WillAppear();
        if (_slide.showSkillLevel) CourseStart.GoToLevel(VadPlayerPrefs.GetUserAssessmentLevel());
    }

    private void Answer(string answer)
    {
        VadFirebase.LogEvent("learn_question", "question_id", _slide.questionId, "ansswer", answer);
        Pass(answer == "no" ? ToTheEnd : 1);
    }
}
