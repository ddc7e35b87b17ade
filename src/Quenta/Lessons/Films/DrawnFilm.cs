using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A scene that is drawn while it plays, in sync with its sound.</summary>
internal abstract class DrawnFilm(AudioClip sound) : IFilm
{
    /// <summary>The size of the player's screen.</summary>
    protected const float Wide = 832;
    protected const float High = 468;

    private const float Moon = 84;

    private static readonly Surface Shine = new(Look.LightWarm, Look.LightWarmFoot) { Radius = Look.RadiusRound, Glow = Look.GlowWide(Look.LightWarm) };

    // Create the scene when it is first shown, because views belong to the main thread.
    public View Picture => field ??= new View
    {
        Anchor = Anchor.Fill, Overflow = 0,
        Children =
        [
            new View
            {
                Anchor = Anchor.Fill, Cached = true, Overflow = 0,
                Children = [new View { Anchor = Anchor.Fill, Background = new Surface(Look.GroundSky, Look.GroundHillFar) }, new Stars(40, 10, 400), new View { X = MoonX, Y = 44, Width = Moon, Height = Moon, Background = Shine }],
            },
            MakeScene(),
        ],
    };

    public float Length => Sound!.Length;

    public AudioClip? Sound { get; } = sound;

    protected virtual float MoonX => 56;

    public abstract void Show(double second);

    public void Dispose()
    {
    }

    protected abstract View MakeScene();
}
