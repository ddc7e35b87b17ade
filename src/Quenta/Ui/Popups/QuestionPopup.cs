using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A question in the middle of the page, with its answers below. It rises as it appears.</summary>
public abstract class QuestionPopup : VadPopup
{
    private const float Wide = 720;
    private const float Rise = 24;
    private const float TimeToRise = .3f;

    private readonly Label _title;
    private readonly Row _heading;

    protected QuestionPopup(string title)
    {
        animationMode = VadPopupAnimationMode.Alpha;
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = Wide, Padding = Look.SpaceSection, Align = Align.Stretch, Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children = [_heading = new Row { Gap = Look.SpaceNear, Align = Align.Center, Children = [_title = new Label(title, Look.TypeTitle) { Grow = 1, TextAlign = Align.Center, MaxLines = 1, SmallestZoom = .6f }] }],
        };
    }

    /// <summary>What stands below the question, with a margin above it.</summary>
    protected View Answers { init => ContentView!.Add(value); }

    /// <summary>Lets the player close it without an answer, with an X or a click beside it.</summary>
    protected bool HasCross
    {
        init
        {
            if (!value) return;
            // The X is higher than the title, which must stay in the middle.
            _heading.Add(new IconButton(Icon.X) { Ground = Ground.Panel, Margin = new Edges(0, -Look.SpaceNear), Clicked = OnCloseButtonPressed });
            _title.Margin = new Edges(Look.SizeControl + Look.SpaceNear, 0, 0, 0);
            Backdrop = new Button { Anchor = Anchor.Fill, Overflow = 0, Background = Surface.Scrim, Focusable = false, Yields = false, Clicked = OnCloseButtonPressed };
        }
    }

    public void Ask()
    {
        if (showEventName != "") VadFirebase.LogEvent(showEventName);
        ShowAnimated();
        ContentView!.Offset = new(0, Rise);
        Tween.Move(ContentView, default, TimeToRise);
    }
}
