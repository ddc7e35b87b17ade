using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Asks which of two instruments the player uses.</summary>
internal abstract class InstrumentQuestion : QuestionPopup
{
    private readonly Row _cards;

    protected InstrumentQuestion(string title) : this(title, new Row { Gap = Look.SpaceGroup, Height = 390, Align = Align.Stretch, Margin = new Edges(0, Look.SpaceGroup, 0, 0) })
    {
    }

    private InstrumentQuestion(string title, Row cards) : base(title, cards) => _cards = cards;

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
