/*
 * Shows one achievement as a clickable card with a picture, two lines of text and a progress bar
 * with numbers. The constructor builds the layout once without content, and Configure then fills
 * it. Since Configure overwrites the texts, bar, picture and click action together, the same view
 * can be given another achievement later.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>A badge with the progress toward its next level.</summary>
public sealed class AchievementsBadgeView : CardButton
{
    private const float CellHeight = 128;
    private const float BadgeWidth = 72;

    private readonly Label _title = new("", Look.TypeHeading);
    private readonly Label _description = new("", Look.TypeLabel) { Color = Look.TextMuted, MaxLines = 1, SmallestZoom = .8f };
    private readonly Label _progress = new("", Look.TypeLabel) { Color = Look.TextSoft };
    private readonly Tail _tail = new() { Grow = 1 };

    public AchievementsBadgeView()
    {
        Grow = 1;
        Height = CellHeight;
        Add(new Row
        {
            Anchor = Anchor.Fill, Gap = Look.SpaceRow, Align = Align.Center, Padding = new Edges(Look.SpacePart, 0, Look.SpaceGroup, 0),
            Children =
            [
                Picture = new BadgeView(BadgeWidth),
                new Column
                {
                    Grow = 1, Align = Align.Stretch,
                    Children =
                    [
                        _title, _description,
                        new Row { Gap = Look.SpacePart, Align = Align.Center, Margin = new Edges(0, Look.SpaceTight, 0, 0), Children = [_tail, _progress] },
                    ],
                },
            ],
        });
    }

    public BadgeView Picture { get; }

    public void Configure(AchievementObject achievement, Action clicked)
    {
        var badge = Badge.Of(achievement);
        _title.Text = achievement.title;
        _description.Text = achievement.description;
        // For trainer badges the second number is the last level's threshold, so it can differ
        // from the one in the description: with levels 5, 10 and 20 and a progress of 7, this
        // shows 7 / 20 while the description says 10.
        _progress.Text = $"{Localized.Grouped(achievement.currentProgress)} / {Localized.Grouped(achievement.nextProgress)}";
        // A current value above the threshold gives more than 1, so the bar is limited here while
        // the text keeps the real number.
        _tail.Value = Math.Clamp(achievement.currentProgressCompletion, 0, 1);
        _tail.Tone = achievement.currentProgressCompletion > .999f ? Look.Success : Look.Action;
        Picture.Kind = badge.Kind;
        Picture.Number = badge.Number;
        Clicked = clicked;
    }
}
