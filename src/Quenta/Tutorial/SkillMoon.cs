/*
 * Draws a button as a moon whose bright part matches a given share, with a name and a short
 * description below. The constructor lays out the words under the space that Draw uses. Draw
 * paints from back to front: the glows, the dark disc, the lit face and the ring. Light, or
 * keyboard focus in its place, blends from the warm resting glow to the highlighted look.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tutorial;

/// <summary>A moon that shows a skill level by how much of it is lit, with a word below.</summary>
public sealed class SkillMoon : Button
{
    public const float Wide = 260;

    /// <summary>Distance from the top edge to the middle of the moon.</summary>
    public const float Above = Radius + Ring;

    private const float Radius = 68;
    /// <summary>
    /// Leaves room for the ring, which is drawn 11 outside the moon, within these 14.
    /// </summary>
    private const float Ring = 14;

    private readonly float _lit;

    public SkillMoon(float lit, string name, string about)
    {
        _lit = lit;
        Width = Wide;
        // As large as the radius of the widest glow in Draw.
        Overflow = 3.2f * Radius;
        Add(new Column
        {
            Anchor = Anchor.TopEdge, Margin = new Edges(0, Above + Radius + 28, 0, 0), Gap = Look.SpaceHair, Align = Align.Center,
            Children =
            [
                new Label(name, Look.TypeHeading) { MaxLines = 1, SmallestZoom = .7f },
                new Label(about, Look.TypeBody) { Color = Look.TextSoft, MaxLines = 2, TextAlign = Align.Center, SmallestZoom = .8f },
            ],
        });
    }

    protected override void Draw(SKCanvas canvas)
    {
        var saved = canvas.Save();
        canvas.Translate(Size.Width / 2, Above);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        // Focus counts as full light, which removes the warm glow and shows the other glow and the
        // ring at full strength.
        var light = ShowsFocus ? 1 : Light;
        Shine(3.2f * Radius, Look.LightWarm, .5f * _lit * .6f * (1 - light));
        Shine(2.6f * Radius, Look.String, light);
        paint.Color = Look.GroundDeep;
        canvas.DrawCircle(0, 0, Radius + 4, paint);
        paint.Color = Look.GroundHillMid;
        canvas.DrawCircle(0, 0, Radius, paint);

        // The line between light and dark is half an ellipse.
        var across = Radius * Math.Abs(1 - 2 * _lit);
        using var outline = new SKPathBuilder();
        outline.AddArc(new SKRect(-Radius, -Radius, Radius, Radius), -90, 180);
        // The right half is outlined already; this arc returns from bottom to top. Below .5 it
        // bulges right and cuts a crescent: .16 gives across = 68 * .68, and (1 - .68) / 2 = .16
        // of the disc stays lit. From .5 on it bulges left and adds to the half: .8 gives (1 + .6)
        // / 2 = .8.
        outline.ArcTo(new SKRect(-across, -Radius, across, Radius), 90, _lit < .5f ? -180 : 180, false);
        outline.Close();
        using var face = outline.Detach();
        using (var shader = SKShader.CreateLinearGradient(new SKPoint(0, -Radius), new SKPoint(0, Radius), [Look.LightWarm, Look.LightWarmFoot], SKShaderTileMode.Clamp))
        {
            paint.Shader = shader;
            canvas.DrawPath(face, paint);
            // Taken off before the shader is disposed, and because the ring needs the plain color.
            paint.Shader = null;
        }

        paint.Color = Look.LightCold.WithAlpha((byte)(255 * light));
        paint.IsStroke = true;
        paint.StrokeWidth = Look.SizeString;
        canvas.DrawCircle(0, 0, Radius + 11, paint);
        canvas.RestoreToCount(saved);

        void Shine(float radius, SKColor tone, float strength)
        {
            if (strength <= 0) return;
            using var shader = Halo.Light(default, radius, tone, strength);
            paint.Shader = shader;
            canvas.DrawCircle(0, 0, radius, paint);
            paint.Shader = null;
        }
    }

    // The ring around the moon already shows the focus.
    protected override void DrawOver(SKCanvas canvas)
    {
    }
}
