using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The way through a lesson: back, its pages, and on. A trainer shows there how long it has run.</summary>
public sealed class LearnBottomPanel : View
{
    /// <summary>Above it lies the page.</summary>
    public const float Top = 624;

    private readonly IconButton _back = new(Icon.CaretLeft) { Anchor = Anchor.MiddleLeft, Name = "Back" };
    private readonly PushButton _next = new(Localized.String("NEXT", "Next")) { IconAfter = Icon.CaretRight, Shortcut = Key.Enter };
    private readonly QuietButton _skip = new(Localized.String("LESSON_SKIP", "Skip")) { IconAfter = Icon.CaretRight, Shortcut = Key.Enter };
    private readonly IconButton _hear = new(Icon.Ear) { Name = "Hear", Shortcut = Key.L };
    private readonly LearnPageControl _pages;
    private readonly View _training = new() { Anchor = Anchor.Middle };

    public LearnBottomPanel()
    {
        Anchor = Anchor.BottomEdge;
        Height = Stage.DesignSize.Height - Top;
        Margin = new Edges(Look.SpaceEdge, 0);
        _next.Clicked = _skip.Clicked = () => NextPressed?.Invoke();
        _back.Clicked = () => BackPressed?.Invoke();
        _hear.Clicked = () => HearPressed?.Invoke();
        // The way stands in the middle, so the words at its end leave it as much room at both sides.
        var words = Math.Max(_next.Measure(Stage.DesignSize.Width).Width, _skip.Measure(Stage.DesignSize.Width).Width);
        _pages = new LearnPageControl { Anchor = Anchor.Middle, Room = Stage.DesignSize.Width - 2 * (Look.SpaceEdge + words + Look.SpaceGroup) };
        Children = [_back, _pages, _training, new Row { Anchor = Anchor.MiddleRight, Children = [_next, _skip, _hear] }];
        Offer(NextButtonState.Disabled, canGoBack: false);
    }

    public Action? BackPressed { get; set; }

    public Action? NextPressed { get; set; }

    public Action? HearPressed { get; set; }

    public void SetPageControls(IReadOnlyList<LearnSlide> slides) => _pages.SetPages(slides);

    /// <summary>Takes the place of the pages.</summary>
    public void ShowTraining(View progress)
    {
        _pages.Active = false;
        _training.Children = [progress];
    }

    public void MoveTo(int index) => _pages.MoveTo(index);

    /// <summary>Offers what the page allows.</summary>
    public void Offer(NextButtonState next, bool canGoBack)
    {
        _back.Active = canGoBack;
        _next.Active = next == NextButtonState.Next;
        _skip.Active = next == NextButtonState.Skip;
        _hear.Active = next == NextButtonState.Hear;
    }

    /// <summary>There is nothing more to hear: the way on draws the eye.</summary>
    public void BounceNextButton()
    {
        if (_next.IsActive) _next.Bounce(1.08f);
    }
}
