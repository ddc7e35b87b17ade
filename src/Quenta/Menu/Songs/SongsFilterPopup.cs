using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Asks for the levels of the songs to list. The button counts the songs; only a press on it changes the list.</summary>
public sealed class SongsFilterPopup : QuestionPopup
{
    private readonly Row _heads = new() { Justify = Justify.Between };
    private readonly RangeSlider _slider;
    private readonly StartButton _show = new("");

    public SongsFilterPopup() : base(Localized.String("SONGS_FILTER_TITLE", "Songs of which levels?"))
    {
        HasCross = true;
        _show.Clicked = () =>
        {
            if (isAnimating) return;
            HideAnimated();
            filterDone?.Invoke(_slider!.Value);
        };
        Answers = new Column
        {
            Gap = Look.SpaceSection, Align = Align.Stretch, Margin = new Edges(0, Look.SpaceSection, 0, 0),
            Children =
            [
                _heads,
                // The area to grab is higher than the string.
                _slider = new RangeSlider { Inset = Look.SizeHeadSmall / 2, Margin = new Edges(0, (Look.SizeString - Look.SizeGrip) / 2), onValueChanged = range => Show(range) },
                _show,
            ],
        };
    }

    /// <summary>How many songs a range has.</summary>
    public required Func<SongDifficulty, int> Count { get; init; }

    /// <summary>The player has chosen a range.</summary>
    public Action<SongDifficulty>? filterDone { get; init; }

    public void Ask(SongDifficulty range)
    {
        if (isAnimating) return;
        if (_heads.Children.Count != range.highest) _heads.Children = [.. Enumerable.Range(1, range.highest).Select(HeadOf)];
        _slider.SetValue(range, slides: false);
        Show(range, seconds: 0);
        Ask();
        _slider.Focus();
    }

    private LitButton HeadOf(int level) => new()
    {
        // The keyboard moves the balls.
        Focusable = false, FocusRadius = Look.RadiusSmall, Rest = 0, Children = [Head.Level(level, Look.SizeHeadSmall)],
        Clicked = () =>
        {
            _slider.SetValue(_slider.Value.Press(level));
            Show(_slider.Value);
        },
    };

    private void Show(SongDifficulty range, float seconds = Look.TimeQuick)
    {
        foreach (var (i, head) in _heads.Children.Index()) Tween.Fade(head, i + 1 >= range.min && i + 1 <= range.max ? 1 : Look.Unlit, seconds);
        var count = Count(range);
        _show.Text = Localized.StringForCount("SONGS_FILTER_SHOW", "Show {0} [song,songs]", count);
        _show.Usable = count > 0;
    }
}
