/*
 * Announces a level without darkening the page: Animate hides what is left of an earlier run,
 * builds new content, and then plays the sound, shows, waits and hides in turn.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Shows a newly reached level on a star in the level's color.</summary>
public sealed class UserLevelStar : VadPopup
{
    private readonly AudioSource _source;
    private readonly AudioClip? _sound = Sounds.Read("sounds/effects/level-up.ogg");

    public UserLevelStar()
    {
        Backdrop = null;
        _source = Own(new AudioSource());
        // Animate begins with Hide, which needs a ContentView.
        SetTransitionTexts(new UserLevel());
    }

    /// <summary>How long it is shown.</summary>
    public Func<double, Wait> Reading { private get; set; } = Wait.Seconds;

    /// <summary>Shows the star with its sound, then hides it.</summary>
    public IEnumerator Animate(UserLevel toUserLevel)
    {
        // Has to come before the new content, which takes its visibility from isShowing and would
        // otherwise appear before the pause ends. It also calls onHidden, so a full run does that
        // twice.
        Hide();
        SetTransitionTexts(toUserLevel);
        yield return Wait.Seconds(1);
        _source.PlayOneShot(_sound);
        yield return ShowAnimatedCoroutine();
        yield return Reading(3);
        yield return HideAnimatedCoroutine();
    }

    /// <summary>
    /// Replaces the whole content, which destroys the previous star. A total of 0 or less is shown
    /// as a dash.
    /// </summary>
    public void SetTransitionTexts(UserLevel userLevel)
    {
        var tone = Look.Level(userLevel.total);
        var star = new ShiningIcon(Icon.Star, tone);
        star.Add(new Label(userLevel.total > 0 ? userLevel.total.ToString() : "-", Look.TypeTitle) { Anchor = Anchor.Middle, Y = Look.SpaceHair, Color = Look.On(tone) });
        ContentView = new Notice(tone, star, Localized.String("PLAYER_LEVEL", "Player level")) { Anchor = Anchor.Middle };
    }
}
