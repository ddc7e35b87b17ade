using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>What a filter popup lets the player choose.</summary>
public enum FilterType
{
    RightHandStyle = 0,
    Difficulty = 1,
    Both = 2,
}

/// <summary>Narrows the lists of content: plectrum or fingers, and how hard. It stores nothing; <see cref="filterDone"/> does.</summary>
public abstract class FilterPopup : SmallPopup
{
    /// <summary>A filter holds a highest fret too, which nobody chooses.</summary>
    protected const int AllFrets = 27;

    private readonly WayButton _plectrum = new(Localized.String("FILTER_PLECTRUM", "Plectrum"), Icon.Plectrum, Look.String);
    private readonly WayButton _fingers = new(Localized.String("LESSON_FINGERSTYLE", "Fingerstyle"), Icon.HandPointing, Look.String);
    private readonly View _styles;
    private readonly View _levels;
    private readonly List<Head> _heads = [];
    private SongsListFilterInfo? _old;

    /// <summary>Difficulties from 1 to a highest one stand in rows; what else sets them comes below.</summary>
    protected FilterPopup(int highest, int inRow, Control slider)
    {
        Title = Localized.String("FILTER_TITLE", "Show");
        HasCross = true;
        _plectrum.Clicked = () => SetStyle(GuitarPlaystyle.Plectrum);
        _fingers.Clicked = () => SetStyle(GuitarPlaystyle.Fingerstyle);
        _styles = new Column { Gap = Look.SpaceTight, Align = Align.Stretch, Children = [_plectrum, _fingers] };
        for (var level = 1; level <= highest; level++) _heads.Add(Head.Level(level, Look.SizeHeadSmall));
        _levels = new Column
        {
            Gap = Look.SpaceTight, Align = Align.Stretch, Margin = new Edges(0, Look.SpaceTight, 0, 0),
            Children =
            [
                .. _heads.Select((head, i) => new LitButton { Children = [head], FocusRadius = Look.RadiusSmall, Rest = 0, Clicked = () => PressDifficulty(i + 1) })
                    .Chunk(inRow).Select(row => new Row { Justify = Justify.Between, Children = row }),
                slider,
            ],
        };
        Controls = [_styles, _levels, new PushButton(Localized.String("MESSAGE_POPUP_CLOSE", "OK")) { Clicked = OnDoneButtonPressed, Margin = new Edges(0, Look.SpaceNear, 0, 0) }];
    }

    /// <summary>Gets the chosen filter, and whether it differs from the one that was shown. It hides the popup.</summary>
    public Action<SongsListFilterInfo, bool>? filterDone { get; set; }

    protected GuitarPlaystyle Playstyle { get; private set; }

    public IEnumerator Show(SongsListFilterInfo filterInfo, FilterType type)
    {
        _old = filterInfo;
        _levels.Active = type != FilterType.RightHandStyle;
        _styles.Active = type != FilterType.Difficulty;
        SetStyle(filterInfo.playstyle);
        ShowDifficulty(filterInfo);
        return ShowAnimatedCoroutine();
    }

    protected abstract void ShowDifficulty(SongsListFilterInfo filterInfo);

    protected abstract void PressDifficulty(int difficulty);

    /// <summary>The old filter with what was chosen here.</summary>
    protected abstract SongsListFilterInfo Choice(SongsListFilterInfo old);

    /// <summary>Difficulties that are not chosen lie in the dark.</summary>
    protected void Light(int min, int max)
    {
        for (var i = 0; i < _heads.Count; i++) _heads[i].Alpha = i + 1 >= min && i + 1 <= max ? 1 : Look.Dimmed;
    }

    private void SetStyle(GuitarPlaystyle style)
    {
        Playstyle = style;
        _plectrum.IsPicked = style == GuitarPlaystyle.Plectrum;
        _fingers.IsPicked = !_plectrum.IsPicked;
    }

    private void OnDoneButtonPressed()
    {
        if (filterDone is null)
        {
            Hide();
            return;
        }
        var choice = Choice(_old ?? new SongsListFilterInfo(Playstyle, new SongDifficulty(1, 8), 0, 1));
        filterDone(choice, _old is not null
            && (choice.playstyle, choice.difficulty, choice.levelUpDifficulty) != (_old.playstyle, _old.difficulty, _old.levelUpDifficulty));
    }
}
