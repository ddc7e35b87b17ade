/*
 * Connects a row of eight difficulty heads with a range slider. Pressing a head computes a new
 * range with Press, while the slider reports its own; both end in UpdateDifficulty, which lights
 * the heads and sets the slider. The slider holds the range that Choice reads.
 */
using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Filters songs and chords by a range of difficulties.</summary>
public sealed class SongsFilterPopup : FilterPopup
{
    private const int Hardest = 8;

    private readonly RangeSlider _slider;

    public SongsFilterPopup() : this(new RangeSlider(1, Hardest))
    {
    }

    private SongsFilterPopup(RangeSlider slider) : base(Hardest, Hardest, slider)
    {
        _slider = slider;
        _slider.onValueChanged = UpdateDifficulty;
    }

    public int minDifficulty => _slider.minValue;

    public int maxDifficulty => _slider.maxValue;

    /// <summary>The range after a difficulty was pressed: an end moves there, or the range shrinks to an end that was pressed.</summary>
    public static SongDifficulty Press(SongDifficulty range, int pressed) =>
        pressed > range.max ? range with { max = pressed }
        : pressed < range.min ? range with { min = pressed }
        : pressed == range.min || pressed == range.max ? new SongDifficulty(pressed, pressed)
        : pressed < 5 ? range with { min = pressed }
        : range with { max = pressed };

    protected override void ShowDifficulty(SongsListFilterInfo filterInfo) => UpdateDifficulty(filterInfo.difficulty.min, filterInfo.difficulty.max);

    protected override void PressDifficulty(int difficulty)
    {
        // From a range of 3 to 6, pressing 7 gives 3 to 7, 2 gives 2 to 6, 3 gives only 3, 4 gives
        // 4 to 6, and 5 gives 3 to 5.
        var range = Press(new SongDifficulty(minDifficulty, maxDifficulty), difficulty);
        UpdateDifficulty(range.min, range.max);
    }

    protected override SongsListFilterInfo Choice(SongsListFilterInfo old) =>
        new(Playstyle, new SongDifficulty(minDifficulty, maxDifficulty), AllFrets, old.levelUpDifficulty);

    private void UpdateDifficulty(int min, int max)
    {
        Light(min, max);
        // An end outside 1 to 8 becomes the limit on its side: a min of 0 becomes 1, a max of 12
        // becomes 8.
        _slider.SetValue(min is >= 1 and <= Hardest ? min : 1, max is >= 1 and <= Hardest ? max : Hardest);
    }
}
