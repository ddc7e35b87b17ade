using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>A page with a title, what the player types, and the button that sends it.</summary>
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

    /// <summary>The player wants it to be sent.</summary>
    public Action? Sent { get; set; }

    /// <summary>Where the moon stands, and how large it is.</summary>
    public SKPoint3 Moon { get; protected init; } = new(1060, 210, 58);

    /// <summary>Until the server answers, a ball runs in place of the button's word.</summary>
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

    /// <summary>Where the player begins to type.</summary>
    protected abstract StringField First { get; }

    public virtual void Focus() => First.Focus();

    /// <summary>Empties all fields.</summary>
    public virtual void Clear() => First.Text = "";

    /// <summary>Shows what is wrong below the field that it is about; nothing when all is well.</summary>
    protected void Mark(StringField field, string? wrong)
    {
        field.Wrong = wrong;
        // While something is wrong, only that shines.
        Send.Shines = wrong is null;
        if (wrong is not null) field.Focus();
    }
}
