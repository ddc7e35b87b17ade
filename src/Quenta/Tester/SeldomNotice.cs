/*
 * Makes two kinds of notices with the means of PassingNotice, each as a coroutine for the caller
 * to run. ShowSpeed brings in a ring and then counts the percentage in it, and ShowAchievement
 * chooses picture and praise by mode.
 */
using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Notices that normal play never shows.</summary>
internal sealed class SeldomNotice : PassingNotice
{
    public static readonly GameMode[] Achievements = [GameMode.Mastery, GameMode.Normal, GameMode.Speed, GameMode.SuperSpeed, GameMode.Memory, GameMode.Insanity];

    private const float TimeToCount = .5f;
    private const float Thickness = 14;

    /// <summary>Animates the tempo from one percentage to another.</summary>
    public IEnumerator ShowSpeed(int from, int to)
    {
        var percent = new Label("", Look.TypeTitle) { Anchor = Anchor.Middle };
        var ring = new Ring(Look.SizeNoticePicture, Thickness) { Tone = Look.String, Children = [percent] };
        // Gives the ring and its label the starting value, so that they aren't empty while the
        // notice comes in; the count itself starts after that.
        Count(0);
        yield return Show(new Notice(Look.String, ring, to < from ? Localized.String("SLOW_DOWN", "Slow down... ") : Localized.String("SPEED_UP", "Speed up... ")));
        yield return Tween.Run(TimeToCount, Count, Ease.SmoothStep, ring);

        void Count(float t)
        {
            // Halfway from 80 to 85 this is 82.5, so the ring stands at .825 and the text, rounded
            // up, says 83%. When slowing down, the difference is negative and the same line counts
            // downward.
            var speed = from + (to - from) * t;
            ring.Value = speed / 100;
            percent.Text = $"{(int)MathF.Ceiling(speed)}%";
        }
    }

    /// <summary>Announces that a song is complete in a mode, or perfect in the normal one.</summary>
    public IEnumerator ShowAchievement(string song, GameMode mode)
    {
        // Without a yield in this method, picture and text are made at the call itself, whereas
        // ShowSpeed does nothing until its coroutine runs.
        var picture = new ShiningIcon(mode == GameMode.Normal ? Icon.Star : Icon.Of(mode), Look.Gold);
        var praise = mode switch
        {
            GameMode.Normal => Localized.String("SONG_PERFECTED", "Perfected!"),
            GameMode.Mastery => Localized.String("SONG_MASTERED", "Mastered!"),
            GameMode.SuperSpeed => Localized.String("SONG_MAXIMUM_SPEED", "Maximum Speed!"),
            _ => GameModes.NameOf(mode),
        };
        return ShowWon(new Notice(Look.Gold, picture, praise, RichText.Escape(SongTitle.Of(song).Title)), picture);
    }
}
