using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// A popup over the right column of a list, so that the picked tile stays visible. It has a picture with a name, and choices below.
/// </summary>
public class DetailPopup : VadPopup
{
    private const float NameRoom = 51;

    private readonly View _heading = new Row { Anchor = Anchor.BottomEdge, Margin = new Edges(Look.SpaceSection, 0, Look.SpaceSection, Look.SpaceTight), Gap = Look.SpacePart, Align = Align.Center };
    private readonly Column _body = new()
    {
        Gap = Look.SpaceRow, Align = Align.Stretch, Padding = new Edges(Look.SpaceSection, Look.SpaceGroup, Look.SpaceSection, Look.SpaceSection),
        Background = new Surface(Look.SurfacePanel, Look.SurfacePanelFoot),
    };

    private readonly View _banner;
    private readonly View _picture;
    private readonly Shade _shade = new() { Anchor = Anchor.Fill, Overflow = 0, Cached = true };

    public DetailPopup(View picture)
    {
        animationMode = VadPopupAnimationMode.RightToLeft;
        picture.Anchor = Anchor.Fill;
        ContentView = new Column
        {
            Anchor = Anchor.BottomRight, X = -Look.SpaceEdge, Y = -Look.SpaceGroup, Width = Look.SizePopup, Align = Align.Stretch,
            Background = new Surface(Look.SurfacePanel) { Radius = Look.RadiusPopup, Shadow = Look.Shadow }, Clip = true, ClipRadius = Look.RadiusPopup,
            Children =
            [
                _banner = new View
                {
                    Children =
                    [
                        _picture = new View { Anchor = Anchor.TopEdge, Children = [picture, _shade] },
                        _heading,
                        new IconButton(Icon.X) { Ground = Ground.Art, Anchor = Anchor.TopRight, X = -Look.SpaceSection, Y = Look.SpaceGroup, Clicked = OnClose },
                    ],
                },
                _body,
            ],
        };
        ShowPicture(Look.SizeBanner, nameIsBelow: false);
    }

    /// <summary>Views side by side at the bottom of the picture.</summary>
    public IReadOnlyList<View> Heading { get => _heading.Children; set => _heading.Children = value; }

    public IReadOnlyList<View> Body { get => _body.Children; set => _body.Children = value; }

    /// <summary>
    /// Sets the picture's height, and whether the name is below the picture instead of on it, so that all of the picture is
    /// visible.
    /// </summary>
    protected void ShowPicture(float height, bool nameIsBelow)
    {
        _picture.Height = height;
        _banner.Height = nameIsBelow ? height + NameRoom : height;
        _shade.From = nameIsBelow ? .5f : .25f;
    }

    private void OnClose() => OnCloseButtonPressed();

    /// <summary>Makes the picture fade into the panel.</summary>
    private sealed class Shade : View
    {
        /// <summary>Where the fade begins, as a fraction of the height.</summary>
        public float From { get; set => SetPainted(ref field, value); }

        protected override void Draw(SKCanvas canvas)
        {
            using var fall = SKShader.CreateLinearGradient(new SKPoint(0, From * Size.Height), new SKPoint(0, Size.Height), [Look.SurfacePanel.WithAlpha(0), Look.SurfacePanel], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = fall, IsDither = true };
            canvas.DrawRect(SKRect.Create(Size), paint);
        }
    }
}
