using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A question. Yes goes to the next page, no to the last one.</summary>
public sealed class LearnQuestionPage : LearnPage
{
    /// <summary>Where other pages have the next button. The answers are there if a picture fills the page.</summary>
    private static readonly Edges NextButton = new(0, 0, Look.SpaceEdge, (Stage.DesignSize.Height - LearnBottomPanel.Top - Look.SizeControl) / 2);

    private readonly LearnSlideQuestion _slide;

    /// <param name="way">Knows the level to show after a level test.</param>
    public LearnQuestionPage(LearnSlideQuestion slide, LessonWay way) : base(slide)
    {
        _slide = slide;
        // On the on-screen guitar, no level is saved.
        var level = Math.Max(1, Math.Max(way.LevelFound, VadPlayerPrefs.GetUserAssessmentLevel()));
        Next = NextButtonState.Disabled;
        var hasPicture = slide.imagePngPath.Length > 0;
        Children =
        [
            LessonPictures.Of(slide.imagePngPath),
            .. slide.showSkillLevel ? [new Halo(640, 314, 320, Look.Level(level), .6f)] : Array.Empty<View>(),
            new LessonTitle(slide.question),
            new Column
            {
                Anchor = hasPicture ? Anchor.BottomRight : Anchor.Middle, Margin = hasPicture ? NextButton : default,
                Gap = Look.SpaceSection, Align = Align.Center,
                Children =
                [
                    .. slide.showSkillLevel ? [Head.Level(level, Look.SizeHeadLarge)] : Array.Empty<View>(),
                    new Row { Gap = Look.SpacePart, Children = [.. Answers] },
                ],
            },
        ];
    }

    public override bool IsCheered => false;

    public override float Rest => 0;

    private IEnumerable<PushButton> Answers => _slide.singleAnswerText.Length > 0
        ? [new PushButton(_slide.singleAnswerText) { Shortcut = Key.Enter, Clicked = () => Answer("ok") }]
        : [new QuietButton(Localized.String("NO", "No")) { Clicked = () => Answer("no") }, new PushButton(Localized.String("YES", "Yes")) { Clicked = () => Answer("yes") }];

    public override void WillAppear()
    {
        base.WillAppear();
        if (_slide.showSkillLevel && !GameInfo.isVirtualGuitarMode) CourseStart.GoToLevel(VadPlayerPrefs.GetUserAssessmentLevel());
    }

    private void Answer(string answer)
    {
        VadFirebase.LogEvent("learn_question", "question_id", _slide.questionId, "ansswer", answer);
        Pass(answer == "no" ? ToTheEnd : 1);
    }
}
