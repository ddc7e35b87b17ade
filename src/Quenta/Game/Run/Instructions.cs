/*
 * Maps a run's setup to one voice path, by piece ID or, when playing by heart, by a stored flag.
 * Asking can set that flag, so call it once per run: a second call may return an empty string.
 */
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Spoken instructions before some riffs.</summary>
internal static class Instructions
{
    private const string ByHeart = "common/voices/guitar_piano_memorise.mp3";

    private static readonly Dictionary<string, string> Voices = new()
    {
        ["song.2267.annotation.0.drill.0"] = "common/voices/piano_lesson_game_canon_timing.mp3",
        ["song.2267.annotation.0"] = "voices/piano_lesson_game_3_finger_go.mp3",
        ["song.2266.annotation.0.drill.0"] = "common/voices/piano_lesson_game_canon_timing_reminder.mp3",
        ["song.2657.annotation.0.drill.0"] = "common/voices/piano_lesson_game_canon_timing.mp3",
        ["song.2818.annotation.0.drill.0"] = "common/voices/piano_lesson_game_canon_timing_reminder.mp3",
    };

    /// <summary>Empty for most pieces. Players on the course are told once how to learn by heart.</summary>
    public static string For(RunSetup setup)
    {
        if (!setup.IsRiff) return "";
        // Only exact IDs match: "song.2657.annotation.0.drill.0" has a voice,
        // "song.2657.annotation.0" has none.
        if (!setup.IsByHeart) return Voices.GetValueOrDefault(setup.Piece.Id, "");
        if (!NavigationInfo.LetsGo || VadPlayerPrefs.HasHeardMemoryVoice()) return "";
        // Counts as heard from here on, whether or not the caller plays it.
        VadPlayerPrefs.SetHasHeardMemoryVoice(true);
        return ByHeart;
    }
}
