using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>A difficulty as a number in its colour, perhaps with its name.</summary>
public sealed class DifficultyIndicator : Label
{
    private int _difficulty = 1;
    private bool _isLit = true;

    public DifficultyIndicator() : base("1", Look.TypeHeading)
    {
        Wrap = false;
        Paint();
    }

    public void SetDifficulty(int diff, bool showLevelName = false)
    {
        _difficulty = diff;
        Text = showLevelName ? $"{diff}. {Localized.String("PIANO_SKILLDESCRIPTION_" + (diff - 1))}" : diff.ToString();
        Paint();
    }

    /// <summary>Grey while it is off.</summary>
    public void SetActive(bool active)
    {
        _isLit = active;
        Paint();
    }

    private void Paint() => Color = Look.Level(_isLit ? _difficulty : -1);
}

/// <summary>A range of difficulties; one number where both ends are the same.</summary>
public sealed class DifficultyRangeView : Row
{
    private readonly DifficultyIndicator _min = new();
    private readonly Label _dash = new("–", Look.TypeHeading) { Color = Look.TextMuted };
    private readonly DifficultyIndicator _max = new();

    public DifficultyRangeView()
    {
        Gap = Look.SpaceHair;
        Children = [_min, _dash, _max];
    }

    public void UpdateRange(int min, int max)
    {
        _min.SetDifficulty(min);
        _max.SetDifficulty(max);
        _dash.Active = _max.Active = min != max;
    }
}
