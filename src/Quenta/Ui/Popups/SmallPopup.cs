using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A message in the middle of the screen: a picture with a string, a title, a text, and buttons below each other.</summary>
public class SmallPopup : VadPopup
{
    private readonly Label _title = new("", Look.TypeTitle with { Size = Look.TypeFret.Size }) { Grow = 1 };
    private readonly IconButton _cross = new(Icon.X) { Active = false };
    private readonly Label _text = new("", Look.TypeBody) { Active = false, Color = Look.TextSoft, Balanced = true, Margin = new Edges(0, Look.SpaceNear, 0, 0) };
    private readonly Column _controls = new() { Gap = Look.SpaceNear, Align = Align.Stretch, Margin = new Edges(0, Look.SpaceSection, 0, 0) };

    public SmallPopup(View? picture = null)
    {
        Backdrop = new OutOfFocus();
        Picture = picture;
        var content = new Column
        {
            Anchor = Anchor.Middle, Width = Look.SizePopupSmall, Padding = Look.SpaceSection, Align = Align.Stretch,
            Background = Surface.Panel, Clip = true, ClipRadius = Look.RadiusPopup, Overflow = Look.Shadow.Reach,
        };
        if (picture is not null)
        {
            picture.Height = Look.SizePopupPicture;
            picture.Margin = new Edges(-Look.SpaceSection, -Look.SpaceSection, -Look.SpaceSection, 0);
            content.Add(picture);
        }
        _cross.Clicked = () => OnCloseButtonPressed();
        content.Add(new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_title, _cross] });
        content.Add(_text);
        content.Add(_controls);
        ContentView = content;
    }

    protected View? Picture { get; }

    public string Title { get => _title.Text; set => _title.Text = value; }

    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            _text.Active = value.Length > 0;
        }
    }

    /// <summary>Adds an X to close the popup, if none of its buttons does that.</summary>
    public bool HasCross
    {
        set
        {
            _cross.Active = value;
            _controls.Margin = new Edges(0, value ? Look.SpaceGroup : Look.SpaceSection, 0, 0);
        }
    }

    /// <summary>Buttons and other controls.</summary>
    public IReadOnlyList<View> Controls { get => _controls.Children; set => _controls.Children = value; }

    /// <summary>Enter presses the main button, unless another one has the focus.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Enter || !ContentViewIsActive()) return base.OnKey(key);
        if (!key.IsRepeat && !isAnimating) Controls.OfType<PushButton>().FirstOrDefault(static button => button is { Active: true } and not QuietButton)?.Click();
        return true;
    }
}
