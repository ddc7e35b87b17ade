/*
 * Lays out a still backdrop with the headstock, the pitch scale, a clickable peg for each string,
 * and the advice. StringPage plays the string, receives the tuner's readings and keeps the tuning
 * state. After a reading it calls Show, which copies that state to the scale and the labels, and
 * when the tuning is done it calls Finish, which passes the page.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Tunes one string. Shows which peg to turn, and the distance from the right pitch.</summary>
public sealed class LearnTunerPage : StringPage
{
    private readonly PitchScale _scale;
    private readonly Label _what = new("", Look.TypeHeading);
    private readonly Label _how = new("", Look.TypeBody) { Color = Look.TextSoft };

    /// <summary>Advice that is too long for the line.</summary>
    private readonly Label _help = new("", Look.TypeBody) { Color = Look.TextSoft, TextAlign = Align.Center, Balanced = true, MaxWidth = 640 };

    public LearnTunerPage(LearnSlideTuner slide) : base(slide)
    {
        Children =
        [
            new View
            {
                // The initializer runs after Headstock's constructor and so overrides the caching
                // set there; the surrounding view is cached as a whole.
                Anchor = Anchor.Fill, Cached = true, Overflow = 0,
                Children = [new Stars(80, 90, 600), new Halo(880, 340, 360, Look.String, .5f), new Headstock(Line) { Cached = false }],
            },
            _scale = new PitchScale(StringName),
            new View
            {
                Anchor = Anchor.Middle, Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height,
                Children =
                [
                    .. Enumerable.Range(0, NeckPlan.Strings).Select(line => Headstock.NewPeg(line, isHighlighted: line == Line, () => Play(line))),
                    new Column
                    {
                        Anchor = Anchor.Top, X = 240, Y = 498, Gap = Look.SpaceHair, Align = Align.Center,
                        Children = [new Row { Gap = Look.SpaceHair, Align = Align.Center, Children = [_what, _how] }, _help],
                    },
                ],
            },
            new LessonTitle(slide.title.Length > 0 ? slide.title : Localized.Format("TUNE_STRING", "Tune string {0} to '{1}'", Line + 1, PitchNamesList.Shown(StringName))),
        ];
        // Fills the scale and labels from the fresh tuning, because the base class calls Show only
        // after a reading.
        Show();
    }

    protected override void Show()
    {
        _scale.Cents = Tuning.Cents;
        _scale.Progress = Tuning.Progress;
        // The advice goes beside the heading, or below it when there is advice for the microphone.
        // The other label is emptied, so that no earlier text stays.
        var (what, how) = HearingAdvice.For(Tuning.Cents, Tuning.Progress > 0, Tuning.IsOther, Tuning.IsLikeOther);
        (_what.Text, _how.Text, _help.Text) = HearingAdvice.ForMicrophone is null ? (what, how, "") : (what, "", how);
    }

    /// <summary>
    /// Passes with either result.
    /// </summary>
    protected override void Finish(bool isInTune) => Pass();
}
