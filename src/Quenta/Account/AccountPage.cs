using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>A page with a title, input fields, and a button that submits them.</summary>
internal abstract class AccountPage : Column
{
    private readonly LoadingView _ball = new(Look.SizeChip) { Anchor = Anchor.Middle };
    private readonly string _send;

    protected AccountPage(string title, string send)
    {
        Anchor = Anchor.Top;
        Y = 120;
        Width = 480;
        Gap = Look.SpaceSection;
        Align = Align.Stretch;
        Title = new Label(title, Look.TypeTitle) { MaxLines = 1, SmallestZoom = .6f, Margin = new Edges(0, 0, 0, Look.SpaceHair) };
        _send = send;
        Send = new StartButton(send) { Margin = new Edges(0, Look.SpaceNear, 0, 0), Clicked = () => Sent?.Invoke() };
        Send.Add(_ball);
    }

    /// <summary>The player has submitted the page.</summary>
    public Action? Sent { get; set; }

    /// <summary>Position and size of the moon.</summary>
    public SKPoint3 Moon { get; protected init; } = new(1060, 210, 58);

    /// <summary>While waiting for the server, an animation replaces the button's text.</summary>
    public bool IsWaiting
    {
        get;
        set
        {
            field = value;
            Send.Text = value ? "" : _send;
            _ball.Active = value;
        }
    }

    protected Label Title { get; }

    protected StartButton Send { get; }

    /// <summary>The field that gets the focus first.</summary>
    protected abstract StringField First { get; }

    public virtual void Focus() => First.Focus();

    public virtual void Clear() => First.Text = "";

    /// <summary>Shows an error below its field; null means that there is none.</summary>
    protected void Mark(StringField field, string? wrong)
    {
        field.Wrong = wrong;
        // While there is an error, the button doesn't glow.
        Send.Shines = wrong is null;
        if (wrong is not null) field.Focus();
    }
}
