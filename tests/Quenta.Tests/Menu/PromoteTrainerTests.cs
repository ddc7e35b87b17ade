/*
 * Shows the trainer popup again and again and accepts what it offers, to check the order of the
 * trainers and that none comes twice. Launch collects the accepted types instead of starting
 * anything.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Menu;

public sealed class PromoteTrainerTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Each_trainer_is_offered_once()
    {
        var launched = new List<LearnType>();
        var popup = _headless.Stage.Scenes.Add(new PromoteTrainerPopup { Launch = launched.Add });
        // Nine rounds for eight trainers: the last call finds nothing left to offer, so the popup
        // stays closed and the click is skipped.
        for (var i = 0; i < 9; i++)
        {
            popup.ShowNext(level: 1);
            if (i == 0) Assert.Equal("Chords training\nHelps you change chords fast", popup.Text);
            _headless.Run(.5);
            if (popup.isShowing) _headless.Click("Try it");
            _headless.Run(.5);
        }
        Assert.Equal(
            [LearnType.ChordsTraining, LearnType.EarTraining, LearnType.MelodyRiff, LearnType.ScalesTraining, LearnType.NotesMemoryTraining, LearnType.RhythmRiff, LearnType.ArpeggioIntervals, LearnType.ChordIntervals],
            launched);
        Assert.True(VadPlayerPrefs.HasSeenPromoteTrainerToday());
    }
}
