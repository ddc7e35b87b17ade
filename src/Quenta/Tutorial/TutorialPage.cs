using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>A page of the first start: words and buttons in front of a landscape, which changes separately.</summary>
public abstract class TutorialPage : View
{
    private const float QuestionTop = 116;

    protected TutorialPage()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>Stays visible behind the words while they fade out.</summary>
    public View Landscape { get; protected init; } = new();

    /// <summary>The page to go back to; null on the first page.</summary>
    public Func<TutorialPage>? Before
    {
        get;
        init
        {
            field = value;
            if (value is not null) Add(new TopRow { Back = () => GoBack?.Invoke() });
        }
    }

    /// <summary>Set by the view that shows the page.</summary>
    public Action? GoBack { get; set; }

    /// <summary>The words begin to fade in; the landscape is already there.</summary>
    public virtual void Appear()
    {
    }

    /// <summary>The arrow keys move between the answers.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right or Key.Up or Key.Down)) return false;
        Stage!.FocusNext(backwards: key.Key is Key.Left or Key.Up);
        return true;
    }

    /// <summary>The question at the top left of the page.</summary>
    protected static Label Question(string text, float width, int lines = 3) => new(text, Look.TypeTitle with { Size = 48, LineHeight = 1.1f })
    {
        X = Look.SpaceEdge, Y = QuestionTop, Width = width, MaxLines = lines, SmallestZoom = .6f, Balanced = true,
    };
}
