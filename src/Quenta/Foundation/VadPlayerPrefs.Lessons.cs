using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The player's progress in lessons and trainers.</summary>
public static partial class VadPlayerPrefs
{
    public static bool HasSeenNotesMemorySlides() => Flag("HasSeenNotesMemorySlides");
    public static void SetHasSeenNotesMemorySlides(bool value) => SetFlag("HasSeenNotesMemorySlides", value);

    public static bool HasSeenEarSlides() => Flag("HasSeenEarSlides");
    public static void SetHasSeenEarSlides(bool value) => SetFlag("HasSeenEarSlides", value);

    public static bool HasSeenIntervalMemorySlides() => Flag("HasSeenIntervalMemorySlides");
    public static void SetHasSeenIntervalMemorySlides(bool value) => SetFlag("HasSeenIntervalMemorySlides", value);

    public static bool HasSeenRiffSlides() => Flag("HasSeenRiffSlides");
    public static void SetHasSeenRiffSlides(bool value) => SetFlag("HasSeenRiffSlides", value);

    public static bool HasSeenRhythmImproviseSlides() => Flag("HasSeenRiffSlidesKey");
    public static void SetHasSeenRhythmImproviseSlides(bool value) => SetFlag("HasSeenRiffSlidesKey", value);

    public static bool HasSeenMelodyImproviseSlides() => Flag("HasSeenMelodyImproviseSlidesKey");
    public static void SetHasSeenMelodyImproviseSlides(bool value) => SetFlag("HasSeenMelodyImproviseSlidesKey", value);

    public static bool HasSeenRiffPlayByEarSlides() => Flag("HasSeenRiffPlayByEarSlidesKey");
    public static void SetHasSeenRiffPlayByEarSlides(bool value) => SetFlag("HasSeenRiffPlayByEarSlidesKey", value);

    /// <summary>Always 0 on a virtual instrument, where players see every slide of a lesson.</summary>
    public static int GetUserSkillLevel() =>
        GameInfo.isVirtualInstrument ? 0 : Device.Settings.GetInt("userSkillLevel");
    public static void SetUserSkillLevel(int value) => Device.Settings.SetInt("userSkillLevel", value);

    /// <summary>Always 0 on the virtual guitar, where everybody starts at the beginning.</summary>
    public static int GetUserAssessmentLevel() => GameInfo.isVirtualGuitarMode ? 0 : StoredAssessmentLevel;

    /// <summary>Never lowers the level.</summary>
    public static void SetUserAssessmentLevel(int newLevel)
    {
        if (newLevel <= StoredAssessmentLevel) return;
        Device.Settings.SetInt("UserAssessmentLevelKey", newLevel);
        SetHasFlushedUserLevelToBackend(false);
    }

    /// <summary>The level on real instruments, whichever is in use.</summary>
    internal static int StoredAssessmentLevel => Device.Settings.GetInt("UserAssessmentLevelKey");

    /// <summary>How many pages the player has seen of an unfinished lesson; only the latest lesson is remembered.</summary>
    /// <param name="lesson">Identifies the lesson and its pages, which differ between instruments.</param>
    public static int GetPagesSeen(string lesson) => Device.Settings.GetString("LessonLeft") == lesson ? Device.Settings.GetInt("LessonLeftPages") : 0;
    public static void SetPagesSeen(string lesson, int pages)
    {
        Device.Settings.SetString("LessonLeft", lesson);
        Device.Settings.SetInt("LessonLeftPages", pages);
    }

    /// <summary>The next challenge on the current course map.</summary>
    public static string GetCurrentHeroesJourneyChallenge() =>
        // Older versions stored the place on the on-screen piano's course under the on-screen guitar's key.
        Device.Settings.GetString(GetCurrentHeosJourneyChallengeKey(), GameInfo.isVirtualPianoMode ? Device.Settings.GetString("CurrentHeosJourneyChallenge_vg") : "");
    public static void SetCurrentHeroesJourneyChallenge(string challengeId) =>
        Device.Settings.SetString(GetCurrentHeosJourneyChallengeKey(), challengeId);

    private static string GetCurrentHeosJourneyChallengeKey() =>
        "CurrentHeosJourneyChallenge" + (GameInfo.isVirtualInstrument ? "_vg" : "_rg") + (GameInfo.currentInstrument == Instrument.Piano ? "_piano" : "");
}
