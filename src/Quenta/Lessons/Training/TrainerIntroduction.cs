/*
 * Picks at most one set of explanatory pictures for a trainer and mode, and turns it into slides
 * if the player hasn't seen that set. Each set carries the functions that read and write its own
 * flag in VadPlayerPrefs, so the sets are remembered independently of each other. TrainerRun calls
 * Take once no exercise has been chosen yet, and puts the slides ahead of those of the first
 * exercise. The flag is set when the slides are taken, not when they have been shown.
 */
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Pictures that explain a trainer once, before its first exercise.</summary>
internal static class TrainerIntroduction
{
    /// <summary>
    /// The preference methods are passed, not called, so the flag is read anew at each Take and not
    /// just once when this class is initialized.
    /// </summary>
    private static readonly Introduction Notes = new(VadPlayerPrefs.HasSeenNotesMemorySlides, VadPlayerPrefs.SetHasSeenNotesMemorySlides,
    [
        new("fretboard_1", "LEARN_FRETBOARD_1", "Fretboard memory: notes"),
        new("fretboard_2", "LEARN_FRETBOARD_2", "This is note A", "fretboard_memory_notes_1"),
        new("fretboard_3", "LEARN_FRETBOARD_3", "This is note B", "fretboard_memory_notes_2"),
        new("fretboard_4", "LEARN_FRETBOARD_4", "This is note C", "fretboard_memory_notes_3"),
        new("fretboard_5", "LEARN_FRETBOARD_5", "Do you remember where A is?", "fretboard_memory_notes_4"),
    ]);

    /// <summary>
    /// Replaces Notes when the same type of trainer runs in the Intervals mode. With its own flag,
    /// it still appears for a player who has already seen Notes.
    /// </summary>
    private static readonly Introduction Intervals = new(VadPlayerPrefs.HasSeenIntervalMemorySlides, VadPlayerPrefs.SetHasSeenIntervalMemorySlides,
    [
        new("fretboard_interval_1", "LEARN_FRETBOARD_INTERVAL_1", "Fretboard memory: intervals"),
        new("fretboard_interval_2", "LEARN_FRETBOARD_INTERVAL_2", "This is scale degree I", "fretboard_memory_interval_1"),
        new("fretboard_interval_3", "LEARN_FRETBOARD_INTERVAL_3", "This is scale degree II", "fretboard_memory_interval_2"),
        new("fretboard_interval_4", "LEARN_FRETBOARD_INTERVAL_4", "This is scale degree III", "fretboard_memory_interval_3"),
        new("fretboard_interval_5", "LEARN_FRETBOARD_INTERVAL_5", "Do you remember where I is?", "fretboard_memory_interval_4"),
    ]);

    private static readonly Introduction Ear = new(VadPlayerPrefs.HasSeenEarSlides, VadPlayerPrefs.SetHasSeenEarSlides,
    [
        new("ear_1", "LEARN_EAR_1", "Ear training"),
        new("ear_2", "LEARN_EAR_2", "You will hear one of the marked notes play", "ear_trainier_1"),
        new("ear_3", "LEARN_EAR_3", "Tap this button if you need to hear it again", "ear_trainier_2"),
        new("ear_4", "SELECT_PLAY_MODE_EAR_HELP", "You hear a note and find it on the neck.", "ear_trainier_3"),
    ]);

    /// <summary>
    /// The voice contains a slash, so ToSlide uses it as the whole path. The words carry their own
    /// color tags, one for each verdict on timing.
    /// </summary>
    private static readonly Introduction Timing = new(VadPlayerPrefs.HasSeenRiffSlides, VadPlayerPrefs.SetHasSeenRiffSlides,
    [
        new("timing", "LEARN_TIMING",
            "<color=#7676E4>A little early</color> — <color=#38E49E>Great</color> — <color=#E47676>A little late</color> — <color=red>Miss</color>", "voices/guitar_riff_mode_timing.mp3"),
    ]);

    /// <summary>
    /// These pictures have no voice, so their slides get an empty voiceHref.
    /// </summary>
    private static readonly Introduction RhythmImprovise = new(VadPlayerPrefs.HasSeenRhythmImproviseSlides, VadPlayerPrefs.SetHasSeenRhythmImproviseSlides,
    [
        new("learn_rhythm_improvise_1", "LEARN_RHYTHM_IMPROVISE_1", "Rhythm improvisation - find your own rhythm"),
        new("learn_rhythm_improvise_2", "LEARN_RHYTHM_IMPROVISE_2", "First get familiarised with the chords to play"),
        new("learn_rhythm_improvise_3", "LEARN_RHYTHM_IMPROVISE_3", "Once the music starts, play the given chords and find your own rhythm"),
    ]);

