using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Asks which of two instruments the player uses.</summary>
internal abstract class InstrumentQuestion : QuestionPopup
{
    private readonly Row _cards = new() { Gap = Look.SpaceGroup, Height = 390, Align = Align.Stretch, Margin = new Edges(0, Look.SpaceGroup, 0, 0) };

    protected InstrumentQuestion(string title) : base(title) => Answers = _cards;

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
