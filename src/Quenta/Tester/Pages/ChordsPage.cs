using Quenta.Content;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>The songs with a chord part, level by level. They open and start as in the menu's own list.</summary>
internal sealed class ChordsPage : View
{
    private readonly SelectedContentViewPopup _popup;
    private readonly SongsController _list;

    public ChordsPage(MenuController menu)
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        var light = new Spotlight();
        var preview = new ContentPreview();
        // The menu removes its cover when the player returns.
        var entrance = new GameEntrance(menu, menu.Find<UITransitionOverlay>()!, preview);
        var drills = new DrillsController(light);
        _popup = new SelectedContentViewPopup(new PlayFlow(entrance, drills), preview, light);
        drills.Shown = isShown => _popup.IsAside = isShown;
        _list = new SongsController(_popup, preview) { Anchor = Anchor.Fill, Margin = new Edges(0, Look.SizeBar, 0, 0), Songs = WithChords };
        Children = [_list, light, _popup, drills, preview, entrance, .. _list.Popups];
    }

    /// <summary>This also runs when the player returns from a song.</summary>
    protected override void OnActivate()
    {
        _popup.Reset();
        _list.Show();
    }

    private static Song[] WithChords() => [.. SongsListInfo.songs.Select(static section => new Song
    {
        Id = section.Id, DisplayName = section.DisplayName, Annotations = section.Annotations.FindAll(static song => song is { HasRhythmChords: true, RhythmDrills.Length: > 0 }),
    })];
}
