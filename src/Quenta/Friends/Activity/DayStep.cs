using Quenta.Content;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Friends;

/// <summary>A progress step, prepared for display.</summary>
/// <param name="About">The composer of the piece, or the name of the trainer.</param>
/// <param name="Level">0 if unknown.</param>
/// <param name="Mode">Null for the normal mode.</param>
/// <param name="Before">The value before; empty if it isn't shown.</param>
/// <param name="From">The value before, as a fraction of the whole.</param>
internal sealed record DayStep(StepKind Kind, string Title, string About, int Level, Icon? Mode, string Before, string Now, float From, float To, bool IsCompleted, bool IsOnScreen)
{
    /// <summary>Selects the picture of the piece.</summary>
    public string Art { get; private init; } = "";

    public bool IsLevelUp { get; private init; }

    public static DayStep Of(AnnotationScoreProgress made)
    {
        var names = made.type.ToString().Split('_');
        var (name, mode) = (names[0], names.ElementAtOrDefault(1) ?? "");
        var hasDrills = name is "SongDrill" or "Exercise";
        var step = hasDrills ? WholeDrills(made) : made;
        var kind = StepKind.Of(name, (Instrument)step.instr);
        var isLevelUp = name == "LevelUp";
        var (title, about) = isLevelUp ? new SongTitle(LevelUpName(mode, step.instr), "") : SongTitle.Of(NameOf(step.contentId));
        if (about == "" && kind.Trainer != LearnType.Default) about = TrainerItem.Of(kind.Trainer).Name;
        if (step.instr != (int)GameInfo.currentInstrument) about = string.Join(" · ", new[] { about, InstrumentName(step.instr) }.Where(word => word != ""));
        if (title == "") (title, about) = (about, "");
        var (before, now) = kind.Gain(step);
        var catalogue = APIClientSingleton.Instance;
        return new DayStep(
            kind, title, about, isLevelUp ? step.toSeries : catalogue.getLevelByAnnotationId(step.contentId), ModeOf(name, mode), before, now,
            isLevelUp ? 0 : Share(step.fromPercentage), isLevelUp ? 1 : Share(step.toPercentage),
            isLevelUp || (step.toPercentage >= 100 && (!hasDrills || step.toSeries >= step.maxSeries)), step.isVg)
        {
            Art = catalogue.FindAnnotationById(step.contentId, raw: true, original: true) is { } piece ? SongArt.NameOf(piece) : step.contentId,
            IsLevelUp = isLevelUp,
        };
    }

    /// <summary>A player who has started the next drill of a series has completed the one before.</summary>
    private static AnnotationScoreProgress WholeDrills(AnnotationScoreProgress step)
    {
        if (step.toPercentage >= 100 || step.fromSeries >= step.toSeries) return step;
        var whole = step.Clone();
        whole.toPercentage = 100;
        whole.toSeries--;
        return whole;
    }

    /// <summary>A progression is named after its chords; unknown pieces have no name.</summary>
    private static string NameOf(string id)
    {
        if (!id.Contains("progression")) return APIClientSingleton.Instance.getAnnotationName(id);
        if (APIClientSingleton.Instance.FindAnnotationById(id, raw: true, original: true) is null) return "";
        var key = id.Contains(",M,") ? "M" : "m";
        var chords = id[(id.IndexOf("," + key, StringComparison.Ordinal) + 2)..].Replace(".annotation.0", "").Replace("+", "").Replace("-", "");
        return key + chords.Replace(',', ' ');
    }

    private static string LevelUpName(string mode, int instrument)
    {
        var name = Localized.String("TRANSITION_LEVEL_UP_TITLE", "Level Up!");
        return instrument == (int)Instrument.Guitar && mode != "Total" ? $"{name} {Localized.String(mode.ToUpperInvariant(), "")}" : name;
    }

    private static string InstrumentName(int instrument) =>
        instrument == (int)Instrument.Piano ? Localized.String("PIANO", "Piano") : Localized.String("GUITAR", "Guitar");

    private static Icon? ModeOf(string kind, string mode) =>
        Enum.TryParse<GameMode>(mode, out var played) && (played != GameMode.Normal || kind.StartsWith("Song", StringComparison.Ordinal)) ? Icon.Of(played) : null;

    private static float Share(int percentage) => Math.Clamp(percentage / 100f, 0, 1);
}
