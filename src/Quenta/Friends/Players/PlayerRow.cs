using Quenta.Backend;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>A row with a player, which opens the player's page.</summary>
internal sealed class PlayerRow : CardButton
{
    public const float CellHeight = 84;

    private readonly UserHead _head = new(Look.SizeHead);
    private readonly Label _text = new("", Look.TypeStrong) { Grow = 1, MaxLines = 1, SmallestZoom = .7f };
    private readonly IconView _star = new(Icon.Star, Look.SizeMark) { Tone = Look.TextSoft };
    private readonly Label _level = new("", Look.TypeBody) { Color = Look.TextSoft };

    public PlayerRow() => Add(new Row
    {
        Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceGroup, 0), Gap = Look.SpacePart, Align = Align.Center, Children = [_head, _text, new Row { Gap = Look.SpaceTight, Align = Align.Center, Children = [_star, _level] }],
    });

    /// <param name="user">Null for a row without a player.</param>
    /// <param name="text">May contain tags, so names in it must be escaped.</param>
    /// <param name="level">Shown at the end, with a star.</param>
    /// <param name="color">Text color.</param>
    public void Configure(UserInfo? user, string text, string level = "", SKColor? color = null)
    {
        _head.Active = user is not null;
        if (user is not null) _head.Show(user);
        _text.Text = text;
        _text.Color = color ?? Look.TextMain;
        _star.Active = level.Length > 0;
        _level.Text = level;
    }
}

/// <summary>Rows with players, in the middle of a page.</summary>
internal sealed class PlayerRows : VirtualList
{
    public PlayerRows(IVirtualListDelegate rows)
    {
        Anchor = Anchor.MiddleColumn;
        Width = Look.SizePopup + 2 * Look.SpacePart;
        Margin = new Edges(0, Look.SizeBar, 0, 0);
        Padding = new Edges(Look.SpacePart, Look.SpaceTight, Look.SpacePart, Look.SpaceGroup);
        Spacing = Look.SpaceNear;
        Delegate = rows;
    }
}
