using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>A page of the first start: words and buttons, before a landscape that changes by itself.</summary>
public abstract class TutorialPage : View
{
    private const float QuestionTop = 116;

    protected TutorialPage()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
    }

    /// <summary>Stands behind the words, and stays while they go.</summary>
    public View Landscape { get; protected init; } = new();

    /// <summary>Where the way back leads; the first page has none.</summary>
    public Func<TutorialPage>? Before
    {
        get;
        init
        {
            field = value;
            if (value is not null) Add(new TopRow { Back = () => GoBack?.Invoke() });
        }
    }

    /// <summary>Set by the one who shows the page.</summary>
    public Action? GoBack { get; set; }

    /// <summary>The page has come to rest.</summary>
    public virtual void WasShown()
    {
    }

    /// <summary>The arrows walk from answer to answer.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right or Key.Up or Key.Down)) return false;
        Stage!.FocusNext(backwards: key.Key is Key.Left or Key.Up);
        return true;
    }

    /// <summary>What the page asks, at its upper left.</summary>
    protected static Label Question(string text, float width, int lines = 3) => new(text, Look.TypeTitle with { Size = 48, LineHeight = 1.1f })
    {
        X = Look.SpaceEdge, Y = QuestionTop, Width = width, MaxLines = lines, SmallestZoom = .6f, Balanced = true,
    };
}
