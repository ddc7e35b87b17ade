/*
 * Lets the player pick a skill level from four moons that lie along a rising ridge. Ridge is the
 * shared curve: it places the moons, shapes the colored hill and, shifted, the far hill. The
 * constructor builds the scene and the moons, and Appear lets them rise one after another. A click
 * goes through Select, which logs the level before handing it to onFinishedSelection.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tutorial;

/// <summary>Asks how well the player plays. The answers are moons that get fuller as the course rises; one click continues.</summary>
public sealed class TutorialSkillController : TutorialPage
{
    /// <summary>
    /// The middle of the first moon. With the distance below, the middles lie at 192, 490, 788 and
    /// 1086.
    /// </summary>
    private const float FirstX = 192;
    private const float Between = 298;
    private const float TimeBetween = .08f;

    /// <summary>The moons wait until the words are nearly in place.</summary>
    private const float TimeToFirst = .2f;
    private const float Rise = 90;

    private readonly SkillMoon[] _moons;

    public TutorialSkillController()
    {
        Landscape = new View
        {
            Anchor = Anchor.Fill, Overflow = 0, Cached = true,
            Children =
            [
                new Stars(110, 16, 460) { Hidden = (x, y) => (x < 520 && y is > 110 and < 240) || (x < 110 && y < 90) },
                new Hill(x => Ridge(x) - 46 - 18 * MathF.Sin(x * .006f + 1), Look.GroundHillFar, Look.GroundSky),
                new ColoredHill(),
            ],
        };
        // Listed by rising level and so from left to right; the arrow keys and the delays in
        // Appear rely on this order.
        _moons =
        [
            Moon(TutorialSkillLevel.NeverPlayed, .16f, Localized.String("ONBOARDING_SKILL_NEVER", "Never played"), Localized.String("ONBOARDING_SKILL_NEVER_HELP", "This is my first time")),
            Moon(TutorialSkillLevel.Beginner, .5f, Localized.String("ONBOARDING_SKILL_BEGINNER", "Beginner"), Localized.String("ONBOARDING_SKILL_BEGINNER_HELP", "I know a few chords")),
            Moon(TutorialSkillLevel.Intermediate, .8f, Localized.String("ONBOARDING_SKILL_INTERMEDIATE", "Intermediate"), Localized.String("ONBOARDING_SKILL_INTERMEDIATE_HELP", "I play some songs")),
            Moon(TutorialSkillLevel.Pro, 1, Localized.String("ONBOARDING_SKILL_PRO", "Pro"), Localized.String("ONBOARDING_SKILL_PRO_HELP", "I play what I like")),
        ];
        Children =
        [
            Question(Localized.String("ONBOARDING_SKILL_TITLE", "How well do you play?"), 460),
            // The moons lie on the ridge, wherever that is on a larger screen.
            new View { Anchor = Anchor.Bottom, Width = Stage.DesignSize.Width, Height = Stage.DesignSize.Height, Children = _moons },
        ];
    }

    public Action<TutorialSkillLevel>? onFinishedSelection { get; set; }

    public override void Appear()
    {
        // Each moon starts 90 too low and invisible, then moves to its place. The delays are .2,
        // .28, .36 and .44 seconds.
        foreach (var (i, moon) in _moons.Index())
        {
            (moon.Offset, moon.Alpha) = (new(0, Rise), 0);
            Tween.Move(moon, default, Look.TimeScene).After(TimeToFirst + i * TimeBetween);
            Tween.Fade(moon, 1, Look.TimeMove).After(TimeToFirst + i * TimeBetween);
        }
    }

    /// <summary>
    /// Replaces the up and down handling of the base page. Without a focused moon, either key picks
    /// the first; at both ends the focus stays where it is.
    /// </summary>
    protected override bool OnKey(KeyPress key)
    {
        if (key.Key is not (Key.Left or Key.Right)) return false;
        var at = Array.FindIndex(_moons, static moon => moon.HasFocus);
        var next = at < 0 ? 0 : Math.Clamp(at + (key.Key == Key.Left ? -1 : 1), 0, _moons.Length - 1);
        Stage!.Focus(_moons[next], byKeyboard: true);
        return true;
    }

    /// <summary>
    /// The height of the ridge, where smaller is higher. The cubic term eases from 0 to 1 over the
    /// design width, so the ridge climbs from 512 to 298, level at both ends; in the middle it is
    /// 512 - 107 = 405. A wave of up to 10 is laid over that.
    /// </summary>
    private static float Ridge(float x)
    {
        var t = x / Stage.DesignSize.Width;
        return 512 - 214 * t * t * (3 - 2 * t) - 10 * MathF.Sin(x * .0105f);
    }

    private SkillMoon Moon(TutorialSkillLevel level, float lit, string name, string about)
    {
        // The level's number is the place in the row: Intermediate is 2, so 192 + 2 * 298 = 788.
        // Half the width and the space above are then taken off, so that the middle of the moon
        // sits on the ridge.
        var x = FirstX + (int)level * Between;
        return new SkillMoon(lit, name, about) { X = x - SkillMoon.Wide / 2, Y = Ridge(x) - SkillMoon.Above, Clicked = () => Select(level) };
    }

    private void Select(TutorialSkillLevel level)
    {
        var number = ((int)level).ToString();
        VadFirebase.LogEvent("tutorial_select_skill_level", "skill_level", number);
        VadFirebase.SetUserProperty("user_skill_level", number);
        onFinishedSelection?.Invoke(level);
    }

    /// <summary>The hill of the course, with the color of each level.</summary>
    private sealed class ColoredHill : SceneryLayer
    {
        protected override void Draw(SKCanvas canvas)
        {
            // Starts 2 outside the left edge and ends 4 outside the right, so the upright sides of
            // the stroke below, 4 wide, stay out of view.
            using var crest = new SKPathBuilder();
            crest.MoveTo(-2, Size.Height);
            // Takes Beyond off to get the ridge's own x. The clamp keeps the crest level outside
            // the design width, where the curve isn't meant to go on.
            for (var x = -2f; x < Size.Width + 4; x += 4) crest.LineTo(x, Ridge(Math.Clamp(x - Beyond, 0, Stage.DesignSize.Width)) + Extra);
            crest.LineTo(Size.Width + 4, Size.Height);
            using var hill = crest.Detach();
            // Four evenly spread colors from the first moon to the last, 3 * 298 apart, put each
            // level's color exactly under its moon. Look.Level is asked for 1 to 4, while the enum
            // counts from 0.
            using var levels = SKShader.CreateLinearGradient(new SKPoint(Beyond + FirstX, 0), new SKPoint(Beyond + FirstX + 3 * Between, 0),
                [.. Enumerable.Range(1, 4).Select(level => Look.Blend(Look.Level(level), Look.GroundHillFar, .54f))], SKShaderTileMode.Clamp);
            using var dusk = SKShader.CreateLinearGradient(new SKPoint(0, Extra + 290), new SKPoint(0, Extra + 634),
                [Look.GroundDeep.WithAlpha(26), Look.GroundDeep], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = levels };
            canvas.DrawPath(hill, paint);
            // The same shape is filled again with a shade that is nearly clear at the top and
            // opaque at the bottom, so the level colors show mostly near the crest.
            paint.Shader = dusk;
            canvas.DrawPath(hill, paint);
            paint.Shader = null;
            paint.Color = Look.String;
            paint.IsStroke = true;
            paint.StrokeWidth = 4;
            canvas.DrawPath(hill, paint);
        }
    }
}
