/*
 * Lets the player choose one level by pressing its head or moving the slider. The slider holds the
 * choice, and the lit head follows it.
 */
using Quenta.Foundation;

namespace Quenta.Ui;

/// <summary>Filters the course by one level.</summary>
public sealed class LevelUpFilterPopup : FilterPopup
{
    private const int Highest = 12;

    private readonly StringSlider _slider;

    public LevelUpFilterPopup() : this(new StringSlider { Min = 1, Max = Highest, Whole = true })
    {
    }

    /// <summary>
    /// Takes the slider as a parameter because the base constructor needs it before the field can
    /// be set. The twelve heads stand in two rows of six.
    /// </summary>
    private LevelUpFilterPopup(StringSlider slider) : base(Highest, Highest / 2, slider)
    {
        _slider = slider;
        _slider.Changed = value => Light((int)value, (int)value);
    }

    public int levelUpDifficulty => (int)_slider.Value;

    protected override void ShowDifficulty(SongsListFilterInfo filterInfo) => PressDifficulty(filterInfo.levelUpDifficulty);

    protected override void PressDifficulty(int difficulty)
    {
        _slider.Value = difficulty;
        Light(difficulty, difficulty);
    }

    protected override SongsListFilterInfo Choice(SongsListFilterInfo old) => new(Playstyle, old.difficulty, AllFrets, levelUpDifficulty);
}
