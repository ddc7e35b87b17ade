/*
 * Joins a TextEdit, which holds the letters, caret and selection, with the drawing and input of a
 * single line. Pointer and caret keys move the TextEdit directly, while changes of the text run
 * through Edit, which also ends a composition and reports the new text. Drawing, hit tests and the
 * caret's place share one cached layout of the shown text, so whatever alters that text or its
 * style must set the cache to null. Draw alone updates the scroll offset, and the other methods
 * read what it left.
 */
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>One line of text to type, with caret, selection, clipboard and input methods. It paints no background.</summary>
public class TextField : Control
{
    private const double Blink = .53;
    private const char Mask = '•';

    private readonly TextEdit _edit = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private TextLayout? _layout;
    private TextLayout? _hint;
    private string _composition = "";
    private float _scrolled;
    private double _blinksFrom;

    public TextField()
    {
        Yields = false;
        Clip = true;
        Overflow = 0;
    }

    public string Text
    {
        get => _edit.Text;
        // Null counts as empty text. Setting the text from code calls Changed too, if it differs.
        set => Edit(() => _edit.Set(value ?? ""));
    }

    /// <summary>Shown while the field is empty.</summary>
    public string Placeholder
    {
        get;
        set
        {
            field = value;
            _hint = null;
        }
    } = "";

    public TextStyle Style
    {
        get;
        set
        {
            field = value;
            _layout = _hint = null;
            InvalidateLayout();
        }
    } = new(17);

    public SKColor Color { get; set; } = SKColors.White;

    public SKColor PlaceholderColor { get; set; } = SKColors.Gray;

    public SKColor SelectionColor { get; set; } = new(0x60, 0x6B, 0xFF, 0x80);

    /// <summary>Shows dots, as for a password, and never copies the text to the clipboard.</summary>
    public bool IsMasked
    {
        get;
        set
        {
            field = value;
            _layout = null;
            Repaint();
        }
    }

    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed.</summary>
    public Action? Submitted { get; set; }

    public override string? Words => IsMasked ? null : Text;

    /// <summary>Puts the focus here, so that the player can type.</summary>
    public void Focus()
    {
        if (Usable) Stage?.Focus(this);
    }

    /// <summary>
    /// A strip one unit wide at the caret, in the view's own coordinates, hence without the part
    /// scrolled away.
    /// </summary>
    protected internal override SKRect? TextInputArea => Usable ? SKRect.Create(CaretPlace - _scrolled, 0, 1, Size.Height) : null;

    /// <summary>
    /// One dot stands for each char, so positions in the TextEdit also fit the masked layout.
    /// Unmasked, the unfinished composition is shown in the text but isn't yet part of it.
    /// </summary>
    private string Shown => IsMasked ? new string(Mask, Text.Length) : Text.Insert(_edit.Start, _composition);

    private TextLayout Layout => _layout ??= Line(Shown);

    /// <summary>
    /// The caret stands behind the composition: with the caret at 3 and two composed letters, it is
    /// drawn at 5. Masked text shows no composition, so nothing is added.
    /// </summary>
    private float CaretPlace => Layout.PlaceOf(IsMasked ? _edit.Caret : _edit.Caret + _composition.Length);

    protected override SKSize MeasureContent(float maxWidth) => new(0, Style.Size * Style.LineHeight);

    protected override void Draw(SKCanvas canvas)
    {
        var caret = CaretPlace;
        // Scrolls only as far as needed. The lower limit keeps the caret, 2 wide, inside the right
        // edge; the upper one keeps it inside the left edge and leaves no needless gap after the
        // text. With width 100, text 300 and caret 250, the offset stays between 152 and 202.
        _scrolled = Math.Clamp(_scrolled, Math.Max(0, caret - Size.Width + 2), Math.Max(0, Math.Min(caret, Layout.Size.Width - Size.Width + 2)));
        canvas.Translate(-_scrolled, 0);
        var height = Style.Size * Style.LineHeight;
        var top = (Size.Height - height) / 2;
        if (HasFocus && _edit.Start != _edit.End)
        {
            _paint.Color = SelectionColor;
            canvas.DrawRect(new SKRect(Layout.PlaceOf(_edit.Start), top, Layout.PlaceOf(_edit.End), top + height), _paint);
        }
        canvas.Translate(0, top);
        // Tests Shown rather than Text, so that a composition in an empty field already replaces
        // the placeholder.
        if (Shown.Length == 0) (_hint ??= Line(Placeholder)).Draw(canvas, 0, Align.Start, PlaceholderColor);
        else Layout.Draw(canvas, 0, Align.Start, Color);
        _paint.Color = Color;
        if (_composition.Length > 0)
            canvas.DrawRect(new SKRect(Layout.PlaceOf(_edit.Start), height - 2, caret, height - 1), _paint);
        // Visible for .53 seconds, then hidden as long: .8 seconds after Show it is dark, after
        // 1.2 it is back.
        if (HasFocus && (FrameTime.Now - _blinksFrom) % (2 * Blink) < Blink)
            canvas.DrawRect(SKRect.Create(caret, height * .1f, 2, height * .8f), _paint);
        canvas.Translate(_scrolled, -top);
    }

