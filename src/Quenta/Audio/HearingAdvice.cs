using Quenta.Foundation;

namespace Quenta.Audio;

/// <summary>Tells the player what the program hears, and what to do.</summary>
internal readonly record struct HearingAdvice(string What, string How)
{
    /// <summary>Half a semitone, in cents.</summary>
    private const double Little = 50;

    /// <summary>What to do if nothing can be heard; null if the microphone works.</summary>
    public static HearingAdvice? ForMicrophone => AudioController.Microphone switch
    {
        MicrophoneState.Missing => new(Localized.String("TUNER_NO_MICROPHONE", "No microphone."), Localized.String("TUNER_NO_MICROPHONE_HELP", "Plug one in, or allow access in your system settings.")),
        MicrophoneState.Silent => new(Localized.String("MICROPHONE_SILENT", "The microphone is silent."), Localized.String("MICROPHONE_SILENT_HELP", "Unmute it, allow access, or choose another one in your system settings.")),
        _ => null,
    };

    /// <summary>What to do if no note can be heard.</summary>
    public static HearingAdvice ForUnheard(Instrument instrument) => ForMicrophone ?? new(
        Localized.String("NOTHING_HEARD", "Quenta can't hear any notes."),
        instrument == Instrument.Piano
            ? Localized.String("PIANO_UNHEARD", "Turn the piano up and unplug its headphones, or choose another microphone in your system settings.")
            : Localized.String("GUITAR_UNHEARD", "Play louder or closer to the microphone, or choose another one in your system settings."));

    public static HearingAdvice WrongString =>
        new(Localized.String("TUNER_WRONG_STRING", "That's a different string."), Localized.String("TUNER_WRONG_STRING_HELP", "Play the one that is lit."));

    /// <summary>Advice for a tuner that listens for one string only.</summary>
    /// <param name="cents">The distance from the right pitch; null in silence.</param>
    /// <param name="isRight">The pitch is right, and the string only has to keep ringing.</param>
    /// <param name="isOther">The player plays a different string.</param>
    /// <param name="isDoubtful">The pitch is that of a different string, but this one may also be slack.</param>
    public static HearingAdvice For(double? cents, bool isRight, bool isOther, bool isDoubtful)
    {
        if (ForMicrophone is { } help) return help;
        if (isOther) return WrongString;
        return cents is not { } off ? new(Localized.String("TUNER_LISTENS_TO_ONE", "Play the string that is lit."), LetItRing) : isRight ? Right
            // A player who tightens one string and plays another hears no difference, and may break it.
            : isDoubtful ? TooHighOrLow(off) with { How = WrongString.How }
            : TooHighOrLow(off);
    }

    /// <param name="tuner">What the tuner has heard.</param>
    /// <param name="isUnheard">The player has had time to play a string, but none was heard.</param>
    public static HearingAdvice For(TunerRules tuner, bool isUnheard)
    {
        if (ForMicrophone is { } help) return help;
        var isComplete = tuner.Strings.All(each => each.IsInTune);
        if (tuner.Heard is var (heard, cents))
            return tuner.IsRight && heard.IsInTune && isComplete ? new(Localized.String("TUNER_COMPLETE", "Your guitar is in tune."), "")
                : tuner.IsRight && heard.IsInTune ? new(Localized.String("TUNER_IN_TUNE", "In tune."), Localized.String("TUNER_IN_TUNE_HELP", "On to the next one."))
                : tuner.IsRight ? Right : TooHighOrLow(cents);
        if (tuner.Strings.Any(each => each.Wrongness > .3f)) return WrongString;
        if (isComplete) return new(Localized.String("TUNER_COMPLETE", "Your guitar is in tune."), "");
        if (isUnheard) return ForUnheard(Instrument.Guitar);
        return new(tuner.IsAutomatic ? Localized.String("TUNER_LISTENS", "Play a string.") : Localized.String("TUNER_LISTENS_TO_ONE", "Play the string that is lit."), LetItRing);
    }

    public override string ToString() => $"{What} {How}";

    private static HearingAdvice Right => new(Localized.String("TUNER_RIGHT", "That's it."), LetItRing);

    private static HearingAdvice TooHighOrLow(double cents) => cents > 0
        ? new(cents > Little ? Localized.String("TUNER_FAR_TOO_HIGH", "Much too high.") : Localized.String("TUNER_TOO_HIGH", "A little too high."), Localized.String("TUNER_TOO_HIGH_HELP", "Loosen the string slowly."))
        : new(cents < -Little ? Localized.String("TUNER_FAR_TOO_LOW", "Much too low.") : Localized.String("TUNER_TOO_LOW", "A little too low."), Localized.String("TUNER_TOO_LOW_HELP", "Tighten the string slowly."));

    private static string LetItRing => Localized.String("TUNER_LET_RING", "Let it ring.");
}
