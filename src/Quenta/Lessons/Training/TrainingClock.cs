using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The training time without pauses, and the number of notes played.</summary>
public sealed class TrainingClock : Label
{
    /// <summary>Keeps the values apart.</summary>
    public static readonly TextStyle Spaced = Look.TypeBody with { WordSpacing = .25f };

    private readonly Func<int> _notes;
    private double _start = double.PositiveInfinity;
    private (int Seconds, int Notes) _shown = (-1, -1);

    public TrainingClock(Func<int> notes)
    {
        _notes = notes;
        Style = Spaced;
        Color = Look.TextMuted;
        Wrap = false;
    }

    public int Seconds => (int)Math.Max(0, VadGameTime.TimeWithoutPause() - _start);

    /// <summary>Starts the clock with the first exercise, so that loading and the introduction don't count.</summary>
    public void Start() => _start = Math.Min(_start, VadGameTime.TimeWithoutPause());

    /// <summary>The text, with highlighted values. Without notes, it has only the time.</summary>
    public static string Tell(int seconds, int notes)
    {
        var time = $"<color=white>{VadStringFormatter.TimeToMinutesAndSeconds(seconds)}</color>";
        return notes > 0
            ? Localized.Format("TRAINING_GO_TIME_SCALES", "Time: <size=125%><b>{0}</b></size>   Notes: <size=125%><b>{1}</b></size>", time, $"<color=white>{notes}</color>")
            : Localized.Format("TRAINING_GO_TIME_IMPROVISE", "Time: <size=125%><b>{0}</b></size>", time);
    }

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        var now = (Seconds, _notes());
        if (now == _shown) return;
        _shown = now;
        Text = Tell(now.Seconds, now.Item2);
    }
}
