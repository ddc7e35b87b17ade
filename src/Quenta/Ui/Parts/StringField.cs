using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>
/// What the player types stands on a string, which swings while he writes and turns red when something is wrong. A
/// note below says what.
/// </summary>
public sealed class StringField : View
{
    private const float Swing = 7;
    private const float FarOut = 2000;
    private static readonly float[] Shakes = [12, -8, 4, 0];

    private readonly SoundingString _string = new() { Anchor = Anchor.BottomEdge, Swing = 0 };
    private readonly Label _name;
    private readonly Row _note = new() { Anchor = Anchor.BottomEdge, Pivot = default, Y = Look.SpacePart, Gap = Look.SpaceTight, Align = Align.Center, Active = false };
    private readonly Label _noteText = new("", Look.TypeLabel) { Grow = 1 };
    private Tween? _swinging;

    public StringField(string name)
    {
        Height = Look.SizeField;
        _name = new Label(name, Look.TypeLabel) { Y = 3, Color = Look.TextMuted };
        Field = new Typing(this) { Anchor = Anchor.TopEdge, Y = 22, Height = Look.SpaceSection, Style = Look.TypeHeading with { LetterSpacing = 0, WordSpacing = 0 }, PlaceholderColor = Look.TextFaint };
        _note.Children = [new IconView(Icon.WarningCircle, Look.SizeIconSmall) { Tone = Look.Danger }, _noteText];
        Children = [_string, _name, Field, _note];
    }

    public TextField Field { get; }

    public string Text { get => Field.Text; set => Field.Text = value; }

    public Action<string>? Changed { get; set; }

    /// <summary>Lets the player type here.</summary>
    public void Focus() => Field.Focus();

    /// <summary>The string runs on to both edges of the screen.</summary>
    public bool SpansScreen { set => _string.Margin = value ? new Edges(-FarOut, 0) : default; }

    /// <summary>Shows dots, and an eye to look at what was typed.</summary>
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

    /// <summary>What is wrong; none when nothing is. It goes as soon as the player types.</summary>
    public string? Wrong
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _string.Tone = value is null ? Look.String : Look.Danger;
            _noteText.Color = Look.Danger;
            _noteText.Text = value ?? "";
            _note.Active = value is not null;
            if (value is not null && IsActive) StartTask(Shake());
        }
    }

    protected override void LayoutChildren()
    {
        base.LayoutChildren();
        _string.From = -_string.Bounds.Left;
        _string.To = _string.From + Size.Width;
    }

    private void SwingTo(float height)
    {
        _swinging?.Stop();
        var from = _string.Swing;
        _swinging = Tween.Run(Look.TimeMove, t => _string.Swing = from + (height - from) * t, Ease.SmoothStep, this);
    }

    private System.Collections.IEnumerator Shake()
    {
        foreach (var height in Shakes)
        {
            SwingTo(height);
            yield return _swinging;
        }
        SwingTo(Field.HasFocus ? Swing : 0);
    }

    /// <summary>Tells the string where the player writes.</summary>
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
