using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Asks which of two instruments the player uses.</summary>
internal abstract class InstrumentQuestion : VadPopup
{
    private const float Wide = 720;
    private const float Rise = 24;
    private const float TimeToRise = .3f;

    private readonly Row _cards = new() { Gap = Look.SpaceGroup, Height = 390, Align = Align.Stretch };

    protected InstrumentQuestion(string title)
    {
        animationMode = VadPopupAnimationMode.Alpha;
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = Wide, Padding = Look.SpaceSection, Gap = Look.SpaceGroup, Align = Align.Stretch, Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children =
            [
                new Label(title, Look.TypeTitle) { TextAlign = Align.Center, MaxLines = 1, SmallestZoom = .6f },
                _cards,
            ],
        };
    }

    public void Ask()
    {
        Show();
        ContentView!.Offset = new(0, Rise);
        Tween.Fade(ContentView, 1, TimeToRise);
        Tween.Move(ContentView, default, TimeToRise);
    }

    /// <summary>Adds an answer. Choosing it closes the popup.</summary>
    protected void Offer(InstrumentCard card, Action chosen)
    {
        card.Grow = 1;
        card.Clicked = () =>
        {
            if (isAnimating) return;
            HideAnimated();
            chosen();
        };
        _cards.Add(card);
    }
}
