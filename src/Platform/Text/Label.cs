using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Text, with the tags of <see cref="RichText"/>. Pass text from outside through <see cref="RichText.Escape"/>.</summary>
public class Label : View
{
    private const float ZoomStep = .04f;
    private const float Tolerance = .5f;

    private TextLayout? _layout;
    private SKSize? _fittedTo;
    private float _zoom = 1;

    public Label()
    {
    }

    public Label(string text, TextStyle style)
    {
        Text = text;
        Style = style;
    }

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    public override string Words => RichText.Plain(Text);

    public TextStyle Style { get; set => Change(ref field, value); } = new(17);

    public SKColor Color
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    } = SKColors.White;

    /// <summary>Horizontal position of the lines in a wider view.</summary>
    public Align TextAlign { get; set => Change(ref field, value); }

    /// <summary>Vertical position of the lines in a higher view.</summary>
    public Align VerticalAlign { get; set => Change(ref field, value); }

    /// <summary>Off: lines break only where the text has a line break, even if they extend past the view.</summary>
    public bool Wrap { get; set => Change(ref field, value); } = true;

    /// <summary>Longer text ends in an ellipsis. 0: no limit.</summary>
    public int MaxLines { get; set => Change(ref field, value); }

    /// <summary>Makes all lines about equally long, instead of leaving the last one short.</summary>
    public bool Balanced { get; set => Change(ref field, value); }

    /// <summary>The text may shrink to this fraction of its size before it is cut off, extends past the view or breaks within a word.</summary>
    public float SmallestZoom { get; set => Change(ref field, value); } = 1;

    /// <summary>The area of the lines in the view, their scale, whether text is cut off, and whether a line breaks within a word.</summary>
    public (SKRect Lines, float Zoom, bool AreCut, bool TearWord) Fitted
    {
        get
        {
            if (_fittedTo != Size) Fit();
            float width = Layout.Size.Width * _zoom, height = Layout.Size.Height * _zoom;
            return (SKRect.Create((Size.Width - width) * TextAlign.ShareBefore(), (Size.Height - height) * VerticalAlign.ShareBefore(), width, height), _zoom, Layout.IsCut, Layout.TearsWord);
        }
    }

    private TextLayout Layout => _layout ??= new TextLayout(Text, Style);

    protected override SKSize MeasureContent(float maxWidth)
    {
        _fittedTo = null;
        Layout.Break(maxWidth, MaxLines, Wrap);
        return Layout.Size;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (Text.Length == 0) return;
        if (_fittedTo != Size) Fit();
        var saved = canvas.Save();
        canvas.Translate(0, (Size.Height - Layout.Size.Height * _zoom) * VerticalAlign.ShareBefore());
        if (_zoom != 1) canvas.Scale(_zoom);
        Layout.Draw(canvas, Size.Width / _zoom, TextAlign, Color);
        canvas.RestoreToCount(saved);
    }

    private void Fit()
    {
        _fittedTo = Size;
        for (_zoom = 1; _zoom > SmallestZoom; _zoom -= ZoomStep)
        {
            Layout.Break(Size.Width / _zoom, 0, Wrap);
            if (Layout.Size.Width * _zoom <= Size.Width + Tolerance && Layout.Size.Height * _zoom <= Size.Height + Tolerance
                && (MaxLines == 0 || Layout.LineCount <= MaxLines) && (!Wrap || Layout.LongestWord() * _zoom <= Size.Width + Tolerance)) break;
        }
        _zoom = Math.Max(_zoom, SmallestZoom);
        Layout.Break(Size.Width / _zoom, MaxLines, Wrap);
        if (Balanced && Wrap) Layout.Balance();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        RenewText();
    }

    private protected override void RenewText()
    {
        _layout = null;
        _fittedTo = null;
        InvalidateLayout();
    }
}
