using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The upper row of a lesson: pause, the page count, and the teacher's voice. The title between them belongs to the page.</summary>
internal sealed class LessonTop : View
{
    private const float CountWidth = 88;

    private readonly IconButton _pause = new(Icon.Pause) { Name = "Pause", Shortcut = Key.Escape };
    private readonly Label _count = new("", Look.TypeLabel with { Weight = Look.WeightTitle });
    private readonly Tail _tail = new() { Width = CountWidth, Tone = Look.String };
    private readonly Column _pages;
    private readonly View _training = new() { Active = false };

    public LessonTop(VoiceButton voice)
    {
        Anchor = Anchor.TopEdge;
        Height = Look.SizeControl;
        Margin = new Edges(Look.SpaceEdge, Look.SpaceTop, Look.SpaceEdge, 0);
        _pause.Clicked = () => PausePressed?.Invoke();
        voice.Anchor = Anchor.MiddleRight;
        // The fret numbers of the on-screen guitar follow right below.
        voice.Line.Y = Look.SizeControl;
        Children =
        [
            new Row
            {
                Anchor = Anchor.MiddleLeft, Gap = Look.SpacePart, Align = Align.Center,
                Children = [_pause, _pages = new Column { Gap = Look.SpaceHair, Children = [_count, _tail] }, _training],
            },
            voice,
            voice.Line,
        ];
    }

    public Action? PausePressed { get; set; }

    public void ShowTraining(View sign)
    {
        _pages.Active = false;
        _training.Active = true;
        _training.Children = [sign];
    }

    public void Count(int page, int pages)
    {
        _count.Text = $"{page} / {pages}";
        _tail.MoveTo((float)page / pages);
    }
}
