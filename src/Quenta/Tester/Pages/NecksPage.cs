/*
 * Collects the fretboard configurations from the slides of all lessons and shows them one at a
 * time, with the lesson's script and a running number below. The list is built once, when the page
 * is created. The two buttons, or the left and right arrow keys, call Show with a neighboring
 * index, and Show does the wrapping, the label and the picture.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Shows every fretboard in the guitar lessons, one after the other.</summary>
internal sealed class NecksPage : View
{
    private readonly LearnGuitarArea _neck = new();
    private readonly Label _name = new("", Look.TypeBody) { Grow = 1, Color = Look.TextSoft, MaxLines = 1 };

    /// <summary>
    /// Interactive and info slides can carry a configuration; other slides, and those without one,
    /// are left out. A lesson appears once for each such slide, so its name can repeat.
    /// </summary>
    private readonly (string Lesson, LearnGuitarConfig Config)[] _all =
    [
        .. from lesson in CourseData.Lessons.Values
           from slide in LessonSlides.Read(lesson.Slides, isVirtualGuitar: false)
           let config = slide switch { LearnSlideInteractive interactive => interactive.guitarConfig, LearnSlideInfo info => info.guitarConfig, _ => null }
           where config is not null
           select (lesson.Script, config),
    ];

    /// <summary>
    /// Index into _all, which Show keeps within its range.
    /// </summary>
    private int _shown;

    public NecksPage()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children =
        [
            _neck,
            new Row
            {
                Anchor = Anchor.BottomEdge, Margin = new Edges(Look.SpaceEdge, 0, Look.SpaceEdge, Look.SpaceNear), Gap = Look.SpaceNear, Align = Align.Center,
                Children =
                [
                    _name,
                    new IconButton(Icon.CaretLeft) { Shortcut = Key.Left, Rest = 0, Clicked = () => Show(_shown - 1) },
                    new IconButton(Icon.CaretRight) { Shortcut = Key.Right, Rest = 0, Clicked = () => Show(_shown + 1) },
                ],
            },
        ];
        Show(0);
    }

    /// <summary>
    /// Takes an index from -1 up to the length of the list, which mustn't be empty. Adding the
    /// length first keeps the remainder from being negative: of 40 entries, -1 gives 39 and 40
    /// gives 0.
    /// </summary>
    private void Show(int index)
    {
        _shown = (index + _all.Length) % _all.Length;
        var (lesson, config) = _all[_shown];
        _name.Text = $"{lesson}, {_shown + 1} of {_all.Length}";
        var steps = StepReader.Read(config, LearnType.Default, isVirtualGuitar: false).Steps;
        // With steps, the picture is that of the first one, including the hand. A configuration
        // without steps is drawn by itself.
        _neck.Show(steps.Count > 0 ? NeckPictures.Of(steps, steps[0], null, config, hasHand: true) : NeckPictures.Of(config));
    }
}
