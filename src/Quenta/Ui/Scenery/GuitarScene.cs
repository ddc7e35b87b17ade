using System.Collections;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A guitar's position on the page: its sound hole, its rotation in degrees, and the size of a millimeter.</summary>
public readonly record struct GuitarPose(float X, float Y, float Turn, float Scale)
{
    public static GuitarPose Between(GuitarPose from, GuitarPose to, float t) => new(
        from.X + (to.X - from.X) * t, from.Y + (to.Y - from.Y) * t, from.Turn + (to.Turn - from.Turn) * t, from.Scale + (to.Scale - from.Scale) * t);
}

/// <summary>A large guitar behind a page. Its rosette turns once a minute, and a string vibrates now and then.</summary>
public sealed class GuitarScene : View
{
    private const float DegreesASecond = 6;
    private const float TimeBetween = 2;
    private const float TimeToRest = 1.5f;

    private static readonly int[] OpenStrings = [40, 45, 50, 55, 59, 64];

    private readonly Layer _rosette;
    private readonly Layer _swing;
    private readonly AudioSource _sound;
    private int _string;
    private float _width;

    public GuitarScene(GuitarPose pose)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _sound = Own(new AudioSource());
        Children =
        [
            new Layer(this, GuitarArt.PaintBody) { Cached = true },
            _rosette = new Layer(this, GuitarArt.PaintRosette),
            new Layer(this, GuitarArt.PaintStrings) { Cached = true },
            _swing = new Layer(this, canvas => GuitarArt.PaintSwing(canvas, _string, _width)) { Active = false },
        ];
        Pose = pose;
    }

    public GuitarPose Pose
    {
        get;
        set
        {
            field = value;
            foreach (var layer in Children) layer.Repaint();
        }
    }

    /// <summary>Off: only the rosette moves.</summary>
    public bool Swings { get; init; } = true;

    /// <summary>The volume of a vibrating string; 0 is silent.</summary>
    public float Volume { get; init; }

    public Tween MoveTo(GuitarPose pose, float seconds)
    {
        var from = Pose;
        return Tween.Run(seconds, t => Pose = GuitarPose.Between(from, pose, t), Ease.InOutCubic, this, nameof(Pose));
    }

    protected override void OnActivate()
    {
        if (Swings) StartTask(Swing());
    }

    protected override void OnStep()
    {
        _rosette.Turn = (_rosette.Turn + DegreesASecond * FrameTime.Delta) % 360;
        _rosette.Repaint();
    }

    // From the lowest string to the highest and back.
    private IEnumerator Swing()
    {
        for (var i = 0; ; i = (i + 1) % (2 * GuitarArt.Strings - 2))
        {
            _string = i < GuitarArt.Strings ? i : 2 * GuitarArt.Strings - 2 - i;
            _swing.Active = true;
            // The lowest string comes first and may surprise the player, so it is quieter.
            if (Volume > 0) _sound.PlayOneShot(Sounds.Read($"sounds/guitar/{OpenStrings[_string]}.ogg"), i == 0 ? Volume / 2 : Volume);
            yield return Tween.Run(TimeToRest, t =>
            {
                _width = 1 - t;
                _swing.Repaint();
            }, Ease.SmoothStep, this);
            _swing.Active = false;
            yield return Wait.Seconds(TimeBetween - TimeToRest);
        }
    }

    private sealed class Layer(GuitarScene scene, Action<SKCanvas> paint) : SceneryLayer
    {
        public float Turn { get; set; }

        protected override void Draw(SKCanvas canvas)
        {
            var pose = scene.Pose;
            canvas.Translate(Beyond + pose.X, Extra / 2 + pose.Y);
            canvas.RotateDegrees(pose.Turn + Turn);
            canvas.Scale(pose.Scale);
            paint(canvas);
        }
    }
}
