/*
 * Announces a special kind of lesson with a shining icon above one localized word. Each public
 * method only picks the word and icon, and hands back the enumerator from Show for the caller to
 * run.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Announces that a lesson is about hearing, memory or theory.</summary>
public sealed class SpecialModeTransition : PassingNotice
{
    public IEnumerator ShowHearingTransition() => Show(Localized.String("HEARING", "Hearing"), Icon.Ear);

    public IEnumerator ShowMemoryTransition() => Show(Localized.String("MEMORY", "Memory"), Icon.Brain);

    public IEnumerator ShowTheoryTransition() => Show(Localized.String("THEORY", "Theory"), Icon.BookOpenText);

    public IEnumerator ShowMelodyTransition() => Show(Localized.String("MELODY", "Melody"), Icon.MusicNote);

    public IEnumerator ShowRhythmTransition() => Show(Localized.String("RHYTHM", "Rhythm"), Icon.Metronome);

    private IEnumerator Show(string text, Icon icon)
    {
        // The notice and ShowWon must get the same instance, or ShowWon would work on an icon that
        // isn't in the notice.
        var picture = new ShiningIcon(icon, Look.String);
        return ShowWon(new Notice(Look.String, picture, text), picture);
    }
}
