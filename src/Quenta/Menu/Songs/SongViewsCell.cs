using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>A row of tiles.</summary>
public sealed class SongViewsCell : Row
{
    /// <summary>The height, including the space below the tiles.</summary>
    public const float CellHeight = Look.SizeTile + Look.SpaceRow;

    private const int Most = 3;

    public SongViewsCell()
    {
        Gap = Look.SpaceGroup;
        songViews = [.. Enumerable.Range(0, Most).Select(_ => Add(new SongView()))];
        foreach (var view in songViews) view.Clicked = () => onSelectedSongView?.Invoke(view);
    }

    public SongView[] songViews { get; }

    public Action<SongView>? onSelectedSongView { get; set; }

    public void Configure(SongViewInfo[] songInfos, int places)
    {
        for (var i = 0; i < songViews.Length; i++)
        {
            songViews[i].Active = i < places;
            // Keep the empty places, so that a single tile is no wider than the others.
            songViews[i].Visible = i < songInfos.Length;
            if (i < songInfos.Length) songViews[i].Configure(songInfos[i]);
        }
    }
}

/// <summary>The title of a section. If it ends in a number, it shows the level with its name.</summary>
public class SongViewsTitleCell : View
{
    public const float CellHeight = Look.SpaceNear + Look.SizeHead * 4 / 3 + Look.SpacePart;

    private readonly Head _head = new("");
    private readonly Label _title = new("", Look.TypeLabel) { Color = Look.TextMuted };
    private readonly Label _name = new("", Look.TypeHeading);

    public SongViewsTitleCell() => Add(new Row
    {
        Anchor = Anchor.TopLeft, Y = Look.SpaceNear, Gap = Look.SpaceNear, Align = Align.Center,
        Children = [_head, new Column { Children = [_title, _name] }],
    });

    public void SetTitle(string title)
    {
        var level = int.TryParse(title.Split(' ')[^1], out var number) ? number : 0;
        _head.Active = _title.Active = level > 0;
        _name.Text = RichText.Escape(title);
        if (level == 0) return;
        _head.Text = level.ToString();
        _head.Tone = Look.Level(level);
        _head.TextColor = Look.On(_head.Tone);
        _title.Text = $"{Localized.String("ACHIEVEMENTS_LEVEL", "Level")} {level}";
        _name.Text = LevelSections.NameOf(level);
    }
}

/// <summary>The first title of the list. Its button names the levels that are listed, and lets the player choose others.</summary>
public sealed class SongViewsFirstTitleCell : SongViewsTitleCell
{
    private readonly QuietButton _filter = new("", Icon.Sliders) { Name = "Levels", Anchor = Anchor.TopRight, Y = Look.SpaceNear + (Look.SizeHead * 4 / 3 - Look.SizeControl) / 2 };

    public SongViewsFirstTitleCell() => Add(_filter);

    public Action? FilterPressed { set => _filter.Clicked = value; }

    public void SetLevels(SongDifficulty levels)
    {
        // With one level, there is nothing to choose.
        _filter.Active = levels.highest > 1;
        _filter.Text = levels.min == levels.max
            ? Localized.Format("PROFILE_LEVEL", "Level {0}", levels.min)
            : Localized.Format("SONGS_FILTER_LEVELS", "Levels {0} to {1}", levels.min, levels.max);
    }
}
