/*
 * Invites a guitar player to a trainer that was not offered before. ConfigureAndShowIfNeeded
 * checks the conditions and hands the star level to ShowNext, which marks the day, picks the first
 * unseen entry of Offers, fills the popup and shows it. The popup can be filled again for another
 * offer, so _offer holds the current entry for the log and for OnYesPressed. Launch has to be set
 * beforehand, or accepting only closes the popup.
 */
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Offers one trainer a day that the player has not been offered yet, once he can play a little.</summary>
public sealed class PromoteTrainerPopup : SmallPopup
{
    /// <summary>
    /// Searched from the top, so the order decides what is offered first: once chords and ear are
    /// marked as seen, melody_riff is next.
    /// </summary>
    private static readonly Offer[] Offers =
    [
        new(LearnType.ChordsTraining, "chords", "DO_YOU_WANT_TO_TRY_CHORDS_TRAINING"),
        new(LearnType.EarTraining, "ear", "DO_YOU_WANT_TO_TRY_EAR_TRAINER"),
        new(LearnType.MelodyRiff, "melody_riff", "DO_YOU_WANT_TO_TRY_MELODY_RIFF"),
        new(LearnType.ScalesTraining, "scales", "DO_YOU_WANT_TO_TRY_SCALES_TRAINING"),
        new(LearnType.NotesMemoryTraining, "fretboard_notes_memory", "DO_YOU_WANT_TO_TRY_FRETBOARD_MEMORY"),
        new(LearnType.RhythmRiff, "rhythm_riff", "DO_YOU_WANT_TO_TRY_RHYTHM_RIFF"),
        new(LearnType.ArpeggioIntervals, "arpeggio_progressions", "DO_YOU_WANT_TO_TRY_ARPEGGIO_PROGRESSIONS"),
        new(LearnType.ChordIntervals, "chord_progressions", "DO_YOU_WANT_TO_TRY_CHORD_PROGRESSIONS"),
    ];

    private readonly EmblemView _emblem = new() { Anchor = Anchor.Fill, Margin = new Edges(0, 0, 0, Look.SpaceRow), ClipRadius = 0 };
    private Offer _offer = Offers[0];

    public PromoteTrainerPopup() : base(new View())
    {
        Picture!.Children = [_emblem];
        Controls =
        [
            new PushButton(Localized.String("PROMOTE_TRAINER_YES", "Try it")) { Clicked = OnYesPressed },
            new QuietButton(Localized.String("PERMISSIONS_POPUP_LATER", "Not now")) { Ground = Ground.Panel, Clicked = OnCloseButtonPressed },
        ];
    }

    /// <summary>Opens a trainer; set by the screen that can.</summary>
    public Action<LearnType>? Launch { get; set; }

    public void ConfigureAndShowIfNeeded()
    {
        // A melody star level of 1 and an assessment level of 2 are just enough.
        if (GameInfo.currentInstrument != Instrument.Guitar || GameInfo.isVirtualGuitarMode
            || VadPlayerPrefs.GetUserStarLevel(false).melody < 1 || VadPlayerPrefs.GetUserAssessmentLevel() < 2
            || VadPlayerPrefs.HasSeenPromoteTrainerToday()) return;
        ShowNext(VadPlayerPrefs.GetUserStarLevel(false).total);
    }

    /// <summary>Counts for today also when every trainer was offered before.</summary>
    internal void ShowNext(int level)
    {
        VadPlayerPrefs.SetHasSeenPromoteTrainerToday(true);
        if (Array.Find(Offers, offer => !VadPlayerPrefs.HasSeenPromoteTrainer(offer.Type.ToString())) is not { } next) return;

        // Set before Log, which builds the event's name from it.
        _offer = next;
        // Marked on showing, not on accepting, so "Not now" uses up the offer too. The enum's name
        // is the stored key; renaming a LearnType would bring its offer back.
        VadPlayerPrefs.SetHasSeenPromoteTrainer(next.Type.ToString(), true);
        _emblem.Trainer = Emblem.Of(next.Type);
        _emblem.Tone = Look.Level(level);
        Title = Localized.String(next.Title);
        var trainer = TrainerItem.Of(next.Type);
        Text = $"{trainer.Name}\n{trainer.About}";
        Log("show");
        ShowAnimated();
    }

    public override void OnCloseButtonPressed()
    {
        Log("closed");
        HideAnimated();
    }

    private void OnYesPressed()
    {
        // Ignores presses while the popup moves, so a second press during the closing can't launch
        // the trainer twice.
        if (isAnimating) return;
        Log("selected");
        HideAnimated();
        Launch?.Invoke(_offer.Type);
    }

    private void Log(string what) => VadFirebase.LogEvent($"try_{_offer.Event}_trainer_{what}");

    private sealed record Offer(LearnType Type, string Event, string Title);
}
