/*
 * Picks a trainer for the player when the popup is built and offers it when asked. The field
 * initializer takes the first entry of Offers not marked as seen, and the constructor fills the
 * popup from it. The caller checks IsWanted, then builds the popup and calls Ask, which marks the
 * day and the trainer before showing. If nothing is left, _offer is null, the popup stays empty
 * and Ask shows nothing. Accepting passes the trainer to the train callback.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Offers a trainer that the player hasn't tried yet, at most one a day, and not to beginners.</summary>
public sealed class PromoteTrainerPopup : SmallPopup
{
    /// <summary>In the order in which they are offered.</summary>
    private static readonly Offer[] Offers =
    [
        new(LearnType.ChordsTraining, "chords", () => Localized.String("DO_YOU_WANT_TO_TRY_CHORDS_TRAINING", "Do you want to try the Chords trainer?")),
        new(LearnType.EarTraining, "ear", () => Localized.String("DO_YOU_WANT_TO_TRY_EAR_TRAINER", "Do you want to try the Ear trainer?")),
        new(LearnType.MelodyRiff, "melody_riff", () => Localized.String("DO_YOU_WANT_TO_TRY_MELODY_RIFF", "Do you want to try the Melody riff trainer?")),
        new(LearnType.ScalesTraining, "scales", () => Localized.String("DO_YOU_WANT_TO_TRY_SCALES_TRAINING", "Do you want to try the Scales trainer?")),
        new(LearnType.NotesMemoryTraining, "fretboard_notes_memory", () => Localized.String("DO_YOU_WANT_TO_TRY_FRETBOARD_MEMORY", "Do you want to try the Fretboard memory trainer?")),
        new(LearnType.RhythmRiff, "rhythm_riff", () => Localized.String("DO_YOU_WANT_TO_TRY_RHYTHM_RIFF", "Do you want to try the Rhythm riff trainer?")),
        new(LearnType.ArpeggioIntervals, "arpeggio_progressions", () => Localized.String("DO_YOU_WANT_TO_TRY_ARPEGGIO_PROGRESSIONS", "Do you want to try the Arpeggio progressions trainer?")),
        new(LearnType.ChordIntervals, "chord_progressions", () => Localized.String("DO_YOU_WANT_TO_TRY_CHORD_PROGRESSIONS", "Do you want to try the Chord progressions trainer?")),
    ];

    /// <summary>
    /// Initialized before the constructor's body, which relies on it. The enum's name is the stored
    /// key, so a renamed LearnType would be offered again.
    /// </summary>
    private readonly Offer? _offer = Array.Find(Offers, offer => !VadPlayerPrefs.HasSeenPromoteTrainer(offer.Type.ToString()));

    public PromoteTrainerPopup(Action<TrainerItem> train) : base(new View())
    {
        // Without an offer there are no texts or buttons; Ask returns before showing such a popup.
        if (_offer is null) return;
        var trainer = TrainerItem.Of(_offer.Type);
        Picture!.Children = [new EmblemView { Anchor = Anchor.Fill, Margin = new Edges(0, 0, 0, Look.SpaceRow), ClipRadius = 0, Trainer = TrainerLook.Of(_offer.Type).Emblem, Tone = Look.Level(VadPlayerPrefs.GetUserStarLevel().total) }];
        Title = _offer.Question();
        Text = $"{trainer.Name}\n{trainer.About}";
        Controls =
        [
            new PushButton(Localized.String("PROMOTE_TRAINER_YES", "Try it"))
            {
                Clicked = () =>
                {
                    // A second press while the popup closes would otherwise start the trainer
                    // twice.
                    if (isAnimating) return;
                    Log("selected");
                    HideAnimated();
                    train(trainer);
                },
            },
            new QuietButton(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    public static bool IsWanted =>
        GameInfo.currentInstrument == Instrument.Guitar && !GameInfo.isVirtualGuitarMode && !VadPlayerPrefs.HasSeenPromoteTrainerToday()
        && VadPlayerPrefs.GetUserAssessmentLevel() >= 2 && VadPlayerPrefs.GetUserStarLevel().melody >= 1;

    /// <summary>Counts as today's offer even if there is nothing left to offer.</summary>
    public void Ask()
    {
        VadPlayerPrefs.SetHasSeenPromoteTrainerToday(true);
        if (_offer is null) return;
        // Marked on showing, so "Not now" uses up this trainer as well.
        VadPlayerPrefs.SetHasSeenPromoteTrainer(_offer.Type.ToString(), true);
        Log("show");
        ShowAnimated();
    }

    public override void OnCloseButtonPressed()
    {
        Log("closed");
        HideAnimated();
    }

    /// <summary>
    /// Needs an offer: Ask logs only after its null check, and the buttons exist only with one. An
    /// accepted chords offer logs try_chords_trainer_show, then try_chords_trainer_selected.
    /// </summary>
    private void Log(string what) => VadFirebase.LogEvent($"try_{_offer!.Event}_trainer_{what}");

    /// <summary>
    /// Question is a function, so the text is looked up when a popup is built rather than when the
    /// static table is.
    /// </summary>
    private sealed record Offer(LearnType Type, string Event, Func<string> Question);
}
