/*
 * Chooses two short texts, the state and the advice, from the tuner's current state. It stores
 * nothing, so the answer depends only on the moment of the call.
 */
using Quenta.Foundation;

namespace Quenta.Audio;

/// <summary>What the tuner tells the player: how it stands, and what to do.</summary>
internal static class TunerAdvice
{
    /// <summary>Cents within which a string gets better while it rings.</summary>
    private const double Right = 7;

    /// <summary>
    /// The first match wins, so a missing microphone hides all else, and a wrong string is
    /// mentioned only while nothing is heard.
    /// </summary>
    public static (string What, string How) For(TunerRules tuner)
    {
        if (AudioController.Microphone == MicrophoneState.Missing) return Text("NO_MICROPHONE", "No microphone.", "Plug one in, or allow it in the system's settings.");
        if (tuner.Heard is not var (heard, cents))
            return tuner.Strings.Any(each => each.Wrongness > .3f) ? Text("WRONG_STRING", "That is another string.", "Play the one that is lit.")
                : tuner.IsAutomatic ? Text("LISTENS", "Play a string.", "Let it ring.")
                : Text("LISTENS_TO_ONE", "Play the string that is lit.", "Let it ring.");
        // Both limits are exclusive: exactly 7 or -7 cents still counts as right.
        if (cents > Right) return Text("TOO_HIGH", "A little too high.", "Loosen the string slowly.");
        if (cents < -Right) return Text("TOO_LOW", "A little too low.", "Tighten the string slowly.");
        return heard.IsInTune ? Text("IN_TUNE", "In tune.", "On to the next one.") : Text("RIGHT", "That's it.", "Let it ring.");
    }

    /// <summary>
    /// The key TOO_HIGH, for example, becomes TUNER_TOO_HIGH and TUNER_TOO_HIGH_HELP.
    /// </summary>
    private static (string, string) Text(string key, string what, string how) =>
        (Localized.String("TUNER_" + key, what), Localized.String($"TUNER_{key}_HELP", how));
}
