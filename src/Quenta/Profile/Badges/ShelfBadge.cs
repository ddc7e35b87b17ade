/*
 * Shows a ShelfEntry as a button with picture, name and either a share sign or the progress so
 * far. Show can be called repeatedly, as it sets everything that depends on the entry. An unearned
 * entry is dimmed and can't be clicked.
 */
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>A small clickable badge with its name.</summary>
public sealed class ShelfBadge : Button
{
    private const float BadgeWidth = 96;

    private readonly Label _name = new("", Look.TypeBody with { Weight = Look.WeightStrong }) { Color = Look.TextSoft, MaxLines = 2, SmallestZoom = .7f, Balanced = true };
    private readonly Label _soFar = new("", Look.TypeLabel) { Color = Look.TextMuted, Wrap = false, SmallestZoom = .7f };
    private readonly ShareSign _share = new() { Margin = new Edges(0, Look.SpaceNear, 0, 0) };

    public ShelfBadge()
    {
        Grow = 1;
        FocusRadius = Look.RadiusCard;
        Add(new Row
        {
            Anchor = Anchor.Fill, Gap = Look.SpaceNear, Align = Align.Center,
            Children = [Picture = new BadgeView(BadgeWidth), new Column { Grow = 1, Children = [_name, _soFar, _share] }],
        });
        // Picture is created inside the row above, so its height can be read only now.
        Height = Picture.Height;
    }

    public BadgeView Picture { get; }

    public void Show(ShelfEntry entry, Action clicked)
    {
        _name.Text = entry.Name;
        _soFar.Text = entry.SoFar;
        // For example, 2400 seconds of play are 0 full hours, so the badge isn't earned and "40m
        // 0s" is shown.
        _soFar.Active = !entry.IsEarned && entry.SoFar != "";
        // The kind has to be replaced here, because a streak badge with the number 0 still has the
        // kind Streak.
        Picture.Kind = entry.IsEarned ? entry.Badge.Kind : BadgeKind.Empty;
        Picture.Number = entry.Badge.Number;
        Usable = _share.Active = entry.IsEarned;
        Picture.Alpha = entry.IsEarned ? 1 : Look.Dimmed;
        Clicked = clicked;
    }

    protected override void OnStateChanged()
    {
        _share.Light = Light;
        base.OnStateChanged();
    }
}
