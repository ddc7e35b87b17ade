/*
 * Gives a video slide its own title, or else a localized one derived from the file name of its
 * film. The name is tested against known beginnings and fragments, and a general phrase catches
 * the rest, so an unknown film still gets a title.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Titles of films whose slides have none.</summary>
internal static class FilmTitle
{
    public static string Of(LearnSlideVideo slide)
    {
        if (slide.title.Length > 0) return slide.title;
        // Folders are dropped so that StartsWith sees the name itself. The extension stays, and
        // "_lh." and "_rh." need its dot when they end the name.
        var film = Path.GetFileName(slide.videoHref);
        // The first match wins, so narrow tests must stay above wide ones. A name that starts with
        // "learn_pick_up_down" also starts with "learn_pick", and would get the title for
        // downstrokes if those two were swapped. Likewise, "learn_open_e" must come before "open".
        return film switch
        {
            _ when film.StartsWith("learn_open_e") => Localized.String("LEARN_OPEN_E_PLAY_VIDEO", "Watch how string 1 is played"),
            _ when film.Contains("open") => Localized.String("LEARN_ALL_OPEN_PLAY_VIDEO", "Watch how the open strings are played"),
            _ when film.Contains("fretfingers") => Localized.String("LEARN_FRETFINGERS_PLAY_VIDEO", "Watch which finger presses which fret"),
            _ when film.StartsWith("learn_frets") || film.StartsWith("vg_frets") => Localized.String("LEARN_FRETS_PLAY_VIDEO", "Watch how the frets are played"),
            _ when film.StartsWith("learn_ima") => Localized.String("LEARN_IMA_PLAY_VIDEO", "Watch how the three fingers play"),
            _ when film.StartsWith("learn_thumb") => Localized.String("LEARN_THUMB_PLAY_VIDEO", "Watch how the thumb plays"),
            _ when film.StartsWith("learn_pick_up_down") => Localized.String("LEARN_PICK_UP_DOWN_PLAY_VIDEO", "Watch the pick move up and down"),
            _ when film.StartsWith("learn_pick") => Localized.String("LEARN_PICK_DOWN_PLAY_VIDEO", "Watch the pick move down"),
            _ when film.Contains("_lh.") || film.StartsWith("8_5_fingers") => Localized.String("LEARN_LEFT_HAND_PLAY_VIDEO", "Watch how the left hand plays"),
            _ when film.Contains("_rh.") => Localized.String("LEARN_RIGHT_HAND_PLAY_VIDEO", "Watch how the right hand plays"),
            _ when film.Contains("_hands_") => Localized.String("LEARN_BOTH_HANDS_PLAY_VIDEO", "Watch how both hands play"),
            _ => Localized.String("LEARN_PLAY_VIDEO", "Watch how it is played"),
        };
    }
}
