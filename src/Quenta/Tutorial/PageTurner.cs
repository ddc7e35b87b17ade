using System.Collections;
using Quenta.Platform;

namespace Quenta.Tutorial;

/// <summary>
/// Shows the pages of the first start one at a time. On the way forward, the old words fade out, the landscape changes, and the new
/// words fade in; on the way back, all of that happens at the same time.
/// </summary>
public sealed class PageTurner : View
{
    private const float TimeOfAStep = .4f;

    private readonly View _landscapes = new() { Anchor = Anchor.Fill, Overflow = 0 };
    private readonly View _words = new() { Anchor = Anchor.Fill, Overflow = 0 };
    private TutorialPage? _page;

    public PageTurner()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children = [_landscapes, _words];
    }

    /// <summary>While this is true, the buttons of the pages do nothing.</summary>
    public bool IsTurning { get; private set; }

    /// <summary>Shows a page at once, without animation.</summary>
    public void Show(TutorialPage page)
    {
        _page = page;
        Add(page);
    }

    public void TurnTo(TutorialPage page)
    {
        if (!IsTurning) StartTask(Turn(page, isBack: false));
    }

    private void Add(TutorialPage page)
    {
        page.GoBack = () =>
        {
            if (!IsTurning && page.Before is { } before) StartTask(Turn(before(), isBack: true));
        };
        _landscapes.Add(page.Landscape);
        _words.Add(page);
    }

    private IEnumerator Turn(TutorialPage next, bool isBack)
    {
        IsTurning = true;
        var last = _page!;
        var side = new System.Numerics.Vector2(Size.Width / 2 * (isBack ? -1 : 1), 0);
        Tween.Fade(last, 0, TimeOfAStep);
        var leaving = Tween.Move(last, -side, TimeOfAStep);
        if (!isBack) yield return leaving;

        last.Active = false;
        next.Alpha = next.Landscape.Alpha = 0;
        Add(next);
        Tween.Fade(last.Landscape, 0, TimeOfAStep);
        var changing = Tween.Fade(next.Landscape, 1, TimeOfAStep);
        if (!isBack) yield return changing;

        // The player needn't wait for the end of the motion to click what is already visible.
        _page = next;
        IsTurning = false;
        next.Offset = side;
        next.Appear();
        Tween.Fade(next, 1, TimeOfAStep);
        yield return Tween.Move(next, default, TimeOfAStep);
        last.Landscape.Destroy();
        last.Destroy();
    }
}
