using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>
/// A text field on a string, which vibrates while the player types and turns red if the input is wrong. A note below explains the
/// error, or what to enter.
/// </summary>
public sealed class StringField : View
{
    private const float Swing = 7;
    private const float FarOut = 2000;

    /// <summary>The space that the note takes from the next view.</summary>
    private const float NoteHeight = 28;
    private static readonly float[] Shakes = [12, -8, 4, 0];

    private readonly SoundingString _string = new() { Anchor = Anchor.BottomEdge, Swing = 0 };
    private readonly Label _name;
    private readonly Row _note = new() { Anchor = Anchor.BottomEdge, Pivot = default, Y = Look.SpacePart, Gap = Look.SpaceTight, Align = Align.Center, Active = false };
    private readonly IconView _noteIcon = new(Icon.WarningCircle, Look.SizeIconSmall);
    private readonly Label _noteText = new("", Look.TypeLabel) { Grow = 1 };
    private readonly View _filled = new() { Anchor = Anchor.BottomLeft, Height = Look.SizeString, Pivot = new(0, .5f), Background = new Surface(Look.Success) { Radius = Look.RadiusRound }, Active = false };

    public StringField(string name)
    {
        Height = Look.SizeField;
        TakesPointer = true;
        _name = new Label(name, Look.TypeLabel) { Y = 3, Color = Look.TextMuted };
        Field = new Typing(this) { Anchor = Anchor.TopEdge, Y = 22, Height = Look.SpaceSection, Style = Look.TypeHeading with { LetterSpacing = 0, WordSpacing = 0 }, PlaceholderColor = Look.TextFaint };
        _note.Children = [_noteIcon, _noteText];
        Children = [_string, _filled, _name, Field, _note];
    }

    public TextField Field { get; }

    public string Text { get => Field.Text; set => Field.Text = value; }

    public Action<string>? Changed { get; set; }

    /// <summary>Puts the focus here, so that the player can type.</summary>
    public void Focus() => Field.Focus();

    /// <summary>Extends the string to both edges of the screen.</summary>
    public bool SpansScreen { set => _string.Margin = value ? new Edges(-FarOut, 0) : default; }

    /// <summary>Shows dots, and an eye icon to reveal the text.</summary>
    public bool IsPassword
    {
        init
        {
            if (!value) return;
            Field.IsMasked = true;
            Field.Margin = new Edges(0, 0, Look.SizeControl, 0);
            var eye = new IconView(Icon.Eye) { Anchor = Anchor.Middle, Tone = Look.TextMuted };
            Add(new Button { Anchor = Anchor.BottomRight, X = 6, Y = -6, Width = Look.SizeHead, Height = Look.SizeHead, Children = [eye], Clicked = Peek });

            void Peek()
            {
                Field.IsMasked = !Field.IsMasked;
                eye.Icon = Field.IsMasked ? Icon.Eye : Icon.EyeSlash;
            }
        }
    }

    /// <summary>The error message; null if there is none. It disappears when the player types.</summary>
    public string? Wrong
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _string.Tone = value is null ? Look.String : Look.Danger;
            UpdateNote();
            if (value is not null && IsActive) StartTask(Shake());
        }
    }

    /// <summary>What to enter. It is shown below the string while there is no error.</summary>
    public string Hint
    {
        get;
        set
        {
            field = value;
            UpdateNote();
        }
    } = "";

    /// <summary>How much of the required input is there, from 0 to 1; the string shows it as progress.</summary>
    public float Filled
    {
        get;
        set
        {
            field = value;
            _filled.Width = value * Size.Width;
            _filled.Active = value > 0;
            UpdateNote();
        }
    }

    /// <summary>A view at the right end of the note, such as a link to another form.</summary>
    public View? Aside
    {
        get;
        set
        {
            field?.Remove();
            field = value;
            if (value is not null) _note.Add(value);
            UpdateNote();
        }
    }

    /// <summary>A click on the name or the string puts the focus into the field.</summary>
    protected override bool OnPointerDown(Pointer pointer)
    {
        Focus();
        return true;
    }

    protected override void LayoutChildren()
    {
        base.LayoutChildren();
        _string.From = -_string.Bounds.Left;
        _string.To = _string.From + Size.Width;
        _filled.Width = Filled * Size.Width;
    }

    private void UpdateNote()
    {
        _noteIcon.Active = Wrong is not null || (Hint.Length > 0 && Filled >= 1);
        (_noteIcon.Icon, _noteIcon.Tone) = Wrong is null ? (Icon.Check, Look.Success) : (Icon.WarningCircle, Look.Danger);
        _noteText.Text = Wrong ?? Hint;
        _noteText.Color = Wrong is null ? Look.TextSoft : Look.Danger;
        _note.Active = _noteText.Text.Length > 0 || Aside is not null;
        Margin = Margin with { Bottom = _note.Active ? NoteHeight : 0 };
    }

    private Tween SwingTo(float height)
    {
        var from = _string.Swing;
        return Tween.Run(Look.TimeMove, t => _string.Swing = from + (height - from) * t, Ease.SmoothStep, _string, nameof(_string.Swing));
    }

    private System.Collections.IEnumerator Shake()
    {
        foreach (var height in Shakes) yield return SwingTo(height);
        SwingTo(Field.HasFocus ? Swing : 0);
    }

    /// <summary>Tells the string where the caret is.</summary>
    private sealed class Typing : TextField
    {
        private readonly StringField _owner;

        public Typing(StringField owner)
        {
            _owner = owner;
            Changed = text =>
            {
                owner.Wrong = null;
                owner.Changed?.Invoke(text);
            };
        }

        protected override void OnFocusChanged(bool focused)
        {
            base.OnFocusChanged(focused);
            _owner.SwingTo(focused ? Swing : 0);
        }
    }
}
