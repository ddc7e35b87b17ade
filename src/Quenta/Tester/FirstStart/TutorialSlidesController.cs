/*
 * Leads through three slides in a horizontal scroll view that snaps to the width of a slide. The
 * scroll position is the source of truth: scrolling updates the dots, and both the delayed button
 * and its click read the current page from the dots. The button starts out inactive, and a task
 * started on activation fades it in if the player is still on the first slide by then. A click
 * scrolls one slide further, or calls the end action on the last one.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Tutorial;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>An introduction to the program in slides. A player who hasn't moved on after a while gets a button for that.</summary>
internal sealed class TutorialSlidesController : TutorialPage
{
    /// <summary>
    /// Seconds that the first slide is shown before the button may appear.
    /// </summary>
    private const float TimeToShowButton = 5;
    private const float TimeToFade = .5f;
    /// <summary>
    /// Serves as the width of a slide, of the view and of the snap. They have to be equal, because
    /// ShowPage and GoOn convert between position and page with this number.
    /// </summary>
    private const float SlideWidth = 760;

    private readonly Action _end;
    private readonly ScrollView _slides;
    private readonly PageControl _dots;
    private readonly PushButton _next;

    /// <param name="end">Called after the last slide.</param>
    public TutorialSlidesController(Action end)
    {
        _end = end;
        View[] slides =
        [
            Slide(new SongArtView { Id = "Strings", Tone = Look.Level(2), Motif = Motif.Strings }, "Play your own guitar", "Quenta listens, and the notes light up as you hit them."),
            Slide(new EmblemView { Trainer = Trainer.Chords, Tone = Look.Level(4) }, "One step after another", "The course leads from the first string to whole songs."),
            Slide(new SongArtView { Id = "Songs", Tone = Look.Level(6) }, "Songs from the first day", "Hear them, practice them, and play along."),
        ];
        Children =
        [
            _slides = new ScrollView
            {
                Anchor = Anchor.Middle, Width = SlideWidth, Height = 480, Horizontal = true, Snap = SlideWidth, ShowsBar = false, Content = new Row { Children = slides }, Scrolled = ShowPage,
            },
            _dots = new PageControl(slides.Length) { Anchor = Anchor.Bottom, Y = -Look.SizeBar },
            _next = new PushButton(Localized.String("NEXT", "Next"))
            {
                Anchor = Anchor.BottomRight, X = -Look.SpaceEdge, Y = -Look.SpaceGroup, IconAfter = Icon.CaretRight, Active = false, Clicked = GoOn,
            },
        ];
    }

    protected override void OnActivate() => StartTask(ShowButton());

    private static Column Slide(View picture, string title, string words)
    {
        picture.Width = picture.Height = 300;
        return new Column
        {
            Width = SlideWidth, Gap = Look.SpacePart, Align = Align.Center,
            Children = [picture, new Label(title, Look.TypeTitle) { Margin = new Edges(0, Look.SpaceGroup, 0, 0) }, new Label(words, Look.TypeBody) { Color = Look.TextSoft }],
        };
    }

    /// <summary>
    /// The page is checked after the wait, not before, so that a swipe during these seconds counts.
    /// </summary>
    private IEnumerator ShowButton()
    {
        yield return Wait.Seconds(TimeToShowButton);
        // A player who has already moved on doesn't need the button.
        if (_dots.selectedIndex > 0) yield break;
        Tween.FadeIn(_next, TimeToFade, Ease.SmoothStep);
    }

    /// <summary>
    /// Rounds to the nearest slide, so the dot changes halfway through a move: position 300 is page
    /// 0 (0.39), and 500 is page 1 (0.66).
    /// </summary>
    private void ShowPage() => _dots.SetActivePage((int)MathF.Round(_slides.Position / SlideWidth));

    /// <summary>
    /// Doesn't set the dots itself. They follow from the scrolling, through ShowPage.
    /// </summary>
    private void GoOn()
    {
        // Pages are logged from 1, while selectedIndex counts from 0.
        VadFirebase.LogEvent("tutorial_pressed_next_button", "page", _dots.selectedIndex + 1);
        if (_dots.selectedIndex == _dots.numberOfPages - 1) _end();
        else _slides.ScrollTo((_dots.selectedIndex + 1) * SlideWidth, Look.TimeMove);
    }
}