    private static readonly Introduction MelodyImprovise = new(VadPlayerPrefs.HasSeenMelodyImproviseSlides, VadPlayerPrefs.SetHasSeenMelodyImproviseSlides,
    [
        new("learn_melody_improvise_1", "LEARN_MELODY_IMPROVISE_1", "Melody improvisation - find your own music"),
        new("learn_melody_improvise_2", "LEARN_MELODY_IMPROVISE_2", "First get familiarised with the recommended notes"),
        new("learn_melody_improvise_3", "LEARN_MELODY_IMPROVISE_3", "Once the music starts, try different notes and find your own music"),
    ]);

    /// <summary>
    /// The names of the pictures are numbered differently from their keys: the second picture is
    /// by_ear1, while its key ends in 2. Names go into the image path as they stand, so renumbering
    /// them here would request other images.
    /// </summary>
    private static readonly Introduction ByEar = new(VadPlayerPrefs.HasSeenRiffPlayByEarSlides, VadPlayerPrefs.SetHasSeenRiffPlayByEarSlides,
    [
        new("by_ear_1", "LEARN_RIFF_PLAY_BY_EAR_1", "Play by ear - learn to play what you hear.", "play_by_ear_1"),
        new("by_ear1", "LEARN_RIFF_PLAY_BY_EAR_2", "All notes will be hidden, you have to listen.", "play_by_ear_2"),
        new("by_ear2", "LEARN_RIFF_PLAY_BY_EAR_3", "Find the notes on your guitar, tap “Go” when you are ready.", "play_by_ear_3"),
    ]);

    /// <summary>Returns the pictures that the player hasn't seen yet, and marks them as seen.</summary>
    public static IEnumerable<LearnSlide> Take(TrainerItem trainer, GameMode mode)
    {
        // The mode is decided before the type. Improvising therefore gets its own pictures
        // whatever the trainer's type, and a riff trainer in PlayByEar gets ByEar instead of
        // Timing. PlayByEar with a trainer that isn't a riff falls through to the type, so ear
        // training still gets Ear. The condition on the virtual guitar applies to both riff types;
        // on a virtual guitar they end at null, without an introduction.
        var introduction = mode switch
        {
            GameMode.PlayByEar when trainer.IsRiff => ByEar,
            GameMode.Improvise => trainer.HasChords ? RhythmImprovise : MelodyImprovise,
            _ => trainer.Type switch
            {
                LearnType.NotesMemoryTraining => mode == GameMode.Intervals ? Intervals : Notes,
                LearnType.EarTraining => Ear,
                // These colors only show the timing on a real guitar.
                LearnType.RhythmRiff or LearnType.MelodyRiff when !GameInfo.isVirtualGuitarMode => Timing,
                _ => null,
            },
        };
        if (introduction is null || introduction.IsSeen()) return [];
        // Take isn't an iterator, so the flag is set during the call, even if the result is never
        // enumerated. A player who leaves at the first picture won't get the set again.
        introduction.SetSeen(true);
        // Select is lazy: each enumeration would create new slides. TrainerRun copies them into a
        // list once and then sets their index there, so a caller that enumerated again would get
        // slides without it.
        return introduction.Pictures.Select(picture => picture.ToSlide());
    }

    /// <summary>
    /// Take reads IsSeen before it calls SetSeen; in the opposite order, no set would ever be
    /// returned.
    /// </summary>
    private sealed record Introduction(Func<bool> IsSeen, Action<bool> SetSeen, Picture[] Pictures);

    /// <param name="Voice">The end of the recording's name, or its whole path.</param>
    private sealed record Picture(string Name, string Key, string Words, string Voice = "")
    {
        /// <summary>
        /// The voice has three cases. An empty one stays empty, one with a slash is kept unchanged,
        /// and any other is completed: play_by_ear_1 becomes voices/guitar_piano_play_by_ear_1.mp3.
        /// A bare file name without a slash would thus get the prefix and a second extension.
        /// </summary>
        public LearnSlideStaticInfo ToSlide() => new()
        {
            imagePngPath = $"/{Name}.png",
            title = Localized.String(Key, Words),
            voiceHref = Voice.Length == 0 || Voice.Contains('/') ? Voice : $"voices/guitar_piano_{Voice}.mp3",
        };
    }
}
