using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The lower row of a lesson: back, the pages, and next. In a training, it shows the elapsed time instead of the pages.</summary>
public sealed class LearnBottomPanel : View
{
    /// <summary>The upper edge. The page ends here.</summary>
    public const float Top = 624;

    private readonly IconButton _back = new(Icon.CaretLeft) { Anchor = Anchor.MiddleLeft, Name = "Back" };
    private readonly PushButton _next = new(Localized.String("NEXT", "Next")) { IconAfter = Icon.CaretRight, Shortcut = Key.Enter };
    private readonly QuietButton _skip = new(Localized.String("LESSON_SKIP", "Skip")) { IconAfter = Icon.CaretRight, Shortcut = Key.Enter };
    private readonly IconButton _hear = new(Icon.Ear) { Name = "Hear" };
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
        // Letter keys play on-screen instruments.
        if (!GameInfo.isVirtualInstrument) _hear.Shortcut = Key.L;
        // The row of pages is centered, so it must leave as much room on the left as the button takes on the right.
        var words = Math.Max(_next.Measure(Stage.DesignSize.Width).Width, _skip.Measure(Stage.DesignSize.Width).Width);
        _pages = new LearnPageControl { Anchor = Anchor.Middle, Room = Stage.DesignSize.Width - 2 * (Look.SpaceEdge + words + Look.SpaceGroup) };
        Children = [_back, _pages, _training, new Row { Anchor = Anchor.MiddleRight, Children = [_next, _skip, _hear] }];
        Offer(NextButtonState.Disabled, canGoBack: false);
    }

    public Action? BackPressed { get; set; }

    public Action? NextPressed { get; set; }

    public Action? HearPressed { get; set; }

    public void SetPageControls(IReadOnlyList<LearnSlide> slides) => _pages.SetPages(slides);

    /// <summary>Replaces the row of pages.</summary>
    public void ShowTraining(View progress)
    {
        _pages.Active = false;
        _training.Children = [progress];
    }

    public void MoveTo(int index) => _pages.MoveTo(index);

    /// <summary>Shows the buttons that the page allows.</summary>
    public void Offer(NextButtonState next, bool canGoBack)
    {
        _back.Active = canGoBack;
        _next.Active = next == NextButtonState.Next;
        _skip.Active = next == NextButtonState.Skip;
        _hear.Active = next == NextButtonState.Hear;
    }

    /// <summary>Draws attention to the next button when the voice has finished.</summary>
    public void BounceNextButton()
    {
        if (_next.IsActive) _next.Bounce(1.08f);
    }
}
