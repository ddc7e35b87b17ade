/*
 * Builds the night scene as three layers: a sky with stars, the moon, and a group of three hills.
 * The moon stays outside the two cached groups, so it can move without changing them. PlaceMoon
 * turns page coordinates into an offset and a scale for the moon, and a tween leads there from the
 * current values.
 */
using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Account;

/// <summary>The hills behind all account pages. Each page has its own place for the moon, which moves there.</summary>
internal sealed class NightOutside : View
{
    private readonly Moon _moon = new();

    public NightOutside()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Children =
        [
            new View { Anchor = Anchor.Fill, Overflow = 0, Cached = true, Children = [new Night(), new Stars(110, 20, 590) { Hidden = (x, y) => x is > 380 and < 900 && y > 110 }] },
            _moon,
            new View
            {
                Anchor = Anchor.Fill, Overflow = 0, Cached = true,
                Children =
                [
                    new Hill(Hill.Crest(630, 24, .0049f, 2.4f), Look.GroundHillFar, Look.GroundHillNear),
                    new Hill(Hill.Crest(664, 18, .0061f, 5.6f), Look.GroundHillMid, Look.GroundSky),
                    new Hill(Hill.Crest(694, 12, .0083f, 2.6f), Look.GroundSky, Look.GroundDeep),
                ],
            },
        ];
    }

    /// <summary>Position and size of the moon, in page coordinates.</summary>
    public void PlaceMoon(float x, float y, float radius, bool animated)
    {
        // Read before the tween starts, so a move that begins during another one continues from
        // where the moon is now.
        var (fromPlace, fromSize) = (_moon.Offset, _moon.Scale);
        // The moon is anchored in the middle, so its offset counts from the center of the design
        // size. The scale is relative to the drawn radius: 58 gives 58 / 84, about 0.69.
        var (place, size) = (new Vector2(x - Stage.DesignSize.Width / 2, y - Stage.DesignSize.Height / 2), new Vector2(radius / Moon.Radius));
        Tween.Run(animated ? Look.TimeScene : 0, t => (_moon.Offset, _moon.Scale) = (Vector2.Lerp(fromPlace, place, t), Vector2.Lerp(fromSize, size, t)), view: _moon, property: nameof(PlaceMoon));
    }

    private sealed class Moon : View
    {
        public const float Radius = 84;
        /// <summary>
        /// The halo extends to five radii, 420, which makes the view a square of 840.
        /// </summary>
        private const float Reach = 5 * Radius;

        public Moon()
        {
            Anchor = Anchor.Middle;
            Width = Height = 2 * Reach;
            Cached = true;
            Overflow = 0;
        }

        protected override void Draw(SKCanvas canvas)
        {
            using var halo = Halo.Light(new SKPoint(Reach, Reach), Reach, Look.LightWarm, .45f);
            using var face = SKShader.CreateLinearGradient(new SKPoint(0, Reach - Radius), new SKPoint(0, Reach + Radius), [Look.LightWarm, Look.LightWarmFoot], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = halo };
            canvas.DrawRect(SKRect.Create(Size), paint);
            // The same paint draws the halo first and then the face over it. In reverse order, the
            // halo would cover the disc.
            paint.Shader = face;
            canvas.DrawCircle(Reach, Reach, Radius, paint);
        }
    }
}
