using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// The top of a page with tabs. They are on a string that vibrates under the open one; there is room for other views at both sides.
/// </summary>
public sealed class TabBar : View
{
    private readonly Row _tabs = new() { Anchor = Anchor.Top, Height = Look.SizeBar, Align = Align.Stretch };
    private readonly SoundingString _string = new() { Anchor = Anchor.BottomEdge };
    private Tween? _swinging;

    public TabBar(params string[] tabs)
    {
        Anchor = Anchor.TopEdge;
        Height = Look.SizeBar;
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            _tabs.Add(new Tab(tabs[i]) { Clicked = () => Press(index) });
        }
        Children = [_string, _tabs];
        Open = 0;
    }

    /// <summary>Called when the player clicks a tab, even if it is already open.</summary>
    public Action<int>? Pressed { get; set; }

    public int Open
    {
        get;
        set
        {
            if (value != field && _tabs.Size.Width > 0) _swinging = _string.MoveTo(Place);
            field = value;
            for (var i = 0; i < _tabs.Children.Count; i++) ((Tab)_tabs.Children[i]).IsOpen = i == value;
        }
    }

    public View Left { set => Stand(value, Anchor.MiddleLeft, Look.SpaceEdge, 0); }

    public View Right { set => Stand(value, Anchor.MiddleRight, -Look.SpaceEdge, Children.Count); }

    /// <summary>The dot beside a tab's name, for something new on its page; at first, it isn't shown.</summary>
    public NewsDot NewsOf(int tab) => ((Tab)_tabs.Children[tab]).News;

    protected override void LayoutChildren()
    {
        base.LayoutChildren();
        if (_swinging is { IsDone: false }) return;
        (_string.From, _string.To) = (Place().Left, Place().Right);
    }

    private SKRect Place()
    {
        var tab = _tabs.Children[Open].Bounds;
        tab.Offset(_tabs.Bounds.Left, 0);
        return tab;
    }

    /// <param name="place">The place among the children: the Tab key goes from left to right.</param>
    private void Stand(View view, Anchor anchor, float x, int place)
    {
        view.Anchor = anchor;
        view.X = x;
        Insert(place, view);
    }

    private void Press(int index)
    {
        if (index != Open) Open = index;
        Pressed?.Invoke(index);
    }

    private sealed class Tab : Button
    {
        private readonly Label _name;

        public Tab(string name)
        {
            Yields = false;
            FocusRadius = Look.RadiusControl + Look.SpaceNear;
            _name = Add(new Label(name, Look.TypeHeading) { Anchor = Anchor.Middle, Wrap = false });
            Width = Math.Max(Look.SizeTab, _name.Measure(float.PositiveInfinity).Width + 2 * Look.SpacePart);
            News = _name.Add(new NewsDot { Active = false, X = Look.SpacePart });
        }

        public NewsDot News { get; }

        public bool IsOpen
        {
            get;
            set
            {
                field = value;
                OnStateChanged();
            }
        }

        /// <summary>Inside the tab, because there is no room around it.</summary>
        protected override SKRect FocusArea => SKRect.Inflate(SKRect.Create(Size), -Look.SpaceNear, -Look.SpaceNear);

        protected override void OnStateChanged()
        {
            _name.Color = IsOpen ? Look.TextMain : Look.Blend(Look.TextSoft, Look.TextMuted, Light);
            base.OnStateChanged();
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (!IsOpen) return;
            // Light shines up from the vibrating string.
            var oval = SKMatrix.CreateScaleTranslation(Size.Width * .6f, Size.Height * .62f, Size.Width / 2, Size.Height);
            using var light = SKShader.CreateRadialGradient(default, 1, [Look.GroundGlow, Look.GroundGlow.WithAlpha(0)], null, SKShaderTileMode.Clamp, oval);
            using var paint = new SKPaint { Shader = light, IsDither = true };
            canvas.DrawRect(SKRect.Create(Size), paint);
        }
    }
}