    // The caret already shows the focus, so there is no outline.
    protected override void DrawOver(SKCanvas canvas)
    {
    }

    /// <summary>
    /// Doesn't call the base method, so the field never counts as pressed, and OnPointerUp has
    /// nothing to undo.
    /// </summary>
    protected internal override bool OnPointerDown(Pointer pointer)
    {
        if (!Usable) return true;
        Focus();
        pointer.IsHeld = true;
        var at = LetterAt(pointer);
        if (pointer.Clicks == 2) _edit.SelectWord(at);
        else if (pointer.Clicks > 2) _edit.SelectAll();
        else _edit.Move(at);
        Show();
        return true;
    }

    protected internal override void OnPointerMove(Pointer pointer)
    {
        // After a double or triple click, a small movement would otherwise spoil the selected word
        // or line.
        if (!Usable || pointer.Clicks > 1) return;
        _edit.Move(LetterAt(pointer), select: true);
        Show();
    }

    protected internal override void OnPointerUp(Pointer pointer)
    {
    }

    protected internal override void OnFocusChanged(bool focused)
    {
        _composition = "";
        _layout = null;
        // Focus by keyboard selects everything, so that typing replaces it. Focus by pointer
        // leaves the caret to OnPointerDown.
        if (focused && Stage!.ShowsFocus) _edit.SelectAll();
        Show();
        base.OnFocusChanged(focused);
    }

    protected internal override void OnText(string text) => Edit(() => _edit.Insert(text));

    protected internal override void OnComposition(string text)
    {
        if (IsMasked) return;
        _composition = text;
        _layout = null;
        Show();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (!HasFocus || key.Key is Key.Tab or Key.Escape or (>= Key.F1 and <= Key.F12)) return false;
        var word = key.Command || key.Alt;
        switch (key.Key)
        {
            // Left unhandled, so that Enter can still press a button that has it as its shortcut.
            case Key.Enter when Submitted is null:
                return false;
            case Key.Enter:
                // During a composition, Enter belongs to the input method.
                if (!key.IsRepeat && _composition.Length == 0) Submitted();
                break;
            case Key.Left or Key.Right:
                _edit.Move(key.Key == Key.Right, word, key.Shift);
                break;
            case Key.Home or Key.Up:
                _edit.Move(0, key.Shift);
                break;
            case Key.End or Key.Down:
                _edit.Move(Text.Length, key.Shift);
                break;
            // The condition covers both keys. During a composition they change nothing here, but
            // still count as handled.
            case Key.Backspace or Key.Delete when _composition.Length == 0:
                Edit(() => _edit.Delete(key.Key == Key.Delete, word));
                break;
            case Key.A when key.Command:
                _edit.SelectAll();
                break;
            case Key.C or Key.X when key.Command && !IsMasked && _edit.Selected.Length > 0:
                Device.System.Clipboard = _edit.Selected;
                if (key.Key == Key.X) Edit(() => _edit.Insert(""));
                break;
            case Key.V when key.Command:
                Edit(() => _edit.Insert(Device.System.Clipboard));
                break;
        }
        Show();
        // Every other key types a letter, which arrives as text. The page must not take it for a command.
        return true;
    }

    private TextLayout Line(string text)
    {
        // Escaped, so that typed characters are shown as they are and not read as markup. The
        // endless width keeps it all on one line.
        var line = new TextLayout(RichText.Escape(text), Style);
        line.Break(float.PositiveInfinity, 0, false);
        return line;
    }

    private protected override void RenewText()
    {
        _layout = _hint = null;
        Repaint();
    }

    /// <summary>
    /// Adds the scrolled part to get from the view to the text: x = 10 with 152 scrolled away is
    /// 162 in the layout.
    /// </summary>
    private int LetterAt(Pointer pointer) => Layout.LetterAt(FromStage(pointer.Position).X + _scrolled);

    private void Edit(Action change)
    {
        var before = Text;
        change();
        _composition = "";
        _layout = null;
        Show();
        // Comes last, when composition and layout are already reset, so that a handler can read or
        // set Text. Replacing letters with the same ones reports nothing.
        if (Text != before) Changed?.Invoke(Text);
    }

    /// <summary>Restarts the blinking, so that the caret is visible right after it moves.</summary>
    private void Show()
    {
        _blinksFrom = FrameTime.Now;
        Repaint();
    }
}
