using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>An entry of the pause menu: a note on a string. It lights up under the mouse or with the focus.</summary>
internal sealed class PauseChoice : Button
{
    /// <summary>The distance from the left edge of the head to the end of the tail.</summary>
    public const float Length = Look.NoteWidth / 2 + TailWidth;

    private const float TailWidth = 232;
    private const float TailHeight = 44;
    private static readonly Surface Tail = new(Look.SurfaceCard, Look.SurfaceCardFoot) { Radius = Look.RadiusRound };
    private static readonly Surface OpenTail = new(Look.Blend(Look.Action, Look.GroundDeep, .7f)) { Radius = Look.RadiusRound };
    private static readonly Surface Head = Surface.Bright(Look.SurfaceLit, Look.RadiusHead) with { Shadow = Look.Shadow };
    private static readonly Surface OpenHead = Surface.Bright(Look.Action, Look.RadiusHead) with { Glow = Look.GlowWide(Look.Action), SecondGlow = Look.GlowNear(Look.Action) };

    private readonly Label _name;

    public PauseChoice(string name, Icon icon)
    {
        Width = Length;
        Height = Look.NoteHeight;
        FocusRadius = Look.RadiusHead;
        _name = new Label(name, Look.TypeStrong)
        {
            Anchor = Anchor.MiddleRow, Margin = new Edges(Look.NoteWidth + Look.SpacePart, 0, Look.SpacePart, 0), Color = Look.TextSoft, MaxLines = 1, SmallestZoom = .7f,
        };
        Children = [new IconView(icon) { Anchor = Anchor.MiddleLeft, X = (Look.NoteWidth - Look.SizeIcon) / 2 }, _name];
    }

    /// <summary>The entry has got the focus, possibly from the mouse.</summary>
    public Action? Opened { get; init; }

    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            _name.Color = value ? Look.TextMain : Look.TextSoft;
            Repaint();
        }
    }

    protected override void OnHover(bool over)
    {
        base.OnHover(over);
        // Ignore entries that slide in below a resting mouse.
        if (over && Offset == default) Stage!.Focus(this);
    }

    protected override void OnFocusChanged(bool focused)
    {
        base.OnFocusChanged(focused);
        if (focused) Opened?.Invoke();
    }

    // Space resumes the game, unless another entry visibly has the focus.
    protected override bool OnKey(KeyPress key) => (key.Key != Key.Space || ShowsFocus) && base.OnKey(key);

    protected override void Draw(SKCanvas canvas)
    {
        (IsOpen ? OpenTail : Tail).Paint(canvas, SKRect.Create(Look.NoteWidth / 2, (Size.Height - TailHeight) / 2, TailWidth, TailHeight));
        (IsOpen ? OpenHead : Head).Paint(canvas, SKRect.Create(Look.NoteWidth, Size.Height));
    }
}
